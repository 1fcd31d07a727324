# The cards of the first English lesson and its sentences, said by a child who has no microphone at first. Then its monsters, from the
# list: two letters, ten words and the large one.
talk
open ClickCard
pass 2 s
shot talk_cards.png
tap Layout_1x4/1
pass 4 s
tap Layout_1x4/2
pass 4 s
tap Layout_1x4/3
pass 4 s
tap Layout_1x4/4
wait scene FollowTalk
pass 5 s
shot talk_sentence.png
wait text What's your name？
say What's your name?
wait text I am Mike.
talk
pass 2 s
shot talk_list.png
# The path stands still until the first one has been visited.
drag 900,300 100,300
tap Level1
wait scene EnglishVideoScene
tap btnSkin
wait scene scene_1
pass 15 s
trace
wait scene scene_2
pass 6 s
trace
wait scene scene_3
pass 2 s
monsters boss
shot talk_large_one.png
monsters
pass 5 s
shot talk_coins.png
pass 8 s
tap share
wait wxpy
pass 0.5 s
shot talk_share.png
expect gone btnGameBack
tap choose
expect btnGameBack
tap home
wait scene EnglishMainSceneNew
