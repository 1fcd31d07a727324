# The games of English and Pinyin, by a child that tries other things first: these lessons have all of them.
open Ways
english 1
play wrong
english 2
play wrong
english 3
play wrong
english 4
play wrong
english 5
play wrong
english 6
play wrong
english 7
play wrong
pinyin 2 scene_1
play wrong
wait scene SpellMainScene
open Ways
pinyin 2 scene_2
play wrong
wait scene SpellMainScene
open Ways
pinyin 2 scene_3
play wrong
wait scene SpellMainScene
open Ways
pinyin 3 scene_1
play wrong
wait scene SpellMainScene
open Ways
pinyin 3 scene_2
play wrong
wait scene SpellMainScene
open Ways
pinyin 3 scene_3
play wrong
wait scene SpellMainScene
open Ways
pinyin 4 scene_1
play wrong
wait scene SpellMainScene
open Ways
pinyin 4 scene_2
play wrong
wait scene SpellMainScene
open Ways
pinyin 4 scene_3
play wrong
wait scene SpellMainScene
open Ways
pinyin 5 scene_1
play wrong
wait scene SpellMainScene
open Ways
pinyin 5 scene_2
play wrong
wait scene SpellMainScene
open Ways
pinyin 5 scene_3
play wrong
wait scene SpellMainScene
open Ways
