# A child writes an a, with a finger that strays, and the scene goes on.
open samples/Letters
tap btnPinyin_a
trace 0.3
shot letters_written.png
