# Through the hub: every page, every course, and back.
open MainNewScene
expect Mask
tap Page3/btnCourse
wait level1
tap btnBack
wait scene MainNewScene
expect gone Mask
pass 2 s
shot hub_literacy.png
tap btnLeft
pass 3 s
tap Page2/btnCourse
wait btnGuide
tap panelGuideLevel(Clone)/btnBack
wait scene MainNewScene
pass 2 s
tap btnLeft
pass 3 s
expect gone btnLeft
shot hub_english.png
tap Page1/btnCourse
wait Part0
tap btnBack
wait scene MainNewScene
tap Title4
pass 2 s
shot hub_math.png
tap Page4/btnCourse
wait levelItem1
tap btnBack
wait scene MathMainNewScene
pass 2 s
drag 900,300 400,300
pass 3 s
expect gone btnRight
shot hub_knowledge.png
tap Page5/btnCourse
wait level1
pass 2 s
tap btnBack
wait scene MainNewScene
pass 2 s
tap btnSetting
wait scene SettingSceneCommon
tap btnBack
wait scene MathMainNewScene
