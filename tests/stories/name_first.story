# The server wants a parent's name before it lets a new phone number in.
servers v1/user/login-by-mobile say need_real_verify 1
open LoginScene
wait begin
pass 0.5 s
tap begin
type inputMobile 13800000041
tap btnProtocol
tap btnVerify
pass 1 s
code inputCaptcha
tap btnLogin
wait ReadNameLogin(Clone)
pass 0.5 s
shot name_first.png
# Closing the form ends the login; the title is there for another try.
tap ReadNameLogin(Clone)/Sheet/btnClose
wait gone ReadNameLogin(Clone)
tap begin
type inputMobile 13800000041
tap btnProtocol
code inputCaptcha
tap btnLogin
wait ReadNameLogin(Clone)
servers well
type inputName 张小明
type inputIdCard 110105194912310021
tap ReadNameLogin(Clone)/Sheet/btnConfirm
wait text 身份证号不对，请检查后再试
tap PanelMessage/PanelMessageBg/btnCancel
type inputIdCard 11010519491231002X
tap ReadNameLogin(Clone)/Sheet/btnConfirm
wait scene MainNewScene
# The maths edition has a form of its own, in front of everything else.
servers v1/user/login-by-mobile say need_real_verify 1
open MathLoginScene
type inputMobile 13800000042
tap btnProtocol
tap btnVerify
pass 1 s
code inputCaptcha
tap btnLogin
wait realNamePrefabs(Clone)
servers well
tap btnAgreement
tap Protocol1(Clone)/Card/btnConfirm
type inputName 张小明
key Enter
type inputIdCard 11010519491231002X
shot name_first_math.png
key Enter
wait text 实名认证成功！
key Enter
wait scene MathMainNewScene
