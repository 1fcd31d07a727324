#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

// An activity's web page, which the host shows over everything. The page speaks to the app by the messages below, which the host
// hands on: it can have an invitation made, a poster with a code of the family's own, and send it to friends.
class GiftCtl : public Component {
public:
    std::string androidUid;  // whose invitation it is, as the page says; empty: the account's

    // ---------- Messages of the page
    void AndroidGetUid(const std::string& uid) { androidUid = uid; }
    void AndroidGotoShare(const std::string& target);  // makes the invitation and sends it; the page always gets an answer
    void RequestQrCide(const std::string& uid);        // only makes it
    void GotoShare(const std::string& target);         // sends the one that is there: "0" to a friend, "1" to all, "2" by QQ
    void GoBack(const std::string&);                   // the page has gone

    // The code that the server gives for an invitation.
    static Task<Result<Shared<Texture>>> GetQrcode(std::string invite_id);

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShowPage();
    Task<bool> MakeInvitation(std::string uid);
    Task<> MakeAndShare(std::string target);
};
