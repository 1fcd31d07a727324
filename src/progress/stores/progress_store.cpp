/*
 * Shows people a course reset: one function puts up the loading display, the other takes it down,
 * reports the outcome and returns whether it succeeded.
 */
#include "progress/stores/progress_store.h"

#include "shell/game_manager.h"

void ShowResetting() { GameManager::Instance()->ShowLoading("正在重置课程"); }

bool ShowResetResult(const ApiReply& reply, const std::string& refusal) {
    auto* host = GameManager::Instance();
    host->HideLoading();
    auto done = JsonDataHelper::GetBoolValue(reply.ok, reply.text);
    if (done.Data) host->ShowMsg("重置课程成功");
    else host->ShowMsg(done.ErrMsg.empty() ? "重置课程失败" : refusal + done.ErrMsg);
    return done.Data;
}
