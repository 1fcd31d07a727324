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
solve wrong
say
wait complete
pass 6 s
shot english_test_said.png
solve right
pass 1.5 s
shot english_test_comfort.png
pass 2 s
say Hi!
solve right
solve right
solve right
solve right
solve right
solve right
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
# What the parents see of it: what went well, where to practise the rest, and the test once more.
tap btn_achievement
wait scene StudyProgressScene
pass 2 s
shot english_report.png
servers v1/test/detail delay 2
tap Read_Sentence_Click
wait text 数据加载中
key Back
pass 4 s
expect gone Detail_Dialog
servers well
tap Read_Sentence_Click
wait Detail_Dialog
pass 0.5 s
shot english_report_list.png
tap Bad_Button
pass 0.5 s
expect gone Content/0
tap Good_Button
pass 0.5 s
tap Content/0/Tip_Button
wait text 欢乐小镇第一集
pass 0.5 s
shot english_report_tip.png
tap Tip_Dialog/Sheet/Cloes_Button
tap Content/0/Re_Button
wait scene EnglishAssessmentScene
pass 9 s
tap btnGameBack
tap btnReturn
wait scene StudyProgressScene
tap Output_button
wait Share(Clone)
pass 1 s
shot english_report_share.png
tap choose
tap Bcak_Button
wait scene EnglishMainSceneNew
# The next day, without a network: nobody scores what is said, and the board comes all the same.
restart tomorrow
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Page1/btnCourse
wait Part2
pass 2 s
tap lesson1/Card/Part2
wait scene EnglishAssessmentScene
pass 10 s
solve right
solve right
wait NetworkAlert
pass 1 s
shot english_test_offline.png
tap btnConfirm
solve right
pass 1.5 s
shot english_test_unscored.png
