# Small children are alone with the screens. Whatever they do, the program goes on.
open LoginScene
romp 1 60 s
open MainNewScene
romp 2 60 s
open MathLoginScene
romp 3 60 s
open PackGame
romp 4 40 s
open PlayerVideoScene
romp 5 20 s
# A panel that was open stays when the scene below it goes.
open ParentPanels
romp 6 20 s
open LevelDownloads
romp 8 30 s
# Each module of a level by itself, then a whole level.
level 1 recognize
romp 9 25 s
level 2 study
romp 10 25 s
level 3 practise
romp 11 25 s
level 4 write
romp 12 25 s
level 5
romp 13 60 s
paper 3
romp 14 30 s
