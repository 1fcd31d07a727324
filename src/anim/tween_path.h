#pragma once
#include "engine/prelude.h"

struct NodeVector3 {
    float x = 0, y = 0, z = 0;
};
// A stroke as letter files store it.
struct WordStrokes {
    std::string pathName;
    NodeVector3 objectPosition;       // of the path's object, in the world
    std::vector<NodeVector3> nodes;  // in the world
};

// A named path, for things to move along:
//
//   Tween::MoveAlong(bee, TweenPath::GetPath("to flower"), 2);
//
// It can only be found while it is enabled. Names ignore case, and the first path of a name counts.
class TweenPath : public Component {
public:
    std::string pathName;
    Color pathColor{0, 1, 1, 1};
    std::vector<Vec3> nodes{{}, {}};  // points of the world
    int nodeCount = 2;
    bool initialized = false;
    std::string initialName;
    bool pathVisible = true;
    std::vector<Vec3> m_localPoint;  // relative to the object, made by `RefreshLocalPoint`
    bool m_IsMotionNodes = true;     // the points stay in the world when the object moves
    Vec3 m_offset;

    static std::map<std::string, Ref<TweenPath>> paths;  // by name in lower case

    // Returns a copy of the points. An unknown name is logged, and has no points.
    static std::vector<Vec3> GetPath(const std::string& requestedName);
    static std::vector<Vec3> GetPathReversed(const std::string& requestedName);

    std::vector<Vec3> TurnWorldToLocal() const;
    void RefreshLocalPoint() { m_localPoint = TurnWorldToLocal(); }
    void RefreshPoint();  // brings the points to where the object is now

    WordStrokes SaveNodes() const;
    // Keeps points beyond those of the record. The path is found by its new name once it is enabled again.
    void InitPath(const WordStrokes&);

    void OnEnable() override;
    void OnDisable() override;
};
