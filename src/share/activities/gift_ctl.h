#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

// An activity's web page, which the host shows over everything. The page talks to the app through the messages below:
// it can request an invitation, which is a poster with the family's own code, and send it to friends.
class GiftCtl : public Component {
public:
    std::string androidUid;  // whose invitation it is, as set by the page; empty: the account's

    // ---------- Messages of the page
    void AndroidGetUid(const std::string& uid) { androidUid = uid; }
    void AndroidGotoShare(const std::string& target);  // makes the invitation and sends it; the page always gets an answer
    void RequestQrCide(const std::string& uid);        // only makes the invitation
    void GotoShare(const std::string& target);         // sends the existing one: "0" to a friend, "1" to all, "2" by QQ
    void GoBack(const std::string&);                   // the page has been closed

    // The server's QR code for an invitation.
    static Task<Result<Shared<Texture>>> GetQrcode(std::string invite_id);

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShowPage();
    Task<bool> MakeInvitation(std::string uid);
    Task<> MakeAndShare(std::string target);
};
