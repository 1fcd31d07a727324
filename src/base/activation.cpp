/*
 * Passes each phone maker's request to the function installed in `send`, and tells the host
 * application once the activation has been accepted. While no function is installed, a request is
 * logged and dropped.
 */
#include "base/activation.h"

#include "base/native_host.h"

SC_CLASS(AndroidRequestObject, Component, RequestYuloActivate, RequestPexaActivate, RequestKestrinActivate, RequestFerrowActivate,
         RequestTamselActivate, SetActivationSucceeded)

void AndroidRequestObject::Report(const std::string& maker, const std::string& oaid) {
    if (!send) return LogWarning("the activation isn't reported: no reporter is installed");
    send(maker, "1", oaid, &SetActivationSucceeded);  // static, so it still runs after the title has closed
}

void AndroidRequestObject::SetActivationSucceeded(bool accepted) {
    if (accepted) CallHost("ActivationSucceeded");
}
