/*
 * Searches small constant tables in which a lesson's number is its position plus one, so 0 is free
 * to mean that there is no such lesson or level.
 */
#include "progress/lesson_service.h"

#include <algorithm>

LessonService& LessonService::getInstance() {
    static LessonService instance;
    return instance;
}

int LessonService::Count(Lessons lessons, int levelId) { return int(std::count(lessons.begin(), lessons.end(), levelId)); }
int LessonService::LevelOf(Lessons lessons, int index) {
    return index >= 1 && index <= int(lessons.size()) ? lessons[size_t(index - 1)] : 0;
}
int LessonService::FirstOf(Lessons lessons, int levelId) {
    auto found = std::find(lessons.begin(), lessons.end(), levelId);
    return found != lessons.end() ? int(found - lessons.begin()) + 1 : 0;
}
// In kWrite, lessons 5 and 6 both belong to level 7: FirstOf gives 5, so only 6 is a second one. A
// number outside the table gives level 0 and thus false.
bool LessonService::IsSecond(Lessons lessons, int index) {
    int levelId = LevelOf(lessons, index);
    return levelId && FirstOf(lessons, levelId) != index;
}
