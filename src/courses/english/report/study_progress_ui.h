#pragma once
#include "courses/english/report/study_dal.h"
#include "engine/ui/text.h"

// The first page of the report to parents: what the child knows, and how far it has come in its current unit.
class StudyProgressUI : public Component {
public:
    Ref<Text> NickName;
    Ref<Text> Word, Sentence;  // how many it knows
    bool hasTotals = false;    // the servers have sent them

    Task<> ShowTotals();
    void OnStart() override;

private:
    SC_PRIVATE;

    Ref<Text> UnitTitle;
    // Each has the texts "Total", "Good" and "Bad".
    Ref<SceneObject> Listen_Word, Listen_Sentence, Read_Word, Read_Sentence;
    Ref<SceneObject> Part0_Select, Part1_Select, Part2_Select;  // marks for a finished lesson, book and test
    Ref<SceneObject> FinishText;                                // shown when all three are done
};
