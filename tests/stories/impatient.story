# A parent gives up waiting for a slow server, and lets the child go on as a guest: the login doesn't come after all.
open LoginScene
wait begin
tap begin
type inputMobile 13800000015
tap btnProtocol
tap btnVerify
pass 1 s
code inputCaptcha
servers v1/user/login-by-mobile delay 3
key Enter
wait text 正在登录...
key Back
expect gone PanelLoading
pass 4 s
expect btnGuest
tap btnGuest
wait scene MainNewScene
pass 1 s
expect text 绑定手机号
