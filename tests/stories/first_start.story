# The very first start: a parent agrees, and the child goes on. The next start doesn't ask again.
wait scene MathSplashScene
pass 0.6 s
shot splash.png
wait Protocol1(Clone)
pass 0.4 s
shot splash_question.png
tap btnCancel
wait Protocol1Confirm(Clone)
pass 0.4 s
shot splash_second_question.png
tap btnConfirm
wait scene LoginScene
restart
wait scene LoginScene
# On the title they can take it back, and give it again.
tap btnPrivacy
tap btnPrivacy
pass 0.8 s
shot title_question.png
key Back
wait gone LoginPrivacyDialog(Clone)
tap btnPrivacy
pass 0.8 s
tap LoginPrivacyDialog(Clone)/Protocol1/btnConfirm
wait gone LoginPrivacyDialog(Clone)
restart
wait scene LoginScene
