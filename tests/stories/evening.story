# One evening through all courses, in two orders: none leaves anything behind that the next one trips over.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000048
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
# English: the game of a lesson ends with its coins.
tap Title1
pass 2 s
tap Page1/btnCourse
wait Part0
pass 1 s
tap lesson1/Card/Part0
wait scene ClickCard
pass 1 s
tap btnSkip
wait scene FollowTalk
say My name is Mike.
wait text What's your name？
say What's your name?
wait text I am Mike.
say I am Mike.
wait scene scene_1
pass 2 s
play
wait scene EnglishLevelOverScene
tap btnReturn
wait Part0
pass 1 s
tap btnBack
wait scene MainNewScene
# Maths: things answer.
tap Title4
pass 2 s
tap Page4/btnCourse
wait levelItem1
pass 1 s
tap levelItem1
wait scene scene_1
pass 3 s
tap Thing1
tap Thing3
tap Thing2
wait #3
tap #3
wait GoldCollecter
tap Coin
wait scene MathVideoScene
# The child leaves it in the middle of the film.
tap btnPause
tap btnGoBack
wait levelItem1
pass 1 s
tap btnBack
wait scene MathMainNewScene
# Pinyin: the child writes letters.
tap Title2
pass 2 s
tap Page2/btnCourse
wait btnGuide
tap btnGuide
wait scene writescene_1
trace
wait scene writescene_2
# After an hour a rest begins, even in the middle of a letter.
pass 61 min
wait scene SpellRestScene
pass 5 min
wait scene writescene_2
trace
wait scene writescene_3
trace
wait scene scene_1
pass 2 s
tap e
pass 3 s
tap a
pass 3 s
tap btnBack
tap btnExit
wait scene SpellMainScene
tap Sheet/btnClose
tap btnBack
wait scene MainNewScene
# Fish come to the food.
pass 1 s
tap btnFish
wait scene FishBowlScene
pass 0.5 s
drag 560,610 560,611
pass 3 s
expect gone Food(Clone)
tap btnGameBack
tap btnConfirm
wait scene MainNewScene
# Knowledge: a question is answered.
pass 1 s
tap Title5
pass 2 s
tap Page5/btnCourse
wait level1
pass 3 s
tap level1/Row/Content/item1
pass 3.5 s
tap level2/Row/Content/item1
pass 3.5 s
tap level3/Content/item2
wait next
tap next
choose right
tap btnBack
tap btnConfirm
wait level3
pass 2 s
tap btnBack
pass 2 s
tap btnBack
wait level1
pass 2 s
tap btnBack
wait scene MainNewScene
# Characters: a level's first game.
pass 1 s
tap Title3
pass 2 s
tap Page3/btnCourse
wait level1
pass 1 s
tap level1
wait scene recognizescene
pass 1 s
tap Boy
tap Girl
wait Character
pass 2 s
tap Character
wait LevelModuleOver(Clone)
wait scene studyscene_1
pass 2 s
tap btnBack
expect PanelConfirm
tap btnGoBack
wait level1
pass 1 s
tap btnBack
wait scene MainNewScene
# The other way round: from the middle of a game into maths, and back to English.
pass 1 s
tap Title4
pass 2 s
tap Page4/btnCourse
wait levelItem1
pass 1 s
tap levelItem1
wait scene scene_1
pass 3 s
tap Thing1
tap Thing3
tap Thing2
wait #3
tap btnPause
tap btnGoBack
wait levelItem1
pass 1 s
tap btnBack
wait scene MathMainNewScene
tap Title1
pass 2 s
tap Page1/btnCourse
wait Part0
pass 1 s
tap lesson1/Card/Part0
wait scene ClickCard
pass 1 s
tap btnSkip
wait scene FollowTalk
say My name is Mike.
wait text What's your name？
say What's your name?
wait text I am Mike.
say I am Mike.
wait scene scene_1
pass 2 s
play 2 s
shot evening.png
play 1 s
