# A visit to the fish tank, which comes from a server the first time.
open MainNewScene
pass 1 s
tap btnFish
wait scene FishBowlScene
pass 0.5 s
# Food sinks where a finger taps, and the fish come.
drag 560,610 560,611
pass 0.4 s
shot fish_food.png
pass 3 s
expect gone Food(Clone)
tap btnGameBack
tap btnConfirm
# A voice says good-bye the first time only.
expect scene FishBowlScene
wait scene MainNewScene
pass 1 s
tap btnFish
wait scene FishBowlScene
tap btnGameBack
tap btnConfirm
pass 1.5 s
expect scene MainNewScene
