# A child's first evening and the next morning: a level each, from its title to its stage, by taps. The next things are tapped while
# the last ones still move, as quick children do. Played in every shape of screen.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000023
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
shot first_map.png
tap level1
wait scene LevelTitleScene
pass 1.5 s
shot first_title.png
wait scene recognizescene
pass 1 s
shot first_recognize.png
tap Boy
tap Girl
wait Character
pass 2 s
shot first_recognize_end.png
tap Character
wait LevelModuleOver(Clone)
pass 1 s
shot first_module_over.png
wait scene studyscene_1
pass 2.5 s
shot first_study.png
tap Girl
tap Grandma
tap Boy
pass 3 s
shot first_study_end.png
wait LevelModuleOver(Clone)
wait scene practisescene_1
pass 1 s
shot first_practise.png
tap Kite1
tap Kite4
tap Kite5
pass 3 s
shot first_practise_end.png
wait LevelModuleOver(Clone)
wait scene writescene_1
pass 2 s
shot first_write.png
write
pass 1 s
shot first_write_round.png
write
wait LevelOver
pass 2 s
shot first_over_stars.png
wait btnGoBack
shot first_over.png
tap btnGoBack
wait level1
pass 3 s
shot first_map_done.png
# The next morning there is no network.
restart
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Page3/btnCourse
wait level2
pass 2 s
shot second_map.png
tap level2
wait scene recognizescene_1
pass 1.5 s
shot second_recognize.png
tap Apple
tap Banana
drag Strawberry Mouth
pass 3 s
shot second_recognize_mid.png
wait Character
pass 1.5 s
tap Character
shot second_recognize_end.png
wait scene studyscene_2
pass 1.5 s
shot second_study.png
tap Frog1
tap Frog2
tap Frog3
pass 5 s
tap Frog1
tap Frog2
pass 5.5 s
tap Frog1
tap Frog2
tap Frog3
pass 5.5 s
tap Frog3
tap Frog2
tap Frog1
wait scene practisescene_2
pass 1.5 s
shot second_practise.png
tap Hamster2
pass 2 s
tap Hamster4
pass 2 s
tap Hamster3
pass 2 s
shot second_practise_mid.png
tap Hamster1
wait scene writescene_2
pass 2 s
shot second_write.png
write
write
wait btnGoBack
tap btnGoBack
wait level3
pass 3 s
shot second_map_done.png
