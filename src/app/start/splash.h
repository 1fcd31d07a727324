#pragma once
#include "engine/prelude.h"

// The first screen after a start. A family that has agreed to the privacy terms doesn't see it, but goes straight to
// the login. All others are asked, and asked again if they decline; a second refusal ends the program.
class Splash : public Component {
public:
    Task<> FadeProtocolDialog(std::string dialogName, float time);
    void ProtocolClose();
    void ProtocolCloseAgain();
    void ProtocolConfirm();

    void OnWake() override;

protected:
    // What differs between the editions.
    struct Edition {
        const char* loginScene;
        const char* dialogs;  // folder of the templates
        bool asksHost;        // the phone may already know of a consent
    };
    explicit Splash(const Edition& edition) : edition(edition) {}

private:
    SC_PRIVATE;
    const Edition edition;
};

class MathSplashScene : public Splash {  // leads to the literacy login, despite its name
public:
    MathSplashScene() : Splash({"LoginScene", "Prefabs/Login/", false}) {}
};
class SplashScene : public Splash {
public:
    SplashScene() : Splash({"MathLoginScene", "MathPrefabs/MathLogin/", true}) {}
};

// The scene in which this edition starts.
std::string FirstScene();
