#pragma once
#include <functional>
#include <span>
#include <vector>

#include "standin/call.h"

namespace standin {

// What a request must bring.
enum class Check {
    Signed,   // a signature and a time stamp that fit
    Untimed,  // the signature alone: the caller may not know the time yet
    None,
};

enum class Reply {
    Plain,       // the result, in the envelope
    Enciphered,  // the same when the caller can read it
    Own,         // the endpoint has sent what it wants to
};

// One question that the servers can answer. `path` may end in "/": then it serves all below.
struct Endpoint {
    const char* method;
    const char* hosts;  // names with blanks between them; "courses" are the five
    const char* path;
    std::function<Json(Call&)> answer;
    Reply reply = Reply::Plain;
    Check check = Check::Signed;
};

// A table of endpoints, by subject. Each stands in the file that answers, and a new endpoint is a row there:
//
//   const Endpoint kEndpoints[] = {{"GET", "english", "v1/draw/list", Drawings}, …};
//   const EndpointTable table{kEndpoints};
struct EndpointTable {
    EndpointTable(std::span<const Endpoint> rows) { All().push_back(rows); }
    static std::vector<std::span<const Endpoint>>& All() {
        static std::vector<std::span<const Endpoint>> tables;
        return tables;
    }
};

}  // namespace standin
