# The first test, from the map to its result and back, with mistakes in both rounds.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000066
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
shot test_map.png
tap test1
wait scene scene_1
pass 2.6 s
shot test_rises.png
card wrong
pass 0.2 s
shot test_wrong.png
card right
pass 0.4 s
shot test_right.png
card right
card right
card right
pass 2 s
shot test_sheet.png
card right
pass 4 s
shot test_by_ear.png
card right
card wrong
card right
card right
card right
card right
wait ExamResult(Clone)
pass 1.5 s
shot test_result.png
expect textPercent reads 80%
tap btnReplay
wait gone ExamResult(Clone)
card right
tap btnBack
wait level1
expect gone Toolbar
pass 1 s
shot test_done.png
# A test from far down the road comes from the servers. It can be played again.
level 24
wait scene scene_1
card right
