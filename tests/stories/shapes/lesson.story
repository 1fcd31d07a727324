# A whole level whose packs come from tables, played by taps: its character is found in a shell, loaded onto a train, popped.
open Ways
level 8
wait scene recognizescene
pass 2 s
tap 月
pass 2 s
tap 月
pass 2 s
shot lesson_shell.png
tap 月
pass 15 s
# A wrong shell has Zorp in it.
tap Zorp
pass 4 s
tap 月
pass 16 s
tap 月
pass 10 s
shot lesson_shells.png
tap 月
wait scene studyscene_8
pass 7 s
shot lesson_train.png
tap Cards/月
pass 9 s
tap Cards/月
pass 9 s
tap Cards/月
wait scene practisescene_1
pass 3 s
tap 月
pass 4 s
tap 月
pass 4 s
shot lesson_bubbles.png
tap 月
pass 4 s
tap 月
pass 4 s
tap 月
wait scene writescene_1
pass 3 s
shot lesson_write.png
# Meanwhile the next level has come down: it needs no network.
offline
level 9 study
wait scene studyscene_9
pass 2 s
