# A child sees how three drops of water became a radical, brings the radical to its characters, and finds it in them. Then it
# opens a stroke, writes a character with it three times, and is back at the same stroke.
open LoginScene
wait begin
tap begin
wait btnGuest
tap btnProtocol
tap btnGuest
wait scene MainNewScene
pass 3 s
tap Page3/btnCourse
wait level1
pass 1 s
tap btnRadical
wait 三点水
pass 1 s
shot radicals.png
tap 三点水
wait scene PlayerChineseRadical
pass 1 s
shot radicals_film.png
tap cover
pass 16 s
wait scene scene_1
pass 6 s
shot radicals_game.png
drag Radical 汤
pass 3 s
expect gone 汤/Sign
drag Radical 河
pass 3 s
drag Radical 洗
pass 3 s
drag Radical 汤
pass 6 s
shot radicals_found.png
tap 河
pass 3 s
tap 洗
pass 3 s
tap 汤
wait scene PlayerChineseRadical
pass 1 s
tap btnBack
wait scene ChineseRadical
tap btnStrokes
tap 撇折
pass 1 s
tap example2
wait scene writescene_9_2
write
pass 8 s
write
pass 8 s
write
wait scene ChineseRadical
wait example2
pass 1 s
shot radicals_strokes.png
tap 横撇
pass 2 s
tap 横撇
pass 1 s
expect gone example2
tap btnBack
wait btnRadical
