# The first English lesson, from the island to its coins; the next day the second one opens without a network.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000045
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
shot english_main.png
tap lesson1/Card/Part0
wait scene EnglishVideoScene
pass 3 s
shot english_film.png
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
shot english_game.png
play
wait scene EnglishLevelOverScene
pass 3 s
shot english_coins.png
tap btnReturn
wait Part0
pass 3 s
shot english_done.png
restart tomorrow
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Page1/btnCourse
wait Part0
pass 2 s
tap btnRight
pass 2 s
shot english_second.png
tap lesson2/Card/Part0
wait scene EnglishVideoScene
wait scene ClickCard
pass 1 s
shot english_second_cards.png
