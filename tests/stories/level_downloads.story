# A level is downloaded through a bad network, and opens at once the next time.
open LevelDownloads
wait btnMap
servers * delay 2
tap btnMap
pass 0.5 s
shot download_map.png
tap btnClose
expect gone btnClose
# The connection ends while the child waits.
tap btnList
pass 0.5 s
shot download_panel.png
servers * delay 9
offline
wait text 网络不好，请联系家长。
shot download_alert.png
online
tap btnConfirm
# It comes back, but not for long.
servers * cut 200
tap btnList
wait text 下载失败，网络异常，请重试!
shot download_failed.png
tap btnCancel
servers well
tap btnList
wait text 第7关打开了。
tap btnCancel
servers * refuse
tap btnMap
expect text 第7关打开了。
