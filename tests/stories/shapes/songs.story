# A song of the English course: the first one waits until the child has found the drum, then both drums are tapped on the beat.
open MainNewScene
pass 1 s
tap btnLeft
pass 3 s
tap btnLeft
pass 3 s
tap Page1/btnCourse
wait lesson1
tap dg_children_song
wait Guidefinger(Clone)
pass 3 s
# Only the first song answers now.
tap Item1
expect scene SongListScene
tap Item0
wait scene SongScene
wait Guidefinger(Clone)
pass 2 s
shot song_first.png
tap Button_L
expect gone Guidefinger(Clone)
pass 1.84 s
tap Button_R
pass 1.84 s
tap Button_L
pass 0.25 s
shot song_combo.png
pass 1.6 s
tap Button_R
# There is nothing to hit: the drum shakes its head, and goes on.
tap Button_R
pass 22 s
wait CanvasGold(Clone)
pass 2.5 s
shot song_coins.png
wait scene SongListScene
tap Item1
wait scene SongScene
pass 1 s
tap btnBack
expect scene SongListScene
pass 0.5 s
tap btnBack
wait scene EnglishMainSceneNew
