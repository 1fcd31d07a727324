#pragma once
#include <httplib.h>

#include <nlohmann/json.hpp>
#include <string>

#include "base/channels.h"
#include "engine/core/time.h"

namespace standin {

class Store;
using Json = nlohmann::ordered_json;

// Parses a stored object. Returns an empty one if nothing was stored or a failing disk has damaged it.
inline Json RecordIn(const std::string& kept) {
    auto record = Json::parse(kept, nullptr, false);
    return record.is_object() ? record : Json::object();
}

// Returns the day in the family's time zone, as a number, with daylight saving as it was then.
inline int64_t DayOf(int64_t time) { return (time + Time::ZoneOffset(double(time))) / 86400; }

// Thrown by an endpoint that can't do what was asked. The caller gets it in the envelope.
struct Refusal {
    std::string message;
    int code = 1;
    int business = -1;
};

// A request, as an endpoint sees it.
struct Call {
    const httplib::Request& request;
    httplib::Response& response;
    std::string host;  // the server that was asked, named as in the deployment settings: "chinese", "centre", "packs" …
    std::string path;  // relative to the host's address, without a leading "/"
    std::string rest;  // the remainder of the path, if the endpoint's path ends in "/"
    httplib::Params form;
    httplib::MultipartFormDataMap files;
    int64_t account = 0;  // the account of the request's token; 0 for a visitor
    int64_t now = 0;  // the current time according to the servers
    Store& store;
    Json beside = Json::object();  // members of the envelope next to `data`
    bool isOpen = false;           // the caller reads this answer without deciphering it, so it is sent as plain text

    // Returns a field of the form or the query: empty if it is missing, the last value if there are several.
    std::string operator[](const char* name) const;
    std::string Need(const char* name) const;  // refuses the call if the field is empty
    int64_t Number(const char* name) const;    // 0 if the field isn't a number
    std::string Token() const;                 // the login's token, as received

    // Returns the account whose data is requested, or 0 for a visitor. Refuses callers that name another account.
    int64_t NamedAccount() const;
    int64_t NeedAccount() const;  // refuses visitors too

    // Sends something other than an envelope.
    void Send(std::string content, const char* type) { response.set_content(std::move(content), type); }
    void SendFile(const std::string& folder, const std::string& name, const char* type);  // 404 if the file doesn't exist
};

}  // namespace standin
