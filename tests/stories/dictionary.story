# A child finds a character by its name, and plays one of its games again.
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
tap btnWordCard
wait Grid
pass 1 s
shot dictionary.png
tap Tab2
type inputField 学
tap btnSearch
expect Found reads 181
shot dictionary_found.png
type inputField ab
tap btnSearch
expect text 没有找到这个字
tap btnClose
tap btn0
tap btnBack
wait level1
