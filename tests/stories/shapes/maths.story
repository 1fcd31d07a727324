# A child's first evening with maths: from the island to the planets, and through the first level to its stage. The next day, without
# a network, the third one waits. Then a level by its theme, and a film. Played in every shape of screen.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000033
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap Title4
pass 2 s
tap Page4/btnCourse
wait levelItem1
pass 4 s
shot maths_map.png
tap levelItem1
wait scene scene_1
pass 3 s
tap Thing1
tap Thing3
tap Thing2
wait #3
pass 1 s
shot maths_count.png
tap #3
wait GoldCollecter
tap Coin
wait scene MathVideoScene
pass 4 s
shot maths_film.png
wait GoldCollecter
tap Coin
wait scene scene_2
math solve
wait scene scene_3
math solve
wait scene scene_4
pass 3 s
drag Piece3 Goal3
drag Piece1 Goal2
pass 1 s
drag Piece1 Goal1
drag Piece2 Goal2
wait MathLevelOver(Clone)
pass 4 s
shot maths_over.png
expect Count reads 18
tap btnShare
wait wxpy
pass 0.5 s
tap choose
tap btnGoBack
wait levelItem2
pass 2 s
shot maths_after.png
# The second level, with the button that leads on.
tap levelItem2
wait scene scene_1
pass 1 s
tap btnNext
wait scene MathVideoScene
pass 1 s
tap btnNext
wait scene scene_2
pass 1 s
tap btnNext
wait scene scene_3
pass 1 s
tap btnNext
wait scene scene_4
pass 1 s
tap btnNext
wait scene scene_5
pass 1 s
tap btnNext
wait MathLevelOver(Clone)
tap btnGoBack
wait levelItem3
tap levelItem3
wait text 一天只能学习两个关卡
tap btnCancel
restart tomorrow
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Title4
pass 2 s
tap Page4/btnCourse
wait levelItem3
pass 2 s
tap levelItem3
wait scene scene_1
pass 4 s
shot maths_third.png
tap btnPause
pass 0.5 s
shot maths_pause.png
tap btnGoBack
wait levelItem3
online
# A level by its theme.
tap img_classification
wait text 数到五
pass 0.5 s
shot maths_themes.png
tap Tab3
wait text 长和短
tap classifyLevelItem2
wait scene scene_1
tap btnPause
tap btnGoBack
wait math_knowledge
tap math_knowledge
wait KnowVideoItem0
pass 2 s
shot maths_films.png
tap KnowVideoItem1
pass 3 s
shot maths_player.png
# The bar has gone, so that the film's figures can be seen.
tap frame/Touch
tap ScreenBtn
pass 1 s
shot maths_screen.png
tap imgLock
expect btnPlay
expect gone ScreenBtn
tap btnBack
expect ScreenBtn
tap btnBack
tap btnBack
wait levelItem1
