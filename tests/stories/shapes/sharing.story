# A poster of an English lesson, and one of a Pinyin cup. Then something for the family to do, and an invitation for friends.
english 2
wait scene scene_1
open EnglishLevelOverScene
tap btnShare
wait wxpy
pass 0.5 s
shot share_lesson.png
tap wxpy
wait text 图片放进了“Pictures”文件夹
tap choose
pinyin 3 scene_1
open CupScene
pass 4 s
tap btnShare
wait scene ShareScene
pass 1 s
shot share_cup.png
tap btnWxtimeline
wait text 分享成功
tap btnCancel
wait scene SpellMainScene
open EnglishMainSceneNew
tap btn_invite_courtesy
wait scene ActivityListScene
pass 1 s
shot activities.png
tap 0/Picture/Button
wait text 谁先看到，谁就指给大家看
tap btnClose
wait scene ActivityListScene
pass 1 s
drag 980,300 20,300
pass 1 s
drag 980,300 20,300
pass 1 s
tap 4/Picture/Button
wait text 发给微信好友
pass 0.5 s
shot invitation.png
offline
tap 发给微信好友
wait text 连接服务器失败
online
tap 发给微信好友
wait text 图片放进了“Pictures”文件夹
tap btnClose
wait scene ActivityListScene
pass 1 s
tap btnBack
wait scene EnglishMainSceneNew
