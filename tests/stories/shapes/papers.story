# A child that has done its first Pinyin level takes the paper test, makes some mistakes and looks at them. The next day
# everything goes wrong, and the better score stays.
pinyin 2
tap btnExam
wait examItem1
pass 1 s
shot papers_list.png
tap examItem2
wait text 才能解锁测试二
tap btnCancel
tap examItem1
wait scene SpellExamScene
pass 2 s
shot papers_1.png
solve right
pass 1.5 s
shot papers_2.png
solve wrong
pass 1.5 s
shot papers_3.png
solve right
pass 1.5 s
shot papers_4.png
solve right
pass 1.5 s
shot papers_5.png
solve wrong
pass 1.5 s
shot papers_6.png
solve right
pass 1.5 s
shot papers_7.png
solve right
pass 1 s
shot papers_hand_in.png
tap btnConfirm
wait scene GradeScene
pass 1 s
shot papers_result.png
tap btn-mistake
pass 1 s
shot papers_mistake.png
tap btn-next
pass 0.5 s
expect tex-currentIndex reads 2
tap btn-mistake
pass 1 s
expect Info/tex-testName reads 测试一
tap btnBack
tap btnConfirm
wait examItem1
expect examItem1 reads 2025-06-02
shot papers_score.png
restart tomorrow
pinyin 2
tap btnExam
tap examItem1
wait scene SpellExamScene
pass 1 s
solve wrong
pass 1.5 s
solve wrong
pass 1.5 s
solve wrong
pass 1.5 s
solve wrong
pass 1.5 s
solve wrong
pass 1.5 s
solve wrong
pass 1.5 s
solve wrong
tap btnConfirm
wait scene GradeScene
pass 0.5 s
expect tex-grade reads 0
tap btnBack
tap btnConfirm
wait examItem1
expect examItem1 reads 2025-06-02
