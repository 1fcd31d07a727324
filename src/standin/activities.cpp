/*
 * Lists the rows of the activities table for the app, draws their cards on request and makes
 * invitation codes. Activities gives out image addresses below kPictures; a request for one
 * arrives at SendPicture, which finds the row again by its id and draws the card anew. The rows of
 * kEndpoints tie the functions to their paths.
 */
#include "base/deployment.h"
#include "engine/net/address.h"
#include "engine/prelude.h"
#include "engine/io/hashes.h"
#include "engine/system/qr.h"
#include "standin/drawings.h"
#include "standin/endpoint.h"
#include "standin/tables.h"

// Activities for families (content/data/activities.tsv, a page each), and invitations for their friends.
namespace standin {
namespace {

// Serves both in the image addresses and as the endpoint's path. Its final "/" makes the endpoint
// cover what lies below, which leaves the file name in `call.rest`.
constexpr char kPictures[] = "activities/", kInvitation[] = "invitation";

Json Activities(Call&) {
    auto list = Json::array();
    for (auto& row : ReadTable("activities")) {
        auto id = row["activity_id"].get<std::string>();
        list.push_back({{"activity_id", id}, {"show_rule", row["show_rule"]}, {"link_type", row["link_type"]}, {"enable_mina", 0},
                        {"image", Deployment("host.packs") + kPictures + id + ".svg"}, {"link_data", {{"link_url", row["link_url"]}}}});
    }
    return list;
}

// ---------- Pictures

std::string DrawActivity(const Json& row) {
    // The column has to hold three names separated by blanks: the large picture, then the small
    // ones at the left and right.
    auto pictures = Split(row["pictures"].get<std::string>(), " ");
    auto card = "<rect x='4' y='4' width='376' height='480' rx='44' fill='" + row["color"].get<std::string>() + "' stroke='#34315A' stroke-width='6'/>"
                "<circle cx='192' cy='196' r='160' fill='#FFF8EC' opacity='0.75'/>";
    // The places are symmetric about x = 192, the middle of the card: 72 + 240 / 2 = 192 for the
    // large picture, and 92 and 292 for the centres of the small ones.
    return Sheet(384, 488, card + Picture(pictures[0], 72, 46, 240) + Picture(pictures[1], 24, 236, 136) + Picture(pictures[2], 224, 236, 136) +
                               Words(row["name"], 192, 438, 50, "fill='#34315A'"));
}

// Leaves an empty card onto which the app stamps the family's code.
std::string DrawInvitation() {
    auto ground = "<rect width='750' height='1334' fill='#BFE6FB'/><circle cx='375' cy='530' r='316' fill='#FFF8EC' opacity='0.8'/>"
                  "<path d='M0 860 Q190 760 400 840 T750 800 V1334 H0 Z' fill='#A9E0A0'/>"
                  "<rect x='350' y='884' width='340' height='340' rx='36' fill='#FFFFFF' stroke='#34315A' stroke-width='6'/>";
    constexpr char kInk[] = "fill='#34315A'";
    return Sheet(750, 1334, ground + Words("和我一起玩吧！", 375, 170, 84, kInk) + Picture("friends", 135, 404, 480) + Picture("kite", 40, 220, 170) +
                                Picture("balloon", 570, 220, 150) + Picture("book", 10, 700, 150) + Picture("ball", 600, 690, 130) +
                                Words("扫一扫", 190, 1040, 60, kInk) + Words("认识莫卡拉", 190, 1110, 48, kInk));
}

Json SendPicture(Call& call) {
    // Drops the extension, so "invitation.svg" becomes "invitation". A name without a dot stays
    // whole, as `rfind` then returns npos.
    auto name = call.rest.substr(0, call.rest.rfind('.'));
    std::string picture = name == kInvitation ? DrawInvitation() : "";
    for (auto& row : ReadTable("activities"))
        if (row["activity_id"] == name) picture = DrawActivity(row);
    if (picture.empty()) throw Refusal{"没有这张图片", 404};
    call.Send(picture, "image/svg+xml");
    return {};
}

// ---------- Invitations

// Without an id, returns the code of the account that asks.
Json InvitationCode(Call& call) {
    auto id = call["invite_id"].empty() ? std::to_string(call.account) : call["invite_id"];
    // The id may come from the request, so it is encoded to remain a single parameter of the
    // address.
    auto code = QrPicture(Deployment("page.share") + "?invite=" + PercentEncode(id), 300);
    if (!code) throw Refusal{"邀请码太长了", 400};
    return Base64(code->EncodePng());
}

const Endpoint kEndpoints[] = {
    {"GET", "courses", "v1/activity/list", Activities},
    {"GET", "math", "mina/promotion/gen-invite-qr", InvitationCode},
    {"GET", "packs", kPictures, SendPicture, Reply::Own, Check::None},
};

// Registers the rows when it is constructed. It keeps a span rather than a copy, so kEndpoints has
// to live as long.
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
