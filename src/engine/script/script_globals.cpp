/*
 * Gives modules their global functions by passing calls on to the engine, with small adjustments
 * where a module's view differs from the engine's. The members keep no state of their own. Where a
 * member shares its name with an engine function, the call is written with `engine::`, because the
 * bare name would find the member itself and recurse.
 */
#include "engine/script/script_globals.h"

#include "engine/audio/audio_source.h"
#include "engine/audio/speech.h"
#include "engine/base/log.h"
#include "engine/core/messages.h"
#include "engine/core/world.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"

// These names must match the static members of Globals. The defaults below fill the last
// parameters of a function: PlayOnce(clip) gets volume 1 and the name "PlayOnce", and CastRay
// without a length gets 1e6.
SC_STATIC(engine::Globals, Find, FindByTag, FindAllByTag, FindComponent, FindComponents, NewObject, Clone, Spawn, Destroy, DestroyNow,
          KeepAcrossScenes, Exists, CollidersAt, CastRay, Send, Load, LoadAll, LoadVoice, LoadScene, SceneExists, SceneName, PlayOnce, StopTweens,
          Log, LogWarning, LogError, Now, Delta, Wall, ZoneOffset, TimeScale, SetTimeScale)
SC_DEFAULTS(engine::Globals, NewObject, static_cast<engine::SceneObject*>(nullptr))
SC_DEFAULTS(engine::Globals, Clone, static_cast<engine::SceneObject*>(nullptr))
SC_DEFAULTS(engine::Globals, Spawn, static_cast<engine::SceneObject*>(nullptr))
SC_DEFAULTS(engine::Globals, Destroy, 0)
SC_DEFAULTS(engine::Globals, CastRay, 1e6f)
SC_RECORD(engine::RayHit, collider, point, distance)
SC_DEFAULTS(engine::Globals, Send, engine::Value())
SC_DEFAULTS(engine::Globals, PlayOnce, 1.f, "PlayOnce")
SC_DEFAULTS(engine::Globals, ZoneOffset, engine::Value())

namespace engine {

SceneObject* Globals::Find(const std::string& path) { return engine::Find(path); }
SceneObject* Globals::FindByTag(const std::string& tag) { return engine::FindByTag(tag); }
std::vector<SceneObject*> Globals::FindAllByTag(const std::string& tag) { return engine::FindAllByTag(tag); }
// Collects all matches and keeps the first, so it costs as much as FindComponents; null when there
// is none.
Component* Globals::FindComponent(const TypeInfo& type) {
    auto all = engine::FindComponents(type);
    return all.empty() ? nullptr : all.front();
}
std::vector<Component*> Globals::FindComponents(const TypeInfo& type) { return engine::FindComponents(type); }

SceneObject* Globals::NewObject(const std::string& name, SceneObject* parent) { return engine::NewObject(name, parent); }
SceneObject* Globals::Clone(SceneObject* original, SceneObject* parent) { return engine::Clone(original, parent); }
SceneObject* Globals::Spawn(const std::string& path, SceneObject* parent) { return engine::Spawn(path, parent); }
// Zero, the default, and negative delays take the overload without a delay: Destroy(star) goes
// there, Destroy(star, 2) passes the 2 on.
void Globals::Destroy(Object* target, float seconds) {
    if (seconds > 0) engine::Destroy(target, seconds);
    else engine::Destroy(target);
}
void Globals::DestroyNow(Object* target) { engine::DestroyNow(target); }
void Globals::KeepAcrossScenes(SceneObject& object) { engine::KeepAcrossScenes(&object); }
// Compares the pointer only and doesn't touch the object, so a destroyed one must already have
// turned into null when it arrives here.
bool Globals::Exists(Object* object) { return object != nullptr; }

std::vector<Collider*> Globals::CollidersAt(Vec2 world) { return engine::CollidersAt(world); }
std::vector<RayHit> Globals::CastRay(Vec2 start, Vec2 direction, float length) { return engine::CastRay(start, direction, length); }

void Globals::Send(SceneObject* receiver, const std::string& method, const Value& argument) { engine::Send(receiver, method, argument); }
Object* Globals::Load(const std::string& path, const TypeInfo& kind) { return LoadAsset(path, kind); }
std::vector<Shared<Asset>> Globals::LoadAll(const std::string& folder, const TypeInfo& kind) { return LoadFolder(folder, kind); }
Task<Shared<AudioClip>> Globals::LoadVoice(const std::string& path) { return engine::LoadVoice(path); }
// The source is fixed to bundles; a module can't choose another.
void Globals::LoadScene(const std::string& name) { engine::LoadScene(name, ScenesOf::Bundles); }
bool Globals::SceneExists(const std::string& name) { return engine::SceneExists(name); }
std::string Globals::SceneName() { return ActiveSceneName(); }

SceneObject* Globals::PlayOnce(Shared<AudioClip> clip, float volume, const std::string& name) {
    return engine::PlayOnce(std::move(clip), volume, name);
}
void Globals::StopTweens(SceneObject* object) { Tween::StopAll(object); }

void Globals::Log(const std::string& text) { engine::Log(text); }
void Globals::LogWarning(const std::string& text) { engine::LogWarning(text); }
void Globals::LogError(const std::string& text) { engine::LogError(text); }

double Globals::Now() { return Time::Now(); }
float Globals::Delta() { return Time::Delta(); }
double Globals::Wall() { return Time::Wall(); }
// An empty value means now. Zero can't stand for that, since it is a valid moment, the start of
// 1970.
int Globals::ZoneOffset(const Value& moment) { return Time::ZoneOffset(moment.IsEmpty() ? Time::Wall() : ToDouble(moment)); }
float Globals::TimeScale() { return Time::Scale(); }
// Modules can only stop the game or let it run: 0.5 and 3 both become 1, while 0 and -2 become 0.
void Globals::SetTimeScale(float scale) { Time::SetScale(scale > 0 ? 1 : 0); }

}  // namespace engine
