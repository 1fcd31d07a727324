# The very first start: a parent lets the child play on as a guest.
open LoginScene
wait begin
pass 0.5 s
shot login_title.png
tap begin
wait btnGuest
pass 0.5 s
tap btnProtocol
shot login_panel.png
tap btnGuest
wait scene MainNewScene
