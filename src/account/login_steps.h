#pragma once
#include "account/user_records.h"

// The steps of the literacy login, in the order in which they run. Steps whose work goes on in the background end at once.

// ---------- When the login screen opens
Task<Result<>> PrivacyStep();         // waits until a parent has agreed
Task<Result<>> PermissionStep();      // announces the start, if somebody is logged in
Task<Result<>> GetSettingStep();      // fetches the settings, with the server's time
Task<Result<>> CheckQuickLoginStep();  // asks whether the stored session is still good

// ---------- Before a login becomes the session. The steps complete it in place.
using LoginUnderCheck = std::shared_ptr<CheckLoginData>;
Task<Result<>> BindingMobileStep(LoginUnderCheck login);
Task<Result<>> RealNameStep(LoginUnderCheck login);
Task<Result<>> CheckTooManyLoginStep(LoginUnderCheck login);

// ---------- Before the hub opens
Task<Result<>> RequestPriorityHighStep();    // asks when each list has last changed
Task<Result<>> RequestPriorityMediumStep();  // the lists that the hub needs
Task<Result<>> RequestPriorityLowStep();     // what can come later
Task<Result<>> StudyProgressStep();
