# From the island to the end of an item, with a mistake, and to the next one. Then what parents see.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000061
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
wait scene BookList-ver2
pass 2.5 s
shot knowledge_albums.png
tap level1/Row/Content/item1
pass 3.5 s
shot knowledge_items.png
tap level2/Row/Content/item1
pass 3.5 s
shot knowledge_item.png
# The rockets wait for the film and the questions.
tap level3/Content/item4
pass 0.5 s
expect level3
tap level3/Content/item2
pass 8 s
shot knowledge_film.png
wait next
pass 1 s
shot knowledge_panel.png
tap next
choose wrong
pass 0.3 s
shot knowledge_question.png
choose right
choose right
choose right
choose right
wait next
pass 1 s
tap next
launch
launch
pass 1 s
shot knowledge_rocket.png
launch
wait gameset_home
pass 2.5 s
shot knowledge_end.png
tap gameset_home
pass 3 s
shot knowledge_next.png
tap btnReport
wait album1
expect album1/Items/Content/item1
pass 1 s
shot knowledge_report.png
tap btnBack
pass 0.5 s
tap btnBack
wait level1
pass 2 s
tap btnBack
wait scene MainNewScene
# The next day the album opens at the first item that isn't done.
restart tomorrow
wait begin_star
tap begin_star
wait scene MainNewScene
pass 3 s
tap Title5
pass 2 s
tap Page5/btnCourse
wait level1
pass 2 s
tap level1/Row/Content/item1
pass 3 s
shot knowledge_tomorrow.png
tap level2/Row/Content/item2
wait level3
# Without a network a parent is called, and the way back works.
restart
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 3 s
tap Title5
pass 2 s
tap Page5/btnCourse
wait text 检测到网络不稳定
shot knowledge_offline.png
tap btnConfirm
wait text 检测到网络不稳定
tap btnConfirm
pass 2 s
tap btnBack
wait scene MainNewScene
