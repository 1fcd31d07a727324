# From one scene to another through clouds, and what stands in front of every screen.
open Ways
tap btnTransitionLevel
pass 1.4 s
shot ways_clouds.png
wait gone TransitionLevel
tap btnLoading2
wait scene LoadingScene
wait scene Ways
tap btnAsk
expect text 真的要删除这一课吗？
tap btnConfirm
tap btnCancel
tap btnWait
tap PanelLoading/btnCancel
# In a level the back button pauses the game.
tap btnShowBacktrue
tap btnGameBack
shot ways_back.png
tap btnContinue
tap btnGameBack
tap btnReset
expect text 离开了。
