# An account that is on too many devices makes room for another one.
open LoginScene
wait begin
tap begin
tap btnProtocol
type inputMobile 13800000021
tap btnVerify
pass 1 s
code inputCaptcha
servers v1/user/login-by-mobile say too_many_device 1
tap btnLogin
wait text 登录设备数超过了最大值
pass 0.3 s
shot login_refused.png
tap btnCancel
servers well
tap begin
tap btnProtocol
type inputMobile 13800000022
tap btnVerify
pass 1 s
code inputCaptcha
tap btnLogin
wait scene MainNewScene
