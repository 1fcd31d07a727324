# A parent logs in with a phone number and the code that is sent to it.
open LoginScene
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000011
tap btnVerify
expect text 请先阅读，再打上勾
tap btnProtocol
tap btnVerify
pass 1 s
shot login_code.png
code inputCaptcha
tap btnLogin
wait scene MainNewScene
# The next start needs one tap.
restart
open LoginScene
wait begin_star
tap begin_star
wait scene MainNewScene
restart
offline
open LoginScene
wait begin_star
tap begin_star
wait scene MainNewScene
