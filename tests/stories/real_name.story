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
