/*
 * Answers the lists of English content from tables and speaks the names in them. Categories and
 * Names add an address below kVoices to each row; when the app requests it, Voice looks the name
 * up in the same tables, has it spoken and sends the samples through AsWav.
 */
#include "base/deployment.h"
#include "engine/audio/english_voice.h"
#include "standin/endpoint.h"
#include "standin/packs.h"
#include "standin/tables.h"

// The songs, picture books, pictures to colour and tests, with their thumbnails, and the voices for names and categories.
namespace standin {
namespace {

constexpr char kVoices[] = "voices/";

Json Songs(Call&) { return WithPictures(ReadTable("english/songs")); }
Json Books(Call&) { return WithPictures(ReadTable("english/books")); }
Json Paintings(Call&) { return WithPictures(ReadTable("english/paintings")); }
Json Tests(Call&) { return WithPictures(ReadTable("english/tests")); }
Json Categories(Call&) {
    auto categories = ReadTable("english/painting_categories");
    for (auto& category : categories) {
        // Both fields have to be there before WithPictures is called, since it is given both
        // names.
        category["inactive_image"] = category["active_image"];
        category["audio"] = Deployment("host.packs") + kVoices + category["name"].get<std::string>();
    }
    return WithPictures(categories, {"active_image", "inactive_image"});
}

// Writes the number as it lies in memory. WAV wants the low byte first, so this relies on a
// little-endian machine. The type of the argument decides how many bytes are written, hence the
// explicit types in AsWav.
template <class T> void Append(std::string& bytes, T number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); }

std::string AsWav(const engine::SpokenSound& sound) {
    auto length = uint32_t(sound.samples.size() * 2), rate = uint32_t(sound.rate);
    std::string wav = "RIFF";
    // The size of all that follows this field: 4 bytes for "WAVE", 24 for the format chunk, 8 for
    // the head of the data chunk, then the samples.
    Append(wav, 36 + length);
    wav += "WAVEfmt ";
    Append(wav, uint32_t(16));
    for (uint16_t plainAndOneChannel : {1, 1}) Append(wav, plainAndOneChannel);
    // Samples per second, then bytes per second: 16000 samples of two bytes make 32000.
    for (uint32_t perSecond : {rate, rate * 2}) Append(wav, perSecond);
    for (uint16_t bytesAndBits : {2, 16}) Append(wav, bytesAndBits);
    wav += "data";
    Append(wav, length);
    // Expects samples from -1 to 1. The fraction is cut off, so 0.5 becomes 16383.
    for (float sample : sound.samples) Append(wav, int16_t(sample * 32767));
    return wav;
}

// Names for children: 1 is for boys, 2 for girls.
Json Names(Call& call) {
    auto names = Json::array();
    for (auto& name : ReadTable("english/names"))
        if (name["gender"] == call.Number("gender")) names.push_back(name);
    for (auto& name : names) name["audio"] = Deployment("host.packs") + kVoices + name["name"].get<std::string>() + ".wav";
    return names;
}

// Speaks only names from the lists, so that the servers can't be made to say anything else.
Json Voice(Call& call) {
    // Categories sends addresses without ".wav" and Names with it. Both work, as a name without
    // the ending stays whole.
    auto wanted = call.rest.substr(0, call.rest.rfind(".wav"));
    for (auto* list : {"english/painting_categories", "english/names"})
        for (auto& row : ReadTable(list))
            if (row["name"] == wanted) {
                call.Send(AsWav(engine::SpeakEnglish(wanted)), "audio/wav");
                return {};
            }
    call.response.status = 404;
    return {};
}

const Endpoint kEndpoints[] = {
    {"GET", "english", "v1/children-song/list", Songs},
    {"GET", "english", "v1/book/list", Books},
    {"GET", "english", "v1/draw/category", Categories},
    {"GET", "english", "v1/draw/list", Paintings},
    {"GET", "english", "v1/name/list", Names},
    {"GET", "english", "v1/test/list", Tests},
    {"GET", "packs", kVoices, Voice, Reply::Own, Check::None},
};

const EndpointTable table{kEndpoints};

}  // namespace

}  // namespace standin
