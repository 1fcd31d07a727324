# The other levels that come with the program, by taps: soap, mittens, cards, a balloon, a film, chicks, fish. Then the first test.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000025
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap Page3/btnCourse
wait level1
pass 2 s
tap level1
wait scene recognizescene
tap btnNext
wait scene studyscene_1
tap btnNext
wait scene practisescene_1
tap btnNext
wait scene writescene_1
tap btnNext
wait btnGoBack
tap btnGoBack
wait level2
pass 2 s
tap level2
wait scene recognizescene_1
tap btnNext
wait scene studyscene_2
tap btnNext
wait scene practisescene_2
tap btnNext
wait scene writescene_2
tap btnNext
wait btnGoBack
tap btnGoBack
# Two characters are worth a medal.
wait btnMedal
pass 1.5 s
shot medal.png
tap btnMedal
wait level3
tap level3
wait scene recognizescene_1
pass 1.5 s
shot level3_1.png
tap Spot1
tap Spot2
tap Spot3
drag Soap Spot4
tap Spot5
wait Character
pass 1 s
shot level3_1_end.png
tap Character
wait scene studyscene_3
pass 1.5 s
shot level3_2.png
drag MumMittens Mum
drag BoyMittens Boy
drag GirlMittens Girl
pass 2 s
shot level3_2_end.png
wait scene practisescene_3
pass 1.5 s
shot level3_3.png
tap Card1
tap Card6
pass 0.5 s
tap Card2
tap Card4
pass 3 s
shot level3_3_mid.png
tap Card3
tap Card5
wait scene writescene_3
pass 2 s
shot level3_4.png
write
write
wait btnGoBack
tap btnGoBack
wait level4
pass 3 s
tap level4
wait scene recognizescene_1
pass 1.5 s
shot level4_1.png
tap Balloon
tap Balloon
tap Balloon
pass 1 s
tap Balloon
pass 1 s
shot level4_1_mid.png
tap Balloon
wait Character
pass 1 s
shot level4_1_end.png
tap Character
wait scene studyscene_4
pass 1.5 s
shot level4_2.png
drag Elephant BigDoor
drag Dog MiddleDoor
drag Mouse SmallDoor
pass 1 s
shot level4_2_end.png
wait scene VideoScene
pass 3 s
shot level4_2_film.png
# Back to the game before it, and then on to the film again, which can be skipped.
tap btnPre
wait scene studyscene_4
pass 1 s
drag Elephant BigDoor
drag Dog MiddleDoor
drag Mouse SmallDoor
wait scene VideoScene
pass 1 s
tap btnNext
wait scene practisescene_4
pass 1.5 s
shot level4_3.png
tap Stone12
tap Stone21
tap Stone32
tap Stone43
tap House
pass 1 s
shot level4_3_mid.png
wait scene writescene_4
pass 2 s
shot level4_4.png
write
write
wait btnGoBack
tap btnGoBack
wait level5
pass 3 s
shot level5_0_map.png
tap level5
wait scene recognizescene
pass 1.5 s
shot level5_1.png
tap Mushroom
tap House
tap Tree
pass 2 s
shot level5_1_mid.png
wait Character
pass 1 s
shot level5_1_end.png
tap Character
wait scene studyscene_5
pass 1.5 s
shot level5_2.png
drag BigApple Elephant
drag SmallApple Mouse
drag BigBanana Elephant
drag SmallBanana Mouse
pass 0.5 s
shot level5_2_end.png
wait scene practisescene_5
pass 1.5 s
shot level5_3.png
tap Fish5
tap Fish1
pass 1 s
tap Fish4
tap Fish3
pass 1 s
tap Fish2
tap Fish6
pass 1 s
shot level5_3_end.png
wait scene writescene_5
pass 2 s
shot level5_4.png
write
write
wait btnGoBack
tap btnGoBack
# An invitation to the ball game with these five characters waits on the map. One ball hits the post.
wait ExamHintDialog(Clone)
pass 1 s
shot exam_hint.png
tap btnGoExam
wait Goal
card right
pass 2.4 s
shot exam_kick.png
pass 1 s
shot exam_goal.png
card wrong
pass 2.9 s
shot exam_post.png
card right
card right
pass 4 s
tap btnBack
pass 0.5 s
shot exam_leave.png
tap btnContinue
card right
wait Result
pass 2 s
shot exam_result.png
expect text 80%
expect Beaten reads 超过全国80%的小朋友！
tap btnLearn
wait btnMedal
key Back
# Then the child chooses, and is asked ten times.
wait btnTrain
pass 1 s
tap btnTrain
wait scene ExamListScene
tap Content/0
tap Content/1
tap Content/2
expect gone btnStart
tap Content/3
tap slot1
tap Content/4
pass 0.5 s
tap btnTen
tap Content/1
pass 0.5 s
shot exam_select.png
tap btnStart
wait Goal
card right
pass 5 s
shot exam_written.png
tap btnBack
tap btnGoBack
wait scene ExamListScene
tap btnBack
# Five new characters are enough for a test, which follows the fifth level.
wait level6
pass 2 s
shot level6_map.png
tap test1
wait scene scene_1
card right
card right
card right
card right
card right
card right
card right
card right
card right
card right
wait ExamResult(Clone)
expect textPercent reads 100%
pass 1.5 s
shot first_test_result.png
tap btnGoBack
# A child who comes back the next day gets a medal for it. All three hang in the cabinet.
restart tomorrow
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Page3/btnCourse
wait btnMedal
pass 1.5 s
shot medal_next_day.png
tap btnMedal
tap btnTrophy
wait item1
tap item2
expect text 读书破万卷，下笔如有神
tap item11
pass 0.5 s
expect text 学习从来无捷径，循序渐进登高峰
shot cabinet.png
tap btnBack
wait btnTrophy
