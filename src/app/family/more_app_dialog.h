#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// Offers the three courses that aren't open now. A voice says where the child is going, then the course opens.
class MoreAppDialog : public Component {
public:
    Ref<SceneObject> ObjAppChinese, ObjAppSpell, ObjAppEnglish, ObjAppMath, ObjAppSong, ObjAppKnowledge;
    Ref<AudioSource> audioDub;

    void OnClickBtn(const std::string& tag);  // "chinese", "spell", "english", "math"; others do nothing
    void ClooseClick();

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    void GoChinese();
    void GoSpell();
    void GoEnglish();
    void GoMath();

    bool isLeaving = false;  // a course has been chosen, but its voice is still playing
};
