# A child writes a character twice, stroke by stroke; then it is done.
open Writing
tap btnGuided
wait scene writescene_1
write
shot write.png
write
pass 6 s
shot write_done.png
