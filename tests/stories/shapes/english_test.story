# The test of the first lesson, with a wrong picture, a child that says nothing at first, and another try from the board.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000046
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 2 s
tap btnLeft
pass 3 s
tap btnLeft
pass 3 s
tap Page1/btnCourse
wait Part0
pass 4 s
tap lesson1/Card/Part2
wait scene EnglishAssessmentScene
wait Guidefinger(Clone)
pass 1 s
shot english_test_finger.png
tap Hearings1
pass 14 s
tap queding
pass 0.5 s
shot english_test_right.png
pass 1 s
pass 1 s
shot english_test_second.png
tap Hearings1
tap queding
say
wait complete
pass 6 s
shot english_test_said.png
tap complete
pass 1.5 s
shot english_test_comfort.png
pass 2 s
say Hi!
assess
wait bj2
pass 7 s
shot english_test_board.png
expect text goodbye 的意思是: 再见
tap 2
pass 1 s
tap Hearings2
tap queding
wait bj2
pass 1 s
tap 4
say Hello!
wait complete
tap complete
wait bj2
pass 1 s
shot english_test_done.png
tap btnGameBack
pass 0.5 s
shot english_test_leave.png
tap btnReturn
wait scene EnglishMainSceneNew
pass 2 s
shot english_test_star.png
