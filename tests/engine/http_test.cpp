/*
 * Sends real requests to servers on the loopback address and to file URLs, and checks what the
 * caller gets back, whole or piece by piece. A typical test starts a Server, gives it a handler,
 * sends a request, lets time run with PlayFor and then looks at the request. Send does not wait
 * for the reply, so results mean something after PlayFor. Tests with a Pieces receiver check the
 * order of its calls as well as the bytes. Network's settings outlive a test, so the one that
 * changes them puts them back.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include "engine/audio/audio_clip.h"
#include "engine/gfx/texture.h"
#include "engine/io/files.h"
#include "engine/io/outside_limits.h"
#include "engine/net/http.h"
#include "engine/run/folders.h"
#include "engine/scene/bundle.h"
#include "play.h"
#include "rude_server.h"

namespace {

// A well-behaved server on this machine.
class Server {
public:
    // The port is bound before the thread starts, because members are initialised in the order of
    // their declaration. The loop then waits for the server to run, so a test can send as soon as
    // it has its Server.
    Server() : port(server.bind_to_any_port("127.0.0.1")), thread([this] { server.listen_after_bind(); }) {
        while (!server.is_running()) std::this_thread::yield();
    }
    // stop() makes listen_after_bind return, which lets join() finish. Without the join,
    // destroying a running std::thread would end the program.
    ~Server() {
        server.stop();
        thread.join();
    }
    std::string Url(const std::string& path = "") const { return "http://127.0.0.1:" + std::to_string(port) + path; }

    // Stays declared before port and thread, since both are initialised from it.
    httplib::Server server;

private:
    int port;
    std::thread thread;
};

TEST(Http, AnAnswerWithoutAnEndIsGivenUp) {
    Server server;
    server.server.Get("/endless", [](auto&, auto& response) {
        // Each call hands over another 1 << 20 = 1,048,576 bytes and never tells the sink it is
        // done, so the reply goes on until the client hangs up.
        response.set_chunked_content_provider("text/plain", [text = std::string(1 << 20, 'x')](size_t, httplib::DataSink& sink) {
            return sink.write(text.data(), text.size());
        });
    });
    auto request = Make<HttpRequest>(server.Url("/endless"));
    request->Send();
    PlayFor(0.1);
    EXPECT_TRUE(request->IsNetworkError());
    // Giving up must also bound the text that was kept, not just report an error.
    EXPECT_LE(request->Text().size(), OutsideLimits::kReplyBytes);
}

TEST(Http, APostArrivesWithItsHeadersAndFieldsInOrder) {
    Server server;
    std::string got;
    server.server.Post("/v1/words", [&](const httplib::Request& request, httplib::Response& response) {
        got = request.get_header_value("ts") + " " + request.get_header_value("Content-Type") + " " + request.body;
        response.set_header("X-Left", "3");
        response.set_content("好", "text/plain");
    });
    HttpForm form;
    // The name id comes twice, on either side of word. Both must survive in this order, which a
    // form kept as a map would lose.
    form.Add("id", "2");
    form.Add("word", "日 月&");
    form.Add("id", "1");
    auto request = HttpRequest::Post(server.Url("/v1/words"), form.Encode());
    // A line break in a value could start a header of its own. The expected text has two spaces
    // after 17, one each for \r and \n, so the rest stays part of the value.
    request->SetHeader("ts", "17\r\nX-Bad: 1");
    int calls = 0;
    request->Send(nullptr, [&](HttpRequest& reply) { calls += reply.Succeeded(); });
    PlayFor(0.1);
    EXPECT_EQ(got, "17  X-Bad: 1 application/x-www-form-urlencoded id=2&word=%E6%97%A5+%E6%9C%88%26&id=1");
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(request->Text(), "好");
    // The server wrote X-Left; reply headers are found whatever their case.
    EXPECT_EQ(request->ReplyHeader("x-left"), "3");
}

TEST(Http, AFormWithAFileGoesInParts) {
    Server server;
    httplib::Request got;
    server.server.Post("/", [&](const httplib::Request& request, httplib::Response&) { got = request; });
    HttpForm form;
    form.Add("key", "值");
    // The length is given because the bytes hold a zero: 4 letters, the zero, \r\n and two dashes
    // make 9. The line break and dashes also resemble the start of a multipart boundary, and must
    // not end the part early.
    form.AddFile("file", "录音.wav", std::string("RIFF\0\r\n--", 9), "audio/wave");
    HttpRequest::Post(server.Url("/"), form.Encode())->Send();
    PlayFor(0.1);
    EXPECT_EQ(got.get_file_value("key").content, "值");
    EXPECT_EQ(got.get_file_value("file").content, std::string("RIFF\0\r\n--", 9));
    EXPECT_EQ(got.get_file_value("file").filename, "录音.wav");
    EXPECT_EQ(got.get_file_value("file").content_type, "audio/wave");
}

TEST(Http, EachKindOfErrorIsRecognised) {
    Server server;
    server.server.Get("/broken", [](auto&, httplib::Response& response) { response.status = 500; });
    // The last of these promises 100 bytes and sends 4 before it is through.
    RudeServer silent(""), garbage("\x01\x02 no http"), cut("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
    struct Case {
        std::string url;
        int status;
        bool networkError;
    };
    // An HTTP error such as 500 or 404 is an answer, so it is no network error, though Succeeded
    // is false for both sorts. Status stays 0 where no status line could be read; the cut reply
    // keeps its 200 and is a network error all the same.
    for (auto& [url, status, networkError] : {Case{server.Url("/broken"), 500, false},
                                              {server.Url("/none"), 404, false},
                                              {silent.url, 0, true},
                                              {garbage.url, 0, true},
                                              {cut.url, 200, true},
                                              {"http://127.0.0.1:1/", 0, true},
                                              {"no address at all", 0, true},
                                              {"file:///none", 0, true}}) {
        auto request = Make<HttpRequest>(url);
        request->Send();
        PlayFor(0.1);
        EXPECT_TRUE(request->IsDone()) << url;
        EXPECT_FALSE(request->Succeeded()) << url;
        EXPECT_EQ(request->Status(), status) << url;
        EXPECT_EQ(request->IsNetworkError(), networkError) << url << ": " << request->Error();
    }
}

TEST(Http, TwoHundredAtOnceLoseNothing) {
    Server server;
    server.server.Get(R"(/(\d+))", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.matches[1].str(), "text/plain");
    });
    int right = 0;
    // The handles are temporaries, so requests must stay alive by themselves until answered. Each
    // callback copies i, which has moved on by then, and counts only its own number, so swapped
    // replies show up as well as lost ones.
    for (int i = 0; i < 200; ++i)
        Make<HttpRequest>(server.Url("/" + std::to_string(i)))->Send(nullptr, [&right, i](HttpRequest& reply) {
            right += reply.Text() == std::to_string(i);
        });
    PlayFor(0.1);
    EXPECT_EQ(right, 200);
}

TEST(Http, ASlowServerCostsGivenTimeOnly) {
    Server server;
    server.server.Get("/slow", [](auto&, httplib::Response& response) {
        SleepOnGivenClock(30);
        response.set_content("late", "text/plain");
    });
    // With a delay of 30, the checks fall at 19, 20.5 and 30.5: just before hasty's limit of 20,
    // just after it, and just after the reply. The default timeout of patient must not strike in
    // that time.
    auto patient = Make<HttpRequest>(server.Url("/slow")), hasty = Make<HttpRequest>(server.Url("/slow"));
    hasty->timeout = 20;
    patient->Send();
    hasty->Send();
    PlayFor(19);
    EXPECT_FALSE(hasty->IsDone());
    PlayFor(1.5);
    EXPECT_TRUE(hasty->IsDone());
    EXPECT_EQ(hasty->Error(), "timed out");
    EXPECT_FALSE(patient->IsDone());
    PlayFor(10);
    EXPECT_EQ(patient->Text(), "late");
}

TEST(Http, ARequestOutlivesItsOwnerButItsCallbackDoesNot) {
    Server server;
    int arrived = 0, told = 0;
    server.server.Get("/", [&](auto&, auto&) { ++arrived; });
    auto* owner = NewObject("Panel");
    Make<HttpRequest>(server.Url())->Send(owner, [&](HttpRequest&) { ++told; });
    // The owner goes before PlayFor, so the server is still reached but the callback is dropped.
    Destroy(owner);
    PlayFor(0.1);
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(told, 0);
}

TEST(Http, HostsKeepTheirNamesWhereverTheyAreServed) {
    Server server;
    server.server.Get("/v1", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.get_header_value("Host") + " " + request.get_param_value("q"), "text/plain");
    });
    // Sends any host to the local server, even for an https address. The Host header still carries
    // the name from the address, and the unescaped character and space in the query arrive intact.
    Network::MapHost("*", server.Url("/"));
    auto request = Make<HttpRequest>("https://api.example.com/v1?q=日 1");
    request->Send();
    PlayFor(0.1);
    EXPECT_EQ(request->Text(), "api.example.com 日 1");

    Network::SetReachability(Reach::None);
    auto offline = request->Again();
    offline->Send();
    PlayFor(0.1);
    EXPECT_TRUE(offline->IsNetworkError());
    // Reached even if a check above fails, since EXPECT does not leave the test.
    Network::SetReachability(Reach::Local);
    Network::MapHost("*", "");
}

// ---------- Piece by piece

struct Pieces : DataReceiver {
    std::string told, data;
    // With stopAt at its largest value no piece is refused. With 1, the first piece that has bytes
    // is stored and then refused.
    size_t largest = 0, stopAt = SIZE_MAX;

    void OnLength(int64_t bytes) override { told += "length " + std::to_string(bytes); }
    bool OnData(std::string_view bytes) override {
        largest = std::max(largest, bytes.size());
        data += bytes;
        return data.size() < stopAt;
    }
    void OnEnd() override { told += " end"; }
};

TEST(HttpPieces, ArriveInOrderAfterTheLength) {
    Server server;
    std::string pack(5'000'000, 0);
    // Neighbouring bytes differ (0, 30, 61 for i = 0, 1, 2), so a shifted or repeated piece is
    // noticed.
    for (size_t i = 0; i < pack.size(); ++i) pack[i] = char(i * 7919 >> 8);
    server.server.Get("/pack",
                      [&](auto&, httplib::Response& response) { response.set_content(pack, "application/zip"); });

    auto pieces = Make<Pieces>();
    auto request = Make<HttpRequest>(server.Url("/pack"));
    request->receiver = pieces;
    request->SetHeader("Range", "bytes=1000-");
    request->Send();
    PlayFor(0.1);
    EXPECT_EQ(request->Status(), 206);
    // The length is that of the range: 5,000,000 - 1000 = 4,999,000. It comes once and first, and
    // the end comes once.
    EXPECT_EQ(pieces->told, "length 4999000 end");
    EXPECT_TRUE(pieces->data == pack.substr(1000));
    EXPECT_LE(pieces->largest, 204800u);
}

TEST(HttpPieces, StopWhenTheReceiverRefusesThem) {
    Server server;
    server.server.Get(
        "/pack", [&](auto&, httplib::Response& response) { response.set_content(std::string(9'000'000, 'x'), "a/b"); });
    auto refusing = Make<Pieces>(), aborted = Make<Pieces>();
    refusing->stopAt = 1;
    auto first = Make<HttpRequest>(server.Url("/pack")), second = Make<HttpRequest>(server.Url("/pack"));
    first->receiver = refusing;
    second->receiver = aborted;
    first->Send();
    second->Send();
    second->Abort();
    PlayFor(0.1);
    // A refusal ends the request without OnEnd, and an abort right after Send means no calls at
    // all. Both requests still count as done.
    EXPECT_EQ(refusing->told, "length 9000000");
    EXPECT_LE(refusing->data.size(), 204800u);
    EXPECT_EQ(aborted->told, "");
    EXPECT_TRUE(first->IsDone() && second->IsDone());
}

TEST(Http, AnAnswerIsReadAsWhatItIs) {
    std::string path = Folders::Persistent() + "/answer";
    // Goes through a file URL, so the type comes from what As asks for and not from a server's
    // header.
    auto read = [&](const std::string& bytes) {
        EXPECT_TRUE(WriteFile(path, bytes));
        auto request = Make<HttpRequest>("file://" + path);
        request->Send();
        PlayFor(0.1);
        return request;
    };
    auto bundle = read(PackedFiles::Pack({{"word.txt", "hello"}}))->As<Bundle>();
    EXPECT_EQ(bundle->Get<TextAsset>("word")->text, "hello");
    EXPECT_EQ(read(Make<Texture>(3, 2)->EncodePng())->As<Texture>()->Width(), 3);
    EXPECT_EQ(read("no sound")->As<AudioClip>(), nullptr);
    bundle->Unload();
    EXPECT_TRUE(DeleteTree(path));
}

TEST(HttpPieces, FilesAnswerTheSameWay) {
    // The space and the percent sign are left unescaped in the URL and must be taken literally.
    std::string path = Folders::Persistent() + "/first lesson 50%.zip";
    ASSERT_TRUE(WriteFile(path, "lesson"));
    auto pieces = Make<Pieces>();
    auto request = Make<HttpRequest>("file://" + path);
    request->receiver = pieces;
    request->Send();
    PlayFor(0.1);
    EXPECT_EQ(pieces->told, "length 6 end");
    EXPECT_EQ(request->Status(), 200);
    EXPECT_TRUE(DeleteTree(path));
}

}  // namespace
