# A child's first evening with Pinyin, by taps: the island, a voice, three games, a cup, and what it has opened. The next morning, without a
# network, the second level waits. Played in every shape of screen.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000072
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap btnLeft
pass 2 s
tap Page2/btnCourse
wait btnGuide
pass 1 s
shot pinyin_guide.png
tap btnGuide
pass 3 s
wait scene writescene_1
pass 3 s
shot pinyin_write.png
trace
wait scene writescene_2
trace
wait scene writescene_3
trace
wait scene scene_1
pass 2 s
play 1 s
shot pinyin_c1.png
play
wait scene scene_2
pass 3 s
play 4 s
shot pinyin_r2.png
play
wait scene scene_3
pass 3 s
shot pinyin_d1.png
play 5 s
shot pinyin_d3.png
play
wait scene SpellVideoScene
expect gone panelButtonBar
wait scene CupScene
pass 4 s
shot pinyin_cup.png
tap btnClose
wait scene SpellMainScene
wait panelGuideCup(Clone)
pass 1 s
shot pinyin_tour.png
# A double tap skips none of its steps.
tap panelGuideCup(Clone)
tap panelGuideCup(Clone)
wait panelGuideWrite(Clone)
tap panelGuideWrite(Clone)
wait panelGuideDictionary(Clone)
shot pinyin_tour2.png
pass 5 s
shot pinyin_done.png
# The letters once more, from the list.
tap btnWrite
wait writeItem1
pass 1 s
shot pinyin_list.png
# A short swipe turns the page.
drag 560,300 460,300
pass 0.5 s
tap writeItem4
expect text 才能解锁第四课
key Enter
drag writeItem5 writeItem6
pass 0.5 s
tap writeItem1
wait scene writescene_1
trace
wait scene writescene_2
trace
wait scene writescene_3
trace
wait scene SpellMainScene
pass 1 s
tap btnBack
wait scene MainNewScene
restart tomorrow
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Page2/btnCourse
wait scene SpellMainScene
pass 2 s
# The cup is still there.
tap btnCup
wait cupItem1
expect cupItem1 reads 已获得
key Back
pass 1 s
tap Level2
pass 1 s
shot pinyin_level2.png
tap btnBegin
wait scene writescene_1
pass 2 s
shot pinyin_second.png
