#pragma once
#include <functional>
#include <span>
#include <vector>

#include "standin/call.h"

namespace standin {

// What a request has to prove.
enum class Check {
    Signed,   // a valid signature and a recent time stamp
    Untimed,  // only the signature, since the caller may not know the time yet
    None,
};

enum class Reply {
    Plain,       // the result, in an envelope
    Enciphered,  // the same, enciphered if the caller supports it
    Own,         // the endpoint has already sent its own answer
};

// A request that the servers can answer. A `path` that ends in "/" includes everything below it.
struct Endpoint {
    const char* method;
    const char* hosts;  // names separated by blanks; "courses" stands for all five
    const char* path;
    std::function<Json(Call&)> answer;
    Reply reply = Reply::Plain;
    Check check = Check::Signed;
};

// A table of endpoints, one for each subject. It is in the file that answers them, and a new endpoint is a new row:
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
