#pragma once
#include <httplib.h>

#include <nlohmann/json.hpp>
#include <string>

#include "base/channels.h"
#include "engine/core/time.h"

namespace standin {

class Store;
using Json = nlohmann::ordered_json;

// What was kept as an object: an empty one where nothing was, or where a failing disk has spoiled it.
inline Json RecordIn(const std::string& kept) {
    auto record = Json::parse(kept, nullptr, false);
    return record.is_object() ? record : Json::object();
}

// Where the family lives, whose clocks may have been changed since.
inline int64_t DayOf(int64_t time) { return (time + Time::ZoneOffset(double(time))) / 86400; }

// What an endpoint throws when it can't do what was asked. The caller gets it in the envelope.
struct Refusal {
    std::string message;
    int code = 1;
    int business = -1;
};

// One request, as an endpoint sees it.
struct Call {
    const httplib::Request& request;
    httplib::Response& response;
    std::string host;  // which server was asked: "chinese", "centre", "packs" … as in the deployment settings
    std::string path;  // below the host's address, without "/" in front
    std::string rest;  // of the path, where the endpoint's own ends in "/"
    httplib::Params form;
    httplib::MultipartFormDataMap files;
    int64_t account = 0;  // whose token came with it; 0 for a visitor
    int64_t now = 0;  // what the servers say the time is
    Store& store;
    Json beside = Json::object();  // members of the envelope beside `data`
    bool isOpen = false;           // the caller reads this answer as it is: it must not be enciphered

    // A field of the form or of the query; empty when there is none, the last one when there are several.
    std::string operator[](const char* name) const;
    std::string Need(const char* name) const;  // refuses the call when it is empty
    int64_t Number(const char* name) const;    // 0 when it is none
    std::string Token() const;                 // of the login, as it came

    // Whose data is meant: 0 for a visitor. Refuses who names somebody else.
    int64_t NamedAccount() const;
    int64_t NeedAccount() const;  // refuses visitors too

    // Answers with something other than an envelope.
    void Send(std::string content, const char* type) { response.set_content(std::move(content), type); }
    void SendFile(const std::string& folder, const std::string& name, const char* type);  // or that there is none
};

}  // namespace standin
