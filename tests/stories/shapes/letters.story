# Whatever a child does with letters: write, look up, spell, read aloud.
open samples/Letters
tap btnPinyin_a
trace 0.3
shot letters_written.png

open DictionaryScene
tap btn_ang
pass 4 s
shot letters_dictionary.png

open SpellScene
spell wrong
spell
pass 6 s
shot letters_spelling.png

say bō
open ReadScene
pass 3 s
hold btn_record 1.5 s
pass 1 s
tap btn_listen
pass 2 s
tap btn_confirm
tap read_right_bg
pass 1.5 s
tap btn_next
expect nums reads 2/3
shot letters_reading.png
