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

// The tables of endpoints, by subject. A new one is a row there, and often a file in content/data.
std::span<const Endpoint> AccountEndpoints();
std::span<const Endpoint> CatalogueEndpoints();
std::span<const Endpoint> ProgressEndpoints();
std::span<const Endpoint> ServiceEndpoints();
std::span<const Endpoint> VideoEndpoints();

}  // namespace standin
