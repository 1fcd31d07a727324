# A maths test with every kind of question, some answered wrongly, to its score and the review. Then the list shows the score.
tests 7
wait Item0
pass 1 s
shot math_tests.png
tap Item2
wait text 需要学习完第八关，才能解锁这个测试关卡
tap btnCancel
tap Item0
wait btnSubmit
pass 4 s
shot math_test_choice.png
solve right
pass 1 s
solve wrong
pass 5 s
shot math_test_updown.png
solve right
pass 5 s
shot math_test_multi.png
solve right
pass 6 s
shot math_test_line.png
drag object_1 object-2
pass 0.3 s
drag object_2 object-2
pass 0.3 s
shot math_test_lines.png
solve wrong
pass 7 s
shot math_test_drag.png
drag object_1 left
pass 0.5 s
shot math_test_drag2.png
solve right
wait Over
pass 1 s
expect Score reads 66
shot math_test_over.png
tap btnWrong
pass 0.5 s
shot math_test_wrong.png
tap btnNext
pass 0.5 s
expect text 错误2/2
shot math_test_wrong2.png
tap btnBack
tap btnLeave
wait Item0
pass 1 s
expect Item0/Badge reads 66
shot math_tests_score.png
restart tomorrow
offline
tests 7
wait Item0
tap Item0
wait btnSubmit
# A child who leaves right after the last answer keeps the score.
pass 6 s
solve right
pass 6 s
solve right
pass 6 s
solve right
pass 6 s
solve right
pass 6 s
solve right
pass 6 s
solve right
tap btnGameBack
pass 0.2 s
tap btnConfirm
wait Item0
pass 1 s
expect Item0/Badge reads 100
