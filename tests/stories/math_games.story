# Each kind of maths game, by a child that tries other things first.
open Ways
math 1 scene_1
wait scene scene_1
play wrong
open Ways
math 4 scene_3
wait scene scene_3
play wrong
open Ways
math 2 scene_3
wait scene scene_3
play wrong
open Ways
math 2 scene_4
wait scene scene_4
play wrong
open Ways
math 7 scene_1
wait scene scene_1
play wrong
open Ways
math 10 scene_1
wait scene scene_1
play wrong
open Ways
math 14 scene_1
wait scene scene_1
play wrong
open Ways
math 17 scene_1
wait scene scene_1
play wrong
open Ways
math 28 scene_3
wait scene scene_3
play wrong
