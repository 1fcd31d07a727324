#include "account/login_step.h"
#include "account/user_api.h"
#include "base/native_host.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "progress/limits/chinese_study_time_service.h"
#include "shell/services.h"

// Some shops that bring the app want to know when a family has used it for a while: first as a registration, later as
// an activation. The maths servers say after how many seconds.
namespace {

struct Report {
    const char* type;        // as the servers call it
    const char* secondsKey;  // empty or 0: the shop doesn't want this report
    const char* doneKey;     // set once the server has accepted the report; null: reported once in each run
    double begun = 0;        // wall-clock time: other apps may be used in between
    bool runs = false, isTold = false;
};
struct Channel {
    std::string_view tag;
    const char* name;  // in reports
    Report activation, registration;
};

Channel channels[] = {
    {"Yulo", "yulo", {"3", MathUserDefaultKey::YuloSuccessSec, MathUserDefaultKey::IsYuloSuccess}, {"2", MathUserDefaultKey::YuloRegisterSec}},
    {"Pexa", "pexa", {"3", MathUserDefaultKey::PexaSuccessSec, MathUserDefaultKey::IsPexaSuccess}, {"2", MathUserDefaultKey::PexaRegisterSec}},
    {"Kestrin", "kestrin", {"3", MathUserDefaultKey::KestrinSuccessSec, MathUserDefaultKey::IsKestrinSuccess}, {"2", MathUserDefaultKey::KestrinRegisterSec}},
    {"Tamsel", "tamsel", {"3", MathUserDefaultKey::TamselSuccessSec, MathUserDefaultKey::IsTamselSuccess}, {"2", MathUserDefaultKey::TamselRegisterSec}},
    {"Ferrow", "ferrow", {"3", MathUserDefaultKey::FerrowSuccessSec, MathUserDefaultKey::IsFerrowSuccess}, {"2", MathUserDefaultKey::FerrowRegisterSec}},
};

void Begin(Report& report) {
    bool isDone = report.doneKey ? Preferences::GetInt(report.doneKey) != 0 : report.isTold;
    if (report.runs || isDone) return;
    report.runs = true;
    report.begun = Time::Wall();
}
void BeginTimers(const std::string& channelTag) {
    for (auto& channel : channels) {
        if (channel.tag != channelTag) continue;
        Begin(channel.registration);
        Begin(channel.activation);
    }
}

void Check(const Channel& channel, Report& report) {
    if (!report.runs) return;
    double seconds = std::strtod(Preferences::GetText(report.secondsKey).c_str(), nullptr);
    if (seconds <= 0 || Time::Wall() - report.begun <= seconds) return;
    report.runs = false;
    report.isTold = true;
    RunInBackground(Ignore(Make<MathUserDal>()->Activate(channel.name, report.type, ToText(CallHost("getStrOaid")))));
}
void CheckTimers() {
    for (auto& channel : channels) {
        Check(channel, channel.activation);
        Check(channel, channel.registration);
    }
}

struct Installation {
    Installation() {
        StudyTime::beginChannelTimers = &BeginTimers;
        StudyTime::checkChannelTimers = &CheckTimers;
    }
} installation;

}  // namespace

// The timers under the name that code modules know, with the literacy course's daily counts.
class StudyTimeService : public Object {
public:
    static StudyTimeService& getInstance() {
        static Shared<StudyTimeService> instance = Make<StudyTimeService>();
        return *instance;
    }
    void BeginPlay() {}
    void CheckPlayTime() { CheckTimers(); }
    void PausePlay() { StudyTime::Of(AppType::Chinese).PausePlay(); }
    void SetLastCompleteTime() { ChineseStudyTimeService::getInstance().SetLastCompleteTime(); }
    int GetDayCompleteNum() { return ChineseStudyTimeService::getInstance().GetDayCompleteNum(); }
};
SC_CLASS(StudyTimeService, Object, getInstance, BeginPlay, CheckPlayTime, PausePlay, SetLastCompleteTime, GetDayCompleteNum)
