/*
 * Decides whether a request gets an answer and whose it is. The constructor collects a signing key
 * for each channel and course, and a request passes if one of them reproduces its signature. After
 * that come its age and the account of its token, so a request with a wrong signature never
 * reaches the store.
 */
#include "standin/gate.h"

#include "base/signature.h"
#include "engine/net/address.h"
#include "engine/prelude.h"
#include "standin/store.h"

namespace standin {
namespace {

constexpr int64_t kOneDay = 86400;

// Restores the address as it was signed: blanks and characters beyond ASCII were percent-encoded only afterwards.
std::string AsSigned(const std::string& target) {
    std::string url;
    for (size_t i = 0; i < target.size(); ++i) {
        auto decoded = target[i] == '%' ? PercentDecode(target.substr(i, 3)) : "";
        // "%20" becomes a blank again, while "%2F" stays as it is. Where char is signed, bytes
        // beyond ASCII are negative and meet the first comparison, elsewhere the second.
        bool wasWrittenOut = decoded.size() == 1 && (decoded[0] <= ' ' || decoded[0] >= 127);
        url += wasWrittenOut ? decoded[0] : target[i];
        if (wasWrittenOut) i += 2;
    }
    return url;
}

int64_t NumberIn(const Call& call, const char* header) {
    int64_t number = 0;
    ParseNumber(call.request.get_header_value(header), number);
    return number;
}

bool IsOfPinyin(const Call& call) { return call.request.has_header("sign"); }

}  // namespace

Gate::Gate() {
    for (auto& channel : Channels())
        for (int column = 0; column < int(std::size(channel.ids)); ++column)
            keys.push_back({channel.ids[column], ChannelColumn(column), SigningKey(channel, ChannelColumn(column))});
}

bool Gate::Fits(const Key& key, const Call& call) const {
    // A request with a "sign" header fits Spell keys only, and one to the host "centre" fits
    // Centre keys only, so other keys are ruled out before a signature is computed.
    if (IsOfPinyin(call) != (key.course == ChannelColumn::Spell) || (call.host == "centre") != (key.course == ChannelColumn::Centre)) return false;
    if (NumberIn(call, "channel-id") != key.channel) return false;
    for (auto& url : {call.request.target, AsSigned(call.request.target)}) {
        auto expected = IsOfPinyin(call) ? SpellSignature(url, key.channel, NumberIn(call, "timestamp"), key.text) : CourseSignature(url, key.text);
        if (call.request.get_header_value(IsOfPinyin(call) ? "sign" : "app-sign") == expected) return true;
    }
    return false;
}

void Gate::Check(Call& call, standin::Check check) const {
    if (check == standin::Check::None) return;
    auto key = std::find_if(keys.begin(), keys.end(), [&](auto& k) { return Fits(k, call); });
    if (key == keys.end()) throw Refusal{"签名错误", 403};
    auto age = call.now - NumberIn(call, IsOfPinyin(call) ? "timestamp" : "ts");
    // Exactly 86400 seconds in either direction still pass, 86401 don't. Other kinds of check need
    // the signature but not the time.
    if (check == standin::Check::Signed && std::abs(age) > kOneDay) throw Refusal{"请求已过期，请检查设备的日期和时间", 403};
    auto sessions = call.store.Run("SELECT account FROM sessions WHERE token = ?", {call.Token()});
    // An unknown token isn't refused here: the account just stays unset, and endpoints that need
    // one must ask for it.
    if (!sessions.empty()) call.account = engine::NumberIn(sessions[0][0]);
}

}  // namespace standin
