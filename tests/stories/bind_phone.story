# A guest's parent binds a phone number from the hub, after a look at the same panel in the knowledge course.
open LoginScene
wait begin
tap begin
tap btnProtocol
tap btnGuest
wait scene MainNewScene
pass 4 s
tap Title5
pass 2 s
tap Page5/btnCourse
wait level1
pass 2 s
tap head
pass 0.5 s
expect gone btnBack
key Back
pass 0.5 s
expect gone BindngPhone(Clone)
tap btnBack
wait btnUser
pass 4 s
tap btnUser
pass 0.5 s
type inputMobile 13800000031
tap btnVerify
pass 1 s
shot bind_phone.png
code inputCaptcha
tap btnBind
wait text 绑定成功
expect gone TextMessage(Clone)
shot bind_done.png
