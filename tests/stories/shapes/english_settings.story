# Behind the gear of the English map the child gets an English name, which is spoken when it is tapped. Without a network the
# settings still apply, and the way back is open.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000035
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap Title1
pass 2 s
tap Page1/btnCourse
wait lesson1
pass 2 s
tap btn_set_up
gate pass
wait Menu/userInfoCtrl
pass 1 s
shot english_settings.png
tap Menu/userInfoCtrl
tap englishName
pass 1 s
shot english_names.png
tap Choice1
pass 1 s
tap nameSelectCtrl(Clone)/Card/btnConfirm
tap sex
tap Choice1
pass 0.5 s
shot english_sex.png
tap sexSelectCtrl(Clone)/Card/btnConfirm
pass 0.5 s
shot english_profile.png
tap btnSave
wait text 保存成功
tap PanelMessageBg/btnCancel
expect Name reads Abel
# A parent registers with the keyboard.
drag btnSave avatar
pass 1 s
tap realName
type inputName 张小明
type inputIdCard 11010519491231002X
key Enter
wait text 实名认证成功！
key Enter
wait text 已认证
tap btnBack
wait lesson1
pass 2 s
shot english_map.png
restart
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Page1/btnCourse
wait lesson1
pass 2 s
tap btn_set_up
gate pass
wait text 服务器
pass 0.5 s
shot english_alone.png
tap PanelMessageBg/btnCancel
expect Name reads Abel
tap EN_UserDefault_LevelLimit/Switch
tap Menu/userInfoCtrl
pass 0.5 s
shot english_alone_profile.png
# The network is back.
online
tap Menu/learningSettingCtrl
tap Menu/userInfoCtrl
pass 1 s
tap englishName
wait nameSelectCtrl(Clone)
tap nameSelectCtrl(Clone)/Card/btnConfirm
tap btnBack
wait lesson1
