# What children do besides going on: look at a part that is still closed, leave and stay, play something again, unlock a film's bar.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000064
tap btnProtocol
tap btnVerify
wait text 五分钟内有效
code inputCaptcha
tap btnLogin
wait scene MainNewScene
pass 3 s
tap Title5
pass 2 s
tap Page5/btnCourse
wait level1
pass 2 s
# The first tap on a cover beside the middle one brings it to the middle.
tap level1/Row/Content/item2
pass 4 s
shot ways_food.png
tap level2/Row/Content/item1
pass 3 s
# An item can be left and opened again.
tap btnBack
pass 3 s
tap level2/Row/Content/item1
pass 3 s
tap level3/Content/item3
pass 1 s
expect level3
tap level3/Content/item2
pass 7 s
# The back key and a touch show the button for the way back, and the lock.
expect gone btnBack
key Back
expect btnBack
tap Stage/Dark
pass 0.3 s
shot ways_film.png
tap btnLock
pass 0.5 s
shot ways_bar.png
tap Shown/btnPlay
pass 0.5 s
tap Shown/btnPlay
tap btnBack
pass 0.5 s
shot ways_leave.png
tap btnCancel2
wait next
tap replay
pass 4 s
expect Stage
wait next
tap next
choose wrong
tap btnBack
pass 0.5 s
tap btnConfirm
pass 2 s
expect level3
shot ways_back.png
tap level3/Content/item3
choose right
choose right
choose right
choose right
wait replay
pass 1 s
tap replay
choose right
pass 0.2 s
shot ways_again.png
choose right
choose right
choose right
wait next
tap next
launch
launch
launch
# A child who leaves while the last rocket flies has finished the item, too.
pass 2 s
tap btnBack
tap btnConfirm
pass 2 s
tap btnBack
pass 3 s
expect item1/img/complete
