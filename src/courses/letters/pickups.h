#pragma once
#include "engine/physics/collider.h"
#include "engine/prelude.h"

// One of the things along a stroke. The friend collects them in order while the child leads it.
class PickupThing : public Component {
public:
    Vec3 ShowActionTarget{1, 1, 1};        // scale when fully grown
    bool IsTriggerEnabledForShow = false;  // all things of the stroke have appeared

    void Show(PickupThing* lastThing);  // `lastThing` has to be collected first
    void Hide();
    bool IsTrigger() const { return m_IsTrigger; }  // it was collected

    void OnStart() override;
    void OnFrame() override;
    void OnContactEnter(const Contact&) override;
    void OnContactStay(const Contact& contact) override { OnContactEnter(contact); }  // the thing before it may only now be collected

private:
    SC_PRIVATE;
    Ref<PickupThing> m_LastThing;
    bool m_IsShowing = false, m_IsStartAction = false, m_IsTrigger = false;
    float m_ActionTime = 0;
};

// The things along one stroke.
class ListOfPickupThing : public Component {
public:
    Vec3 Scale{1, 1, 1};  // of each

    int Count() const { return int(Things().size()); }
    Task<> ShowThings();
    Task<> HideThings();

private:
    std::vector<Ref<PickupThing>> Things() const;
};

// The things of all strokes: a `ListOfPickupThing` for each.
class PickupThingsController : public Component {
public:
    Vec3 m_Scale{1, 1, 1};
    Vec3 shadowPosition;  // of the copy behind the letter's shadow, in the newer layout

    void ShowByIndex(int index);  // one after another; the game is told when all are there
    void Hide();                  // what is left of them
    int Count() const { return Current().Count(); }

    void OnStart() override;

private:
    SC_PRIVATE;
    ListOfPickupThing& Current() const { return *object->GetAllBelow<ListOfPickupThing>(false).at(size_t(m_CurrentIndex)); }
    int m_CurrentIndex = 0;
};
