# A child taps the bookshelf and picks a book. Vom reads page after page; then an egg hatches, and a film plays.
wait Protocol1(Clone)
tap btnConfirm
wait begin
pass 0.5 s
tap begin
wait btnGuest
tap btnProtocol
tap btnGuest
wait scene MainNewScene
pass 3 s
tap Page3/btnCourse
wait level1
pass 1 s
tap btnDraw
wait scene BookList
pass 0.2 s
shot books_coming.png
wait bookItem5
pass 1 s
shot books.png
tap Item4
pass 1 s
expect text 一滴水去旅行
shot books_tab.png
tap bookItem4/Books/item2
wait scene BookPlayScene
pass 1 s
expect text 1/8
shot book_title.png
# The next pages turn by themselves or at a tap, and a tap turns them back.
pass 4 s
expect text 2/8
tap right
expect text 3/8
pass 0.7 s
tap left
expect text 2/8
tap btnAuto
pass 12 s
expect text 2/8
expect Finger
shot book_waits.png
tap btnBack
expect LeavePanel
shot book_leave.png
tap btnContinue
tap btnAuto
expect text 3/8
expect gone Finger
pass 15 s
wait Egg
pass 1.2 s
shot book_egg.png
tap Egg
pass 0.7 s
shot book_hatched.png
wait Video
pass 4 s
shot book_film.png
wait btnShelf
pass 1 s
shot book_over.png
tap btnShelf
# The shelf stands where the child left it, even the next day without a network.
wait bookItem5
pass 1 s
expect bookItem4/Books/item2
shot books_again.png
restart tomorrow
offline
wait begin_star
tap begin_star
wait scene MainNewScene
pass 3 s
tap Page3/btnCourse
wait level1
pass 1 s
tap btnDraw
wait bookItem5
pass 1 s
shot books_tomorrow.png
tap bookItem4/Books/item2
wait scene BookPlayScene
pass 1 s
expect text 1/8
tap right
pass 0.7 s
tap right
pass 0.7 s
tap right
pass 0.7 s
tap right
pass 0.7 s
tap right
pass 0.7 s
tap right
pass 0.7 s
tap right
pass 0.7 s
expect text 8/8
tap right
wait Egg
tap Egg
wait btnShelf
tap btnShelf
wait bookItem5
