#pragma once
#include "engine/prelude.h"

// Gets a message from the host application when a phone maker's store wants the first activation reported. Each message
// carries the device's advertising id.
class AndroidRequestObject : public Component {
public:
    void RequestYuloActivate(const std::string& oaid) { Report("yulo", oaid); }
    void RequestPexaActivate(const std::string& oaid) { Report("pexa", oaid); }
    void RequestKestrinActivate(const std::string& oaid) { Report("kestrin", oaid); }
    void RequestFerrowActivate(const std::string& oaid) { Report("ferrow", oaid); }
    void RequestTamselActivate(const std::string& oaid) { Report("tamsel", oaid); }
    static void SetActivationSucceeded(bool accepted);

    // Reports an event ("1" is the activation) to the maths course's server; `accepted` runs only if the server takes
    // it. Set by the account room.
    using Sender = std::function<void(const std::string& maker, const std::string& event, const std::string& oaid,
                                      std::function<void(bool)> accepted)>;
    static inline Sender send;

private:
    void Report(const std::string& maker, const std::string& oaid);
};
