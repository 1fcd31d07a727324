# A child's first evening: one level from its title to its stage, by taps. The next things are tapped while the last ones still
# move, as quick children do. Played in every shape of screen.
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
