# The first screen answers a tap, and a new start begins anew.
wait scene Start
expect gone Greeting
tap btnHello
expect text 小朋友
shot greeting.png
restart
wait scene Start
expect gone Greeting
