# The first picture that a child colours, with all the explanations, and a second one without any.
open MainNewScene
pass 1 s
tap btnLeft
pass 3 s
tap btnLeft
pass 3 s
tap Page1/btnCourse
wait lesson1
tap dg_magic_card
wait Guidefinger(Clone)
pass 3 s
shot paint_list.png
tap Item0
wait scene scene_1
wait mask_color
# The eraser waits until it has been explained; a tap on a colour goes on.
pass 3 s
tap eraser
expect dottedLine
tap red
pass 1 s
wait gone mask_eraser
pass 1.5 s
# The first touch only chases the finger away.
drag 400,500 410,500
colour
pass 0.5 s
shot paint_next.png
tap next
pass 2 s
tap sky_blue
colour
# Back at the first step another colour can be taken, and no hand points at the button that has gone.
tap pre
pass 1.2 s
expect gone pos3/Hand
tap green
colour
tap next
# The second step is still coloured, so a dab is enough to finish it before the arrow back appears, which must then stay away.
drag 500,400 520,400
pass 0.4 s
tap finish
pass 0.8 s
expect gone pre
pass 2.2 s
tap LastTap
pass 1 s
shot paint_end.png
wait CanvasGold(Clone)
pass 2.5 s
shot paint_coins.png
wait scene EnglishPaintListScene
pass 1 s
tap Item1
wait scene scene_1
expect gone mask_color
pass 2 s
drag 500,400 520,400
pass 1.3 s
colour
expect next
# What is rubbed out has to be coloured again.
tap eraser
colour
expect gone next
tap pink
colour
tap next
pass 1.5 s
colour
tap pre
pass 1.2 s
colour
tap next
pass 1.5 s
# On to the next step and straight back again, with a double tap that counts once.
tap next
tap pre
tap pre
pass 1.5 s
colour
tap next
pass 1.5 s
colour
tap finish
pass 3 s
tap LastTap
wait scene EnglishPaintListScene
