/*
 * Plays keyed animations on a figure whose parts are child objects. A hook calls Advance on the
 * enabled views, which moves the clock; Pose then works out the joints for that moment and gives
 * the slots their pictures, tints and places. Build must run before a pose can be made: it fills
 * `slots` and `shown` in the order of the skeleton's slots, and one index serves for all three
 * lists.
 */
#include "engine/skeleton/armature_view.h"

#include "engine/core/world.h"
#include "engine/scene/resources.h"
#include "engine/ui/canvas.h"

SC_RECORD(engine::SlotPicture, slot, sprite)
SC_RECORD(engine::AnimationName, name, shows)
SC_CLASS(engine::ArmatureView, engine::Component, data, atlas, armature, animation, playTimes, replaced, names, color, sortingLayer, sortingOrder, timeScale,
         onLoopComplete, onComplete, slots, Play, PlayFrom, ShowAt, (Stop), (Stop, const std::string&), IsPlaying, LastAnimation, HasAnimation,
         Animations, (Duration, const std::string&), TotalDuration, Progress, Slot, WorldBounds)
SC_DEFAULTS(engine::ArmatureView, Play, std::string(), -1)
SC_DEFAULTS(engine::ArmatureView, PlayFrom, -1)

namespace engine {
namespace {

constexpr float kAlmost = 1e-4f;  // seconds; steps don't add up to round times exactly

std::vector<Ref<ArmatureView>> active;

StepHook advance(Phase::Animate, [] {
    if (Time::Delta() == 0) return;
    // A listener called from Advance may enable or disable views and so change `active`; the loop
    // runs over a copy to keep its iterators valid.
    auto snapshot = active;
    for (auto& view : snapshot)
        if (view && view->IsActiveAndEnabled()) Guarded("armature", [&] { view->Advance(Time::Delta()); });
}, 10);

Vec2 Turned(Vec2 v, float degrees) {
    if (degrees == 0) return v;
    float s = std::sin(Radians(degrees)), c = std::cos(Radians(degrees));
    return {c * v.x - s * v.y, s * v.x + c * v.y};
}

}  // namespace

// ---------- Building

void ArmatureView::OnWake() {
    // A figure that already has a skeleton keeps it, and then `animation` isn't started here
    // either.
    if (skeleton || !data) return;
    BuildFromFields();
    if (!animation.empty()) Play(animation, playTimes);
}
void ArmatureView::BuildFromFields() {
    Build(data, atlas, armature);
    // Build makes new slots and doesn't look at `replaced`, so a direct call of it leaves these
    // pictures out.
    for (auto& picture : replaced) {
        if (auto* slot = Slot(picture.slot)) slot->Replace(picture.sprite);
        else LogWarning(object->Path() + ": no slot '" + picture.slot + "'");
    }
}
void ArmatureView::OnEnable() { active.push_back(this); }
void ArmatureView::OnDisable() { std::erase(active, Ref<ArmatureView>(this)); }

void ArmatureView::Build(Shared<SkeletonData> newData, Shared<Atlas> newAtlas, const std::string& name) {
    // Both checks come before the old slots are destroyed, so a failure in them leaves the figure
    // as it was.
    if (!newData) throw EmptyReference("an armature needs its data");
    auto* found = newData->Find(name);
    if (!found) throw std::logic_error(newData->name + " has no armature '" + name + "'");
    for (auto& slot : slots)
        if (slot) Destroy(slot->object);
    slots.clear();
    data = newData;
    armature = found->name;
    skeleton = found;
    atlas = newAtlas ? newAtlas : Load<Atlas>(data->path);
    if (!atlas) LogError(object->Path() + ": no pictures for the armature " + armature);
    builtFrom = data;
    pictures = atlas;
    current = nullptr;
    played.clear();
    isPlaying = false;
    shown.assign(skeleton->slots.size(), nullptr);
    for (auto& slot : skeleton->slots) {
        auto* view = object->NewChild(slot.name)->Add<SlotView>();
        view->object->SetLayer(object->GetLayer());
        view->armature = this;
        view->quad = view->mesh = Make<MeshData>();
        if (atlas) view->SetMaterial(view->atlasMaterial = atlas->GetMaterial());
        slots.push_back(view);
    }
    Pose();
}

void ArmatureView::OnCloned(const Component& original) {
    auto& from = static_cast<const ArmatureView&>(original);
    builtFrom = from.builtFrom;
    pictures = from.pictures;
    skeleton = from.skeleton;
    current = from.current;
    played = from.played;
    shown = from.shown;
    isPlaying = from.isPlaying;
    time = from.time;
    rounds = from.rounds;
    wantedRounds = from.wantedRounds;
    for (auto& slot : slots)
        if (slot) slot->armature = this;
}

// ---------- Playing

void ArmatureView::PlayFrom(const std::string& name, float progress, int times) {
    // Building here means that a later OnWake finds a skeleton and doesn't start `animation` over
    // the one asked for now.
    if (!skeleton && data && object->IsAwake()) BuildFromFields();
    auto* next = !skeleton                           ? nullptr
                 : !name.empty()                     ? Named(name)
                 : current                           ? current
                 : skeleton->animations.empty()      ? nullptr
                                                     : &skeleton->animations.front();
    if (!next) return LogWarning(object->Path() + ": no animation '" + name + "'");
    current = next;
    // After Play("1"), where "1" stands for "greet", a Play() without a name repeats greet and
    // leaves "1" as the name.
    if (!name.empty() || played.empty()) played = name.empty() ? next->name : name;
    time = next->length * Clamp01(progress);
    rounds = 0;
    wantedRounds = times < 0 ? next->playTimes : times;
    isPlaying = true;
    ++starts;
    Pose();
}
void ArmatureView::ShowAt(const std::string& name, float progress) {
    PlayFrom(name, progress);
    isPlaying = false;
}
void ArmatureView::Stop() { isPlaying = false; }
void ArmatureView::Stop(const std::string& name) {
    if (LastAnimation() == name) Stop();
}

void ArmatureView::Advance(float seconds) {
    if (!isPlaying || timeScale == 0) return;
    // A pause may begin only within the first step of a round, if the animation repeats for ever
    // and nobody listens for its rounds. With a step of 0.02 s, a time of 0.01 allows it and 0.05
    // doesn't.
    bool mayPause = wantedRounds == 0 && onLoopComplete.IsEmpty() && time < seconds * timeScale;
    if (pause.Lasts(seconds, mayPause, rounds * current->length, current->length)) return;
    time += seconds * timeScale;
    if (time >= current->length - kAlmost) return EndRound();
    Pose();
}

void ArmatureView::EndRound() {
    ++rounds;
    bool isLast = wantedRounds > 0 && rounds >= wantedRounds;
    // The last round ends exactly on its final pose. Otherwise the overshoot is carried over: with
    // length 1, 1.03 becomes 0.03. A length of 0 is kept from fmod, which would give NaN.
    if (isLast) time = current->length;
    else time = current->length > 0 ? std::max(0.f, std::fmod(time, current->length)) : 0;
    // A round may end up to kAlmost early, and fmod changes nothing then: 0.99995 of 1 would end
    // another round at the next step.
    if (current->length - time < kAlmost && !isLast) time = 0;
    isPlaying = !isLast;
    Pose();
    if (current->length == 0 && !isLast) return;  // a picture that stands still has no rounds
    // A listener may start another animation, which overwrites `played` and raises `starts`. Hence
    // the copy, and onComplete is skipped if something new has begun.
    std::string name = played;
    uint32_t now = starts;
    onLoopComplete(name);
    if (isLast && !IsGone() && starts == now) onComplete(name);
}

// ---------- Looks

float ArmatureView::Unit() const { return builtFrom.Peek()->scale * (Canvas::Of(*object) ? kPixelsPerUnit : 1); }

// Works out the pose from `time` and not from the pose before, so jumps need no playing in
// between. What no timeline mentions goes back to its state at rest.
void ArmatureView::Pose() {
    std::vector<Joint> joints(skeleton->bones.size());
    std::vector<int> displays;
    for (auto& slot : skeleton->slots) displays.push_back(slot.shown);
    for (auto& slot : slots)
        if (slot) slot->tint = kWhite;
    static const std::vector<SkeletonData::Timeline> kNone;
    for (auto& line : current ? current->timelines : kNone) {
        auto value = line.At(time);
        auto target = size_t(line.target);
        // `target` is a bone's index for Move, Turn and Scale, so these must stand before Color in
        // the enum, and Alpha must not: a bone's index could lie beyond `slots`.
        SlotView* slot = line.channel < SkeletonData::Channel::Color ? nullptr : slots[target].Get();
        switch (line.channel) {
            case SkeletonData::Channel::Move: joints[target].place = {value[0], value[1]}; break;
            case SkeletonData::Channel::Turn: joints[target].turn = value[0]; break;
            case SkeletonData::Channel::Scale: joints[target].scale = {value[0], value[1]}; break;
            case SkeletonData::Channel::Show: displays[target] = int(value[0]); break;
            case SkeletonData::Channel::Alpha: if (slot) slot->tint.a = value[0]; break;
            case SkeletonData::Channel::Color: if (slot) slot->tint = {value[0], value[1], value[2], slot->tint.a}; break;
        }
    }
    for (size_t i = 0; i < joints.size(); ++i) {  // parents come first
        auto& bone = skeleton->bones[i];
        auto& joint = joints[i];
        if (bone.parent < 0) {
            joint.place += bone.joint;
            continue;
        }
        // `above` is final by now. The offset at rest is scaled, then turned with the parent: (1,
        // 0) below a parent with scale 2 and a turn of 90 ends at (0, 2) from it.
        auto& above = joints[size_t(bone.parent)];
        Vec2 offset = bone.joint - skeleton->bones[size_t(bone.parent)].joint + joint.place;
        joint = {above.place + Turned(offset * above.scale, above.turn), above.turn + joint.turn, above.scale * joint.scale};
    }
    for (size_t i = 0; i < slots.size(); ++i) {
        if (!slots[i]) continue;
        // The picture goes first, because PlaceSlot reads the centre of the piece that ShowDisplay
        // puts into `shown`.
        ShowDisplay(i, displays[i]);
        PlaceSlot(i, joints);
    }
}

void ArmatureView::ShowDisplay(size_t index, int display) {
    static const Atlas::Piece kEmptyHand{};  // for a slot that waits for pictures from outside
    auto& names = skeleton->slots[index].displays;
    bool exists = display >= 0 && size_t(display) < names.size();
    // A slot without names of its own gets the empty piece for a display of 0 or more. A number
    // outside the list, such as -1, or a name that the atlas lacks gives null.
    auto* piece = names.empty() && display >= 0 ? &kEmptyHand
                  : exists && pictures.Peek()   ? pictures.Peek()->Find(names[size_t(display)])
                                                : nullptr;
    if (piece == shown[index]) return;
    shown[index] = piece;
    slots[index]->Show(piece, Unit());
}

void ArmatureView::PlaceSlot(size_t index, const std::vector<Joint>& joints) {
    auto bone = size_t(skeleton->slots[index].bone);
    auto& joint = joints[bone];
    Vec2 middle;  // of the picture, from its joint
    // Turns the centre into an offset from the joint at rest, with y upwards: origin (100, 200),
    // centre (120, 150) and joint (0, 30) give (20, 20).
    if (auto* piece = shown[index]; piece && piece->center)
        middle = Vec2(piece->center->x - skeleton->origin.x, skeleton->origin.y - piece->center->y) - skeleton->bones[bone].joint;
    auto& slot = *slots[index]->object;
    if (slot.HasRect()) slot.SetAnchors(object->GetRect().pivot, object->GetRect().pivot);
    slot.SetLocalPosition((joint.place + slots[index]->aside + Turned(middle * joint.scale, joint.turn)) * Unit());
    slot.SetLocalAngles({0, 0, joint.turn});
    slot.SetLocalScale({joint.scale.x, joint.scale.y, 1});
}

// ---------- Reading

const SkeletonData::Armature* ArmatureView::Skeleton() const { return skeleton || !data ? skeleton : data->Find(armature); }
// The first matching alias decides; if what it shows doesn't exist, the data's own names aren't
// tried.
const SkeletonData::Animation* ArmatureView::Named(const std::string& name) const {
    if (!Skeleton()) return nullptr;
    for (auto& other : names)
        if (other.name == name) return Skeleton()->Find(other.shows);
    return Skeleton()->Find(name);
}
bool ArmatureView::HasAnimation(const std::string& name) const { return Named(name); }
std::vector<std::string> ArmatureView::Animations() const {
    std::vector<std::string> names;
    if (Skeleton())
        for (auto& a : Skeleton()->animations) names.push_back(a.name);
    return names;
}
float ArmatureView::Duration(const std::string& name) const {
    auto* found = Named(name);
    return found ? found->length : 0;
}
float ArmatureView::TotalDuration() const { return Duration() * float(std::max(1, wantedRounds)); }
float ArmatureView::Progress() const { return Duration() > 0 ? time / Duration() : 0; }

SlotView* ArmatureView::Slot(const std::string& name) const {
    for (size_t i = 0; i < slots.size(); ++i)
        if (skeleton->slots[i].name == name) return slots[i];
    return nullptr;
}
Rect ArmatureView::WorldBounds() const {
    // This empty area is the answer when no slot is shown. The first shown slot replaces it, so
    // the object's position doesn't widen the bounds.
    Rect all = Rect::Around(object->Position(), {});
    bool isFirst = true;
    for (auto& slot : slots) {
        if (!slot || !slot->isShown) continue;
        Rect own = slot->WorldBounds();
        all = isFirst ? own : all.Including(own.Min()).Including(own.Max());
        isFirst = false;
    }
    return all;
}

}  // namespace engine
