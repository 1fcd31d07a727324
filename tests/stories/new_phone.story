# A child has begun as a guest on a new phone. The parent's number belongs to the old account, and leads to it.
open MathLoginScene
type inputMobile 13800000062
tap btnProtocol
tap btnVerify
pass 1 s
code inputCaptcha
key Enter
wait scene MathMainNewScene
open LoginScene
wait begin_star
tap begin_star
wait scene MainNewScene
pass 4 s
expect text 绑定手机号
tap btnUser
type inputMobile 13800000062
tap btnVerify
pass 1 s
code inputCaptcha
tap btnBind
wait text 138****0062
tap alreadyBoundLogin
tap mobileLogin(Clone)/Sheet/bottom/btnProtocol
tap mobileLogin(Clone)/Sheet/btnVerify
pass 1 s
shot new_phone_login.png
code mobileLogin(Clone)/Sheet/inputCaptcha
tap mobileLogin(Clone)/Sheet/btnLogin
wait scene MathMainNewScene
pass 2 s
expect btnUser/Crown
