# A parent registers with a wrong number first, and then with the right one.
open ParentPanels
tap btnRealName
wait realNamePrefabs(Clone)
shot real_name.png
type inputName 张小明
type inputIdCard 11010519491231002
tap btnConfirm
wait text 请正确输入18位身份证号！
shot real_name_wrong.png
tap PanelMessage/PanelMessageBg/btnCancel
# A double tap selects everything in the field.
tap inputIdCard
type inputIdCard 110105194912310021
tap btnConfirm
wait text 身份证号不对，请检查后再试
tap PanelMessage/PanelMessageBg/btnCancel
# Leaving a form that is half filled in takes one tap.
key Backspace
tap Sheet/btnClose
pass 0.3 s
expect gone realNamePrefabs(Clone)
expect gone PanelMessage
tap btnRealName
wait realNamePrefabs(Clone)
tap btnAgreement
wait text 家长您好
tap Protocol1(Clone)/Card/btnConfirm
type inputName 张小明
type inputIdCard 11010519491231002X
tap Sheet/btnConfirm
wait text 实名认证成功！
tap PanelMessage/PanelMessageBg/btnCancel
expect Answer reads registered
expect gone realNamePrefabs(Clone)
# The Pinyin course's servers may want a name too, before they let anybody in.
open MainNewScene
pass 4 s
tap Title2
pass 3 s
servers v1/user/login-by-guest say need_real_verify 1
tap Page2/btnCourse
wait LoginVerify(Clone)
pass 0.5 s
shot pinyin_name.png
tap LoginVerify(Clone)/Sheet/btnClose
expect gone LoginVerify(Clone)
pass 2 s
tap Page2/btnCourse
wait LoginVerify(Clone)
type LoginVerify(Clone)/Sheet/inputName 张小明
type LoginVerify(Clone)/Sheet/inputIdCard 110105194912310021
servers well
tap LoginVerify(Clone)/Sheet/btnConfirm
wait text 身份证号不对，请检查后再试
tap PanelMessage/PanelMessageBg/btnCancel
type LoginVerify(Clone)/Sheet/inputIdCard 11010519491231002X
tap LoginVerify(Clone)/Sheet/btnConfirm
wait btnGuide
open ParentPanels
# How the family's privacy is kept
tap btnPrivacy
pass 0.4 s
shot privacy.png
tap btnGuide
wait text 先问家长
shot privacy_page.png
tap ProtocolWebView(Clone)/Bar/btnClose
tap Card/btnClose
expect gone protocolCenter(Clone)
