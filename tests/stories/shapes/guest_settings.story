# A guest's parent looks behind the gear of the maths map, and gives the child an account there. Before that there is no
# number to log out of.
open LoginScene
wait begin
tap begin
tap btnProtocol
tap btnGuest
wait scene MainNewScene
pass 4 s
tap btnRight
pass 2 s
tap Page4/btnCourse
wait levelItem1
pass 2 s
tap img_setting
gate pass
wait scene MathSettingScene
pass 1 s
shot guest_settings.png
expect exit reads 退出/绑定
tap exit
pass 0.5 s
shot guest_choice.png
key Back
wait gone TouristChoice(Clone)
tap exit
pass 0.5 s
tap btnConfirm
pass 0.5 s
shot guest_binding.png
offline
type inputMobile 13800000037
tap btnVerify
wait text 服务器
tap PanelMessageBg/btnCancel
online
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnBind
wait text 绑定成功
pass 1 s
shot guest_bound.png
tap PanelMessageBg/btnCancel
expect exit reads 退出
tap Menu/userInfoCtrl
tap avatar
pass 1 s
shot guest_faces.png
tap Choice2
tap avatarSelectCtrl(Clone)/Card/btnConfirm
tap age
pass 0.5 s
shot guest_age.png
tap ageSelectCtrl(Clone)/Card/btnConfirm
tap btnBack
wait text 是否保存
tap PanelMessageBg/btnConfirm
wait levelItem1
pass 2 s
shot guest_map.png
