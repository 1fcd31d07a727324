#pragma once
#include "standin/endpoint.h"

namespace standin {

// Checks requests before they are answered: the app's signature, the time of the request and the login's token.
class Gate {
public:
    Gate();  // main thread only, since it reads the signing keys

    // Sets the call's account. Throws a `Refusal` if a real server would turn the request away.
    void Check(Call&, Check) const;

private:
    struct Key {
        int channel;
        ChannelColumn course;
        std::string text;
    };
    bool Fits(const Key&, const Call&) const;

    std::vector<Key> keys;
};

}  // namespace standin
