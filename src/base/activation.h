#pragma once
#include "engine/prelude.h"

// Sits on the scene object that the host application addresses when a phone maker's store wants to hear of the first
// activation. Each message carries the device's advertising id.
class AndroidRequestObject : public Component {
public:
    void RequestYuloActivate(const std::string& oaid) { Report("yulo", oaid); }
    void RequestPexaActivate(const std::string& oaid) { Report("pexa", oaid); }
    void RequestKestrinActivate(const std::string& oaid) { Report("kestrin", oaid); }
    void RequestFerrowActivate(const std::string& oaid) { Report("ferrow", oaid); }
    void RequestTamselActivate(const std::string& oaid) { Report("tamsel", oaid); }
    static void SetActivationSucceeded(bool accepted);

    // Sends the report of an event ("1" is the activation) to the maths course's server; `accepted` is only called when
    // the server takes it. The account room fills it in.
    using Sender = std::function<void(const std::string& maker, const std::string& event, const std::string& oaid,
                                      std::function<void(bool)> accepted)>;
    static inline Sender send;

private:
    void Report(const std::string& maker, const std::string& oaid);
};
