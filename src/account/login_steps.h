#pragma once
#include "account/user_records.h"

// The steps of the literacy login, in the order in which they run. Those that work in the background end at once.

// ---------- When the login screen opens
Task<Result<>> PrivacyStep();         // waits until a parent has agreed
Task<Result<>> PermissionStep();      // announces the start, when somebody is logged in
Task<Result<>> GetSettingStep();      // the server's time among them
Task<Result<>> CheckQuickLoginStep();  // asks whether the stored session is still good

// ---------- Before a login becomes the session. They change it in place.
using LoginUnderCheck = std::shared_ptr<CheckLoginData>;
Task<Result<>> BindingMobileStep(LoginUnderCheck login);
Task<Result<>> RealNameStep(LoginUnderCheck login);
Task<Result<>> CheckTooManyLoginStep(LoginUnderCheck login);

// ---------- Before the hub opens
Task<Result<>> RequestPriorityHighStep();    // when each list has changed
Task<Result<>> RequestPriorityMediumStep();  // the lists that the hub needs
Task<Result<>> RequestPriorityLowStep();     // what can come later
Task<Result<>> StudyProgressStep();
