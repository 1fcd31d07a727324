#include "content/host_screen.h"

#include "shell/game_manager.h"
#include "shell/game_manager_spell.h"

namespace {

HostScreen* installed = nullptr;

class CourseHostScreen : public HostScreen {
public:
    explicit CourseHostScreen(bool isSpell) : isSpell(isSpell) {}

    void ShowMsg(const std::string& msg) override {
        if (auto* host = Host()) host->ShowMsg(msg);
    }
    void ShowNetworkAlert(const std::string& msg) override {
        if (!isSpell) GameManager::Instance()->ShowNetworkAlert(msg);
    }
    void ShowParentalgate(const std::string& msg, Action pass, Action cancel) override {
        if (auto* host = Host()) host->ShowParentalgate(std::move(pass), std::move(cancel), msg);
        else cancel();
    }
    void ShowConfirmBox(const std::string& msg, Action confirm, Action cancel) override {
        if (auto* host = Host())
            host->ShowConfirmBox(msg, std::move(confirm), std::move(cancel), TextAlign::MiddleLeft);
        else cancel();
    }

    void ShowProgress(const std::string& title, const std::string& msg, bool isloading) override {
        if (auto* host = Host()) host->ShowProgress(title, msg, isloading);
    }
    void UpdateProgress(int64_t done, int64_t all) override {
        float part = PartDone(done, all);
        if (!isSpell) GameManager::Instance()->UpdateProgress(part, done, all);
        else if (auto* host = Host()) host->UpdateProgress(part);
    }
    void CloseProgress() override {
        if (auto* host = Host()) host->CloseProgress();
    }

private:
    CourseHost* Host() const {
        if (isSpell) return GameManagerSpell::Instance();  // may not be there
        return GameManager::Instance();
    }
    bool isSpell;
};

}  // namespace

HostScreen& HostScreen::Of(AppType course) {
    static CourseHostScreen shared(false), spell(true);
    return installed ? *installed : course == AppType::Spell ? spell : shared;
}
void HostScreen::Install(HostScreen* screen) { installed = screen; }
