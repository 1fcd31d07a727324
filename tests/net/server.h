#pragma once
#include <httplib.h>

#include "../engine/play.h"
#include "base/app_const.h"
#include "base/course.h"
#include "base/native_host.h"
#include "engine/net/http.h"

// One server on this machine that plays all servers of the app. It records what it is asked, and gives everybody the same answer.
class PlayedServers {
public:
    std::vector<httplib::Request> asked;
    std::string answer = R"({"err_code":0,"data":"success"})";
    int status = 200;
    double delay = 0;

    PlayedServers() : port(server.bind_to_any_port("127.0.0.1")) {
        auto take = [this](const httplib::Request& request, httplib::Response& response) {
            {
                // The lock covers just the recording. A delayed answer therefore blocks neither
                // other requests nor Last.
                std::lock_guard lock(mutex);
                asked.push_back(request);
            }
            if (delay > 0) SleepOnGivenClock(delay);
            response.status = status;
            response.set_content(answer, "application/json");
        };
        server.Get(".*", take);
        server.Post(".*", take);
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
        LoadAppConstants();
        // The star leads every host without an entry of its own to this server.
        Network::MapHost("*", "http://127.0.0.1:" + std::to_string(port));
    }
    ~PlayedServers() {
        // New requests are led elsewhere before the server stops. The stop ends the listening
        // loop, without which the join would wait for ever.
        Network::MapHost("*", "");
        server.stop();
        thread.join();
    }

    httplib::Request Last() {
        // Returns a copy made under the lock, since a later request may move the elements. Without
        // any request the result is an empty one.
        std::lock_guard lock(mutex);
        return asked.empty() ? httplib::Request() : asked.back();
    }

private:
    // Must stay above the port, whose initial value comes from binding this server.
    httplib::Server server;
    int port;
    std::thread thread;
    std::mutex mutex;
};

class PlayedHost : public NativeHost {
public:
    std::string channel = "VomChinese", advertisingId;
    std::vector<std::string> calls;

    PlayedHost() { Install(this); }
    // Leaves no host installed, even if there was another one before, so two of them should not
    // overlap.
    ~PlayedHost() override { Install(nullptr); }
    Value Call(HostTarget, std::string_view method, const std::vector<std::string>&) override {
        calls.emplace_back(method);
        // Any method but getStrOaid is answered with the channel.
        return method == "getStrOaid" ? advertisingId : channel;
    }
};

class PlayedSession : public CourseSession {
public:
    std::string id = "0", token;

    // The parameter hides the member of the same name, hence this->course.
    explicit PlayedSession(AppType course) : course(CourseOf(course)) { this->course.SetSession(this); }
    ~PlayedSession() override { course.SetSession(nullptr); }
    std::string UserId() const override { return id; }
    std::string UserToken() const override { return token; }
    // Needs both an id other than 0 and a token, so a new session counts as logged out.
    bool IsLogin() const override { return id != "0" && !token.empty(); }

private:
    const Course& course;
};
