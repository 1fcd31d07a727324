# Whoever gives up waiting for a slow server stays on the same screen and can go on at once: a parent who logs in and then
# goes on as a guest, a child at the title, and one on the way into a course, the fish tank or a level.
open LoginScene
wait begin
tap begin
type inputMobile 13800000015
tap btnProtocol
tap btnVerify
pass 1 s
code inputCaptcha
servers v1/user/login-by-mobile delay 3
key Enter
wait text 正在登录...
key Back
expect gone PanelLoading
pass 4 s
expect btnGuest
tap btnGuest
wait scene MainNewScene
pass 1 s
expect text 绑定手机号
restart
open LoginScene
wait begin_star
servers v1/user/verify-token delay 3
tap begin_star
wait text 正在加载...
tap PanelLoading/btnCancel
pass 6 s
expect scene LoginScene
servers well
tap begin_star
wait scene MainNewScene
pass 4 s
tap Title1
pass 2 s
servers * delay 2
tap Page1/btnCourse
wait text 正在跳转莫卡拉ABC
key Back
pass 5 s
expect scene MainNewScene
tap btnFish
pass 0.3 s
tap PanelProgress/btnCancel
pass 1.3 s
tap Page1/btnCourse
wait lesson1
servers well
tap btnBack
wait scene MainNewScene
pass 2 s
tap Title3
pass 2 s
tap Page3/btnCourse
wait level7
pass 3 s
servers * delay 3
tap level7
wait CanvasDownload(Clone)
key Back
pass 1 s
expect gone CanvasDownload(Clone)
expect scene MainScene
# What the child knows already
servers well
open ChineseSkipScene
tap btnPlacement
tap book2
tap btnSelect
tap btnFinish
servers v1/skip-word/save delay 3
tap btnStart
wait text 正在加载中
key Back
pass 6 s
expect text 这些字不用再学啦
servers * delay 3
# A level of Pinyin
pinyin 4
tap Level3
tap Sheet/btnBegin
wait text 正在下载
key Back
expect gone GameManagerSpell/PanelProgress
pass 20 s
expect scene SpellMainScene
# The maths edition's title
servers well
open MathLoginScene
tap btnStartLearning
wait btnGuest
tap btnProtocol
servers v1/progress/user-progress delay 3
tap btnGuest
wait text 同步学习进度
key Back
pass 6 s
expect scene MathLoginScene
