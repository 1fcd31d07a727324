# The maths edition asks for a phone number first, and lets the account go on at the next start.
open MathLoginScene
wait mobileLogin(Clone)
pass 0.5 s
shot math_login_panel.png
# The lower left corner belongs to the button, too.
drag 290,200 291,200
expect text 请先阅读，再打上勾
tap CloseMobileContent
pass 0.6 s
shot math_login_title.png
tap btnStartLearning
type inputMobile 13800000012
tap btnProtocol
tap btnVerify
pass 1 s
code inputCaptcha
tap btnLogin
wait scene MathMainNewScene
restart
open MathLoginScene
wait loginTips
pass 0.6 s
shot math_login_again.png
tap btnStartLearning
wait scene MathMainNewScene
