#pragma once
#include "standin/endpoint.h"

namespace standin {

// Looks at who asks before anything is answered: the signature of the app, the time of the request, the token of the
// login.
class Gate {
public:
    Gate();  // main thread: reads the signing keys

    // Says in the call who asks; throws a `Refusal` when a real server would turn the request away.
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
