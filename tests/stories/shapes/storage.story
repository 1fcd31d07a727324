# The phone is full: a parent deletes one lesson, then all of them while the next one is downloaded. The child plays on as before.
# Played in every shape of screen.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000037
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
drag level5 level3
pass 1 s
tap level7
wait scene LevelTitleScene
wait scene recognizescene
pass 1 s
tap btnBack
tap btnGoBack
wait img_setting
pass 2 s
tap img_setting
gate pass
wait Menu/userInfoCtrl
pass 1 s
drag kUserDefault_PassTeaching btnBack
pass 1 s
tap cache
pass 0.5 s
shot storage_dialog.png
tap btnList
pass 0.5 s
shot storage_lessons.png
expect text 第8关   月
tap btnDelete
pass 0.5 s
shot storage_question.png
tap btnConfirm
wait text 删除成功
tap PanelMessageBg/btnCancel
expect gone btnDelete
shot storage_deleted.png
tap btnClose
tap btnBack
wait img_setting
pass 1 s
# The lesson is downloaded again, and the next ones after it.
tap level7
wait scene LevelTitleScene
wait scene recognizescene
pass 1 s
tap btnBack
tap btnGoBack
wait img_setting
pass 1 s
servers * delay 1
tap level8
pass 0.5 s
tap img_setting
gate pass
wait Menu/userInfoCtrl
pass 1 s
drag kUserDefault_PassTeaching btnBack
pass 1 s
tap cache
tap btnClearAll
tap btnConfirm
wait text 删除成功
tap PanelMessageBg/btnCancel
servers well
pass 15 s
tap btnList
pass 0.5 s
expect gone btnDelete
tap btnClose
tap btnBack
wait img_setting
pass 1 s
# The first levels came with the phone, the others are downloaded at the next tap. What was learned is still known.
offline
drag level7 level9
pass 1 s
tap level4
wait scene LevelTitleScene
wait scene recognizescene_1
pass 1 s
tap btnBack
tap btnGoBack
wait img_setting
pass 1 s
online
tap level7
wait scene recognizescene
pass 1 s
shot storage_again.png
# The program ends in the middle of it.
tap btnBack
tap btnGoBack
wait img_setting
pass 1 s
tap img_setting
gate pass
wait Menu/userInfoCtrl
pass 1 s
drag kUserDefault_PassTeaching btnBack
pass 1 s
tap cache
tap btnClearAll
tap btnConfirm
restart
wait begin_star
tap begin_star
wait scene MainNewScene
pass 3 s
tap Page3/btnCourse
wait img_setting
pass 2 s
drag level5 level3
pass 1 s
tap level7
wait scene recognizescene
pass 1 s
