#pragma once
#include "progress/stores/english_study_progress_service.h"

// The lessons of the English course, one for each letter.
struct EnglishLesson {
    const char *letters, *title, *picture;
};
constexpr EnglishLesson kEnglishLessons[] = {
    {"Aa", "拯救热气球", "EnglishPrefabs/Main/hot_air_balloon"},
    {"Bb", "失控的货车", "pictures/truck"},
    {"Cc", "寻找七色花", "pictures/flower"},
    {"Dd", "城市大停电", "pictures/flashlight"},
    {"Ee", "乌鸦的侵袭", "pictures/bird"},
    {"Ff", "鸭子失踪记", "pictures/duck"},
    {"Gg", "复活果树", "pictures/tree"},
    {"Hh", "逃跑的动物", "pictures/horse"},
    {"Ii", "被困摩天轮", "pictures/ferris_wheel"},
    {"Jj", "老鼠来捣乱", "pictures/mouse"},
    {"Kk", "危险的落石", "pictures/stone"},
    {"Ll", "生病的小象", "pictures/elephant"},
    {"Mm", "气球节意外", "pictures/balloon"},
    {"Nn", "庄园着火了", "pictures/fire"},
    {"Oo", "交通大瘫痪", "pictures/bus"},
    {"Pp", "积压的快递", "pictures/gift"},
    {"Qq", "乱跑的家具", "pictures/sofa"},
    {"Rr", "珍贵的记忆", "pictures/camera"},
    {"Ss", "丢失的情绪", "pictures/laugh"},
    {"Tt", "参观博物馆", "pictures/dinosaur"},
};
static_assert(std::size(kEnglishLessons) == EnglishProgressRow::levels);

// The parts of a lesson, in the order of their buttons: the fields that tell whether each is done.
constexpr int EnglishStudyProgressInfo::*kEnglishParts[] = {&EnglishStudyProgressInfo::Game, &EnglishStudyProgressInfo::Book,
                                                            &EnglishStudyProgressInfo::Assessment, &EnglishStudyProgressInfo::Spell};

// What the child should do next: a new lesson only when every part of the last one is done.
struct EnglishTurn {
    int lesson = 1, part = 0;
};
EnglishTurn NextEnglishTurn();
