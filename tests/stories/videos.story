# The video library: another tab leaves the video on, and the controls go when nobody touches them.
open PlayerVideoScene
wait text 出发吧
wait text /00:07
tap rightItem1
wait text /00:04
tap topItem2
wait gone rightItem1/playImg
expect text /00:04
tap ScreenBtn
pass 2 s
shot videos_full_screen.png
wait gone videoControlImg
expect gone btnBack
key Back
expect btnBack
wait gone btnBack
tap Touch
tap btnPlay
expect PlayBtn/Play
shot videos_paused.png
tap btnBack
tap Play
expect gone PlayBtn
tap btnBack
wait gone frame
