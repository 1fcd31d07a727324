# The picture book of a lesson: its pages are turned by their corners to the coins, then the child reads it aloud, keeps it, and hears
# itself. The next day all of that is there without a network.
open MainNewScene
pass 1 s
english 1
wait scene scene_1
pass 2 s
play
wait scene EnglishLevelOverScene
pass 3 s
tap btnReturn
wait lesson1/Card/Part1
pass 3 s
tap lesson1/Card/Part1
wait scene EnglishPictureBookScene
wait text I am an ant.
pass 1 s
tap btnChinese
expect text 我是一只蚂蚁。
shot book_open.png
pass 5 s
drag RightHotSpot LeftHotSpot
pass 1 s
expect btnPre
pass 5 s
drag RightHotSpot LeftHotSpot
wait TheEnd
wait CanvasGold(Clone)
pass 2 s
shot book_coins.png
wait gone CanvasGold(Clone)
shot book_end.png
# The program looks for a microphone when the scene opens.
say I am an ant.
tap btnReadAloud
wait scene EnglishToReadScene
pass 8 s
shot book_aloud.png
wait btnNext
tap btnNext
pass 4 s
wait btnNext
tap btnNext
pass 4 s
wait btnNext
tap btnNext
pass 4 s
wait btnNext
tap btnNext
pass 4 s
wait btnNext
tap btnNext
wait shareCanvas(Clone)
wait gone CanvasGold(Clone)
shot book_read.png
servers readings/ error
tap btnShare
wait text 上传失败，请联系家长
tap btnConfirm
# A child who gives up waiting isn't called back, and can begin again.
servers readings/ delay 2
tap btnShare
wait text 正在上传音频
key Back
pass 15 s
expect gone Share(Clone)
servers well
tap btnShare
wait text 分享给朋友
pass 1 s
tap choose
tap btnHearMe
wait scene EnglishMyWordScene
pass 2 s
shot book_heard.png
tap btnGameBack
wait lesson1/Card/Part1
pass 2 s
shot book_done.png
tap dg_picture_book
wait Item0
pass 1 s
tap btnBack
wait lesson1
restart tomorrow
offline
open MainNewScene
pass 2 s
tap btnLeft
pass 3 s
tap btnLeft
pass 3 s
tap Page1/btnCourse
wait lesson1
pass 2 s
tap dg_picture_book
wait Item0
pass 4 s
shot book_list.png
tap Item0
pass 8 s
shot book_choice.png
tap btnReadAloud
tap btnClose
pass 3 s
tap Item0
pass 1 s
tap btnHear
wait scene EnglishPictureBookScene
pass 2 s
tap btnAlone
wait TheEnd
pass 3 s
tap btnGameBack
wait scene EnglishBookListScene
pass 1 s
tap btnWorks
wait Item0
shot book_works.png
tap Item0
wait scene EnglishMyWordScene
pass 2 s
tap btnPause
tap btnNext
