#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/core/scene_object.h"
#include "engine/core/task.h"
#include "engine/physics/collider.h"

namespace engine {

// The program's free functions for modules, which call them without a class: Find("btnStart"), Destroy(star, 2).
struct Globals {
    static SceneObject* Find(const std::string& path);
    static SceneObject* FindByTag(const std::string& tag);
    static std::vector<SceneObject*> FindAllByTag(const std::string& tag);
    static Component* FindComponent(const TypeInfo&);
    static std::vector<Component*> FindComponents(const TypeInfo&);

    static SceneObject* NewObject(const std::string& name, SceneObject* parent);
    static SceneObject* Clone(SceneObject* original, SceneObject* parent);
    static SceneObject* Spawn(const std::string& path, SceneObject* parent);  // a template
    static void Destroy(Object* objectOrComponent, float seconds);
    static void DestroyNow(Object* objectOrComponent);
    static void KeepAcrossScenes(SceneObject&);
    static bool Exists(Object* object);  // false for a destroyed one

    static std::vector<Collider*> CollidersAt(Vec2 world);  // front-most first
    static std::vector<RayHit> CastRay(Vec2 start, Vec2 direction, float length);

    static void Send(SceneObject* receiver, const std::string& method, const Value& argument);
    static Object* Load(const std::string& path, const TypeInfo& kind);  // an asset
    static std::vector<Shared<Asset>> LoadAll(const std::string& folder, const TypeInfo& kind);
    static Task<Shared<AudioClip>> LoadVoice(const std::string& path);  // without holding up the picture
    static void LoadScene(const std::string& name);
    static bool SceneExists(const std::string& name);
    static std::string SceneName();  // of the active one

    static SceneObject* PlayOnce(Shared<AudioClip> clip, float volume, const std::string& name);
    static void StopTweens(SceneObject*);

    static void Log(const std::string& text);
    static void LogWarning(const std::string& text);
    static void LogError(const std::string& text);

    static double Now();   // game seconds since the start
    static float Delta();  // of this step
    static double Wall();  // seconds since 1970, UTC
    static int ZoneOffset(const Value& moment);  // seconds to add for local time at that moment, or now
    static float TimeScale();  // 0 while the game stands still, else 1
    static void SetTimeScale(float);
};

}  // namespace engine
