# From the map through a level's title and modules to the stage, and back to the map. Played in every shape of screen.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000022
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
tap level1
wait scene LevelTitleScene
pass 1.5 s
shot level_title.png
wait scene recognizescene
pass 1 s
shot level_recognize.png
# A new level isn't left by a slip of the finger.
tap btnBack
expect PanelConfirm
shot level_leave.png
key Back
expect gone PanelConfirm
tap btnBack
tap btnContinue
tap btnNext
wait scene studyscene_1
tap btnNext
wait scene practisescene_1
tap btnPre
wait scene studyscene_1
tap btnNext
wait scene practisescene_1
tap btnNext
wait scene writescene_1
tap btnNext
wait LevelOver
pass 1.5 s
shot level_over_stars.png
wait btnGoBack
shot level_over.png
tap btnGoBack
wait level1
expect gone Toolbar
pass 1 s
shot level_map.png
