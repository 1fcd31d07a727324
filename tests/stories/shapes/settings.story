# A parent's evening behind the gear: how long and how much, a name and a photo. All of it is there the next day, on the map
# too. Then the child starts over, and another child gets the phone. Played in every shape of screen.
phone photos Res/Game/MathShare
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000038
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap Page3/btnCourse
wait level1
pass 1 s
tap img_setting
gate pass
wait Menu/userInfoCtrl
pass 1 s
tap kUserDefault_TimeLimit/Slider/Stops/Choice3
tap kUserDefault_LevelLimit/Options/Choice0
pass 0.5 s
shot settings_learning.png
tap Menu/userInfoCtrl
type name 朵朵
key Enter
tap avatar
pass 0.5 s
shot settings_faces.png
tap btnPhoto
pass 1 s
shot settings_photos.png
tap Photo(Clone)
wait gone avatarSelectCtrl
pass 1 s
shot settings_profile.png
tap btnBack
tap btnConfirm
wait level1
pass 2 s
shot settings_map.png
restart tomorrow
wait begin_star
tap begin_star
wait scene MainNewScene
pass 3 s
shot settings_hub.png
tap Page3/btnCourse
wait btnMedal
tap btnMedal
pass 1 s
tap img_setting
gate pass
wait Menu/userInfoCtrl
pass 1 s
expect Choice0/Chosen
expect Name reads 朵朵
# The course starts over once the servers have agreed.
drag kUserDefault_PassTeaching btnBack
pass 1 s
shot settings_more.png
offline
tap reset
tap btnConfirm
wait text 重置课程失败
pass 0.5 s
shot settings_refused.png
tap PanelMessageBg/btnCancel
online
tap reset
tap btnConfirm
wait text 重置课程成功
pass 1 s
shot settings_reset.png
tap PanelMessageBg/btnCancel
# Another child has a face of its own.
tap exit
wait text 是否退出账号
pass 0.3 s
shot settings_exit.png
tap btnConfirm
wait begin
pass 1 s
tap begin
pass 0.5 s
shot settings_title.png
tap btnClose
tap begin
type inputMobile 13800000039
tap btnProtocol
tap btnVerify
pass 1 s
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap btnSetting
wait Menu/userInfoCtrl
pass 1 s
expect Account reads 账号138****0039
shot settings_other.png
tap btnBack
wait btnUser
