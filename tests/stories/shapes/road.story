# A family's first days, from the question to the parents to every course and back. Played in every shape of screen.
wait Protocol1(Clone)
shot road_question.png
tap btnConfirm
wait begin
pass 0.5 s
shot road_title.png
tap begin
type inputMobile 13800000021
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
shot road_code.png
tap btnLogin
wait scene MainNewScene
pass 3 s
shot road_hub.png
tap Page3/btnCourse
wait level1
shot road_map.png
tap btnBack
wait scene MainNewScene
tap Title1
pass 2 s
tap Page1/btnCourse
wait lesson1
tap btnBack
wait scene MainNewScene
tap Title2
pass 2 s
tap Page2/btnCourse
wait btnGuide
tap panelGuideLevel(Clone)/btnBack
wait scene MainNewScene
tap Title4
pass 2 s
tap Page4/btnCourse
wait levelItem1
tap btnBack
wait scene MathMainNewScene
tap Title5
pass 2 s
tap Page5/btnCourse
wait level1
pass 2 s
tap btnBack
wait scene MainNewScene
# The second day: a tap on start is enough.
restart
wait begin_star
tap begin_star
wait scene MainNewScene
# Without a network too, and every course that was entered before opens.
restart
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
shot road_offline.png
tap Title4
pass 2 s
tap Page4/btnCourse
wait levelItem1
tap btnBack
wait scene MathMainNewScene
