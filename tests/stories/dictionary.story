# A child learns its first character, finds it in the dictionary by its name and writes it once more. Then the parents tick
# the next one as known, and the map shows it so.
open LoginScene
wait begin
tap begin
wait btnGuest
tap btnProtocol
tap btnGuest
wait scene MainNewScene
pass 3 s
tap Page3/btnCourse
wait level1
tap level1
wait scene recognizescene
tap btnNext
wait scene studyscene_1
tap btnNext
wait scene practisescene_1
tap btnNext
wait scene writescene_1
tap btnNext
wait btnGoBack
tap btnGoBack
wait level1
pass 3 s
shot dictionary_hint.png
pass 8 s
tap btnToday
expect btnToday/Number reads 1
pass 1 s
shot dictionary_today.png
tap Panel/btnClose
tap btnWordCard
wait Grid
pass 1 s
shot dictionary.png
type inputField 人
tap btnSearch
expect Found reads 1
tap Content/0
pass 0.5 s
shot dictionary_card.png
tap btn_xie
wait scene writescene_1
pass 1 s
tap btnBack
wait scene ChineseDictionaryScene
type inputField ab
tap btnSearch
expect text 没有找到这个字
tap btnClose
tap btnSkip
wait btnPlacement
tap Content/1
expect gone btnPlacement
pass 0.5 s
shot dictionary_skip.png
tap btnBack
wait scene ChineseDictionaryScene
tap btn4
tap Content/0
expect text 这个字已经认识啦
tap btnBack
wait btnWordCard
pass 2 s
expect level2/Top/Skip
shot dictionary_map.png

# All of it is there without a network too.
restart
offline
tap btnConfirm
wait begin_star
tap begin_star
wait scene MainNewScene
pass 2 s
tap Page3/btnCourse
wait btnWordCard
pass 2 s
expect level2/Top/Skip
tap btnWordCard
wait scene ChineseDictionaryScene
type inputField 人
tap btnSearch
tap Content/0
pass 0.5 s
tap btn_xie
wait scene writescene_1

# A parent ticks a character that the child has learned: it still counts once.
tap btnBack
wait scene ChineseDictionaryScene
tap btnSkip
tap Content/0
tap btnBack
tap btnBack
wait btnWordCard
tap btnHead
expect Total/Number reads 2
