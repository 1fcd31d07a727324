# The Pinyin course's panel for parents: the child's name and portrait, its lessons, a question before a switch, messages.
# Without a network the panel says so once, and what was learned here still shows.
open LoginScene
wait begin
tap begin
tap btnProtocol
type inputMobile 13800000036
tap btnVerify
pass 1 s
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap btnLeft
pass 2 s
tap Page2/btnCourse
wait btnGuide
pass 1 s
tap btnGuide
wait scene writescene_1
pass 2 s
tap GameManagerSpell/btnGameBack/btnBack
tap btnExit
wait scene SpellMainScene
pass 3 s
key Back
pass 1 s
tap btnSetting
gate pass
wait Menu/user
pass 1 s
type name 朵朵
key Enter
tap avatar
pass 0.5 s
shot pinyin_faces.png
tap Choice1
tap btnClose
pass 0.5 s
shot pinyin_user.png
# A parent who gives up waiting sees the progress that this device knows.
servers v1/progress/user-progress delay 2
tap Menu/study
key Back
expect text 学习a、o、e三个单韵母
servers well
tap Menu/user
tap Menu/study
pass 1 s
shot pinyin_study.png
tap Menu/system
pass 0.5 s
tap UserDefault_SettingLevelLimit_Spell/Switch
pass 0.5 s
shot pinyin_question.png
tap GameManagerSpell/PanelMessage/PanelMessageBg/btnConfirm
pass 0.5 s
tap Menu/message
pass 1 s
shot pinyin_messages.png
tap Cell(Clone)
pass 1 s
shot pinyin_message.png
tap Menu/app
pass 1 s
shot pinyin_apps.png
tap Menu/cup
pass 1 s
shot pinyin_cups.png
tap Frame/btnBack
wait text 是否保存
tap GameManagerSpell/PanelMessage/PanelMessageBg/btnConfirm
wait text 修改用户信息成功
tap PanelCommon/btnCancel
wait gone Frame/Column
pass 1 s
shot pinyin_main.png
offline
tap btnSetting
gate pass
wait text 未获取到用户信息
pass 0.5 s
tap PanelCommon/btnCancel
shot pinyin_alone.png
tap Menu/study
wait text 自动读取本地进度
tap PanelCommon/btnCancel
tap Menu/message
pass 1 s
shot pinyin_alone2.png
tap PanelCommon/btnCancel
tap Frame/btnBack
wait gone Frame/Column
