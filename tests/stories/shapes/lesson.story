# A whole level whose packs come from tables, by a child that tries other things first. Played in every shape of screen.
open Ways
level 8
wait scene recognizescene
play wrong 12 s
shot lesson_know.png
play wrong
wait scene studyscene_8
pass 5 s
shot lesson_learn.png
play wrong
wait scene practisescene_1
play wrong 6 s
shot lesson_practise.png
play wrong
wait scene writescene_1
pass 3 s
shot lesson_write.png
# Meanwhile the next level has been downloaded: it needs no network.
offline
level 9 study
wait scene studyscene_9
pass 2 s
