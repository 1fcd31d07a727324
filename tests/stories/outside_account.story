# Families log in with an account of another app, or with one of their tablet's maker.
open LoginScene
wait begin
tap begin
tap btnProtocol
tap LoginQQ
wait text 手机上没有这个应用
pass 0.5 s
tap btnCancel
phone login.qq openid=1001,nickname=小朋友
tap LoginQQ
wait scene MainNewScene
phone channel Tavelis
phone login.tavelis openid=1002,token=t
open MathLoginScene
wait btnOther
tap btnProtocol
tap btnOther
wait scene MathMainNewScene
