# A pack comes from the server, is unpacked, and is played to its end with its own code, pictures and scenes.
open PackGame
tap btnPlay
wait scene practisescene_1
pass 2 s
shot pack_game.png
tap Balloon2
pass 1 s
tap Balloon1
tap Vom
tap Balloon3
pass 0.5 s
expect Balloon2
expect gone Balloon1
shot pack_game_two.png
tap Balloon5
wait scene practisescene_over
pass 1 s
shot pack_game_over.png
tap btnDone
wait scene PackGame
# What is on the device needs no server.
offline
tap btnPlay
wait scene practisescene_1
