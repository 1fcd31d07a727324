# What was deleted in any course comes back at the next visit.
open MainNewScene
pass 1 s
tap btnFish
wait scene FishBowlScene
open SettingScene
wait Menu/userInfoCtrl
pass 1 s
drag kUserDefault_PassTeaching btnBack
pass 1 s
tap cache
pass 0.5 s
tap btnList
pass 0.5 s
tap Tabs/fish
pass 0.5 s
tap btnDelete
tap btnConfirm
wait text 删除成功
tap PanelMessageBg/btnCancel
expect gone btnDelete
open MainNewScene
pass 1 s
tap btnFish
wait scene FishBowlScene
pass 1 s
pinyin 4 scene_2
pinyin 4
pass 1 s
wait btnSetting
pass 3 s
key Back
pass 1 s
tap btnSetting
gate pass
wait Menu/user
pass 1 s
tap PanelCommon/btnCancel
tap Menu/system
pass 0.5 s
drag UserDefault_SettingLevelLimit_Spell Frame/btnBack
pass 1 s
tap cache
pass 0.5 s
shot storage_pinyin.png
tap btnClearAll
tap PanelMessageBg/btnConfirm
wait text 删除成功
tap PanelCommon/btnCancel
pass 5 s
expect gone btnDelete
pinyin 4 scene_2
pass 1 s
english 2
wait scene scene_1
book 3 EnglishPictureBookScene
wait scene EnglishPictureBookScene
open EnglishSettingScene
wait Menu/userInfoCtrl
pass 1 s
drag EN_UserDefault_PassTeaching btnBack
pass 1 s
tap cache
pass 0.5 s
expect text 第二关   Bb 失控的货车
tap btnClearAll
tap btnConfirm
wait text 删除成功
tap PanelMessageBg/btnCancel
tap Tabs/paint
pass 0.5 s
shot storage_books.png
tap btnDelete
tap btnConfirm
wait text 删除成功
pass 5 s
expect gone btnDelete
english 2
wait scene scene_1
book 3 EnglishPictureBookScene
wait scene EnglishPictureBookScene
math 2
wait text 大和小
pass 2 s
open MathSettingScene
wait Menu/userInfoCtrl
pass 1 s
drag Math_UserDefault_PassTeaching btnBack
pass 1 s
tap cache
pass 0.5 s
shot storage_maths.png
tap btnClearAll
tap btnConfirm
wait text 删除成功
pass 5 s
expect gone btnDelete
math 2
wait text 大和小
pass 2 s
