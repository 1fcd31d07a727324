/*
 * Keeps enabled paths in a static map, so that callers can fetch points by name without knowing
 * the component. Enabling adds a path and disabling removes it, while lookups hand out copies that
 * callers may change. SaveNodes and InitPath carry the points to and from stored strokes.
 */
#include "anim/tween_path.h"

SC_RECORD(NodeVector3, x, y, z)
SC_RECORD(WordStrokes, pathName, objectPosition, nodes)
SC_CLASS(TweenPath, Component, pathName, pathColor, nodes, nodeCount, initialized, initialName, pathVisible, m_localPoint,
    m_IsMotionNodes, m_offset, paths, GetPath, GetPathReversed, InitPath, RefreshLocalPoint, RefreshPoint, SaveNodes)

std::map<std::string, Ref<TweenPath>> TweenPath::paths;

namespace {

Vec3 Scaled(Vec3 point, Vec3 scale) { return {point.x * scale.x, point.y * scale.y, point.z * scale.z}; }
NodeVector3 ToNode(Vec3 p) { return {p.x, p.y, p.z}; }
Vec3 FromNode(const NodeVector3& n) { return {n.x, n.y, n.z}; }

}  // namespace

// An existing entry stays, so a second path of the same name remains hidden, even after the first
// is disabled, until it is enabled again.
void TweenPath::OnEnable() { paths.emplace(ToLower(pathName), this); }
void TweenPath::OnDisable() {
    // Compares the component and not the name, because `pathName` can have changed since, and the
    // name may belong to another path.
    std::erase_if(paths, [this](auto& path) { return !path.second || path.second == this; });  // references to destroyed paths are empty
}

std::vector<Vec3> TweenPath::GetPath(const std::string& requestedName) {
    std::string name = ToLower(requestedName);
    auto found = paths.find(name);
    if (found != paths.end() && found->second) return found->second->nodes;
    Log("No path with that name (" + name + ") exists! Are you sure you wrote it correctly?");
    return {};
}

std::vector<Vec3> TweenPath::GetPathReversed(const std::string& requestedName) {
    auto points = GetPath(requestedName);
    std::reverse(points.begin(), points.end());
    return points;
}

std::vector<Vec3> TweenPath::TurnWorldToLocal() const {
    std::vector<Vec3> local;
    for (Vec3 node : nodes) local.push_back(Scaled(node, object->LocalScale()) - object->Position());
    return local;
}

void TweenPath::RefreshPoint() {
    // Points that stay in the world need no update; this is the default.
    if (m_IsMotionNodes) return;
    for (size_t i = 0; i < m_localPoint.size(); ++i)
        nodes.at(i) = object->Position() + m_offset + Scaled(m_localPoint[i], object->LocalScale());
}

WordStrokes TweenPath::SaveNodes() const {
    WordStrokes strokes{pathName, ToNode(object->Position()), {}};
    for (Vec3 node : nodes) strokes.nodes.push_back(ToNode(node));
    return strokes;
}

void TweenPath::InitPath(const WordStrokes& wordStrokes) {
    // "Bee" and "bee" share one key, so a change of case alone keeps the entry.
    if (ToLower(wordStrokes.pathName) != ToLower(pathName)) OnDisable();  // the new name is registered when the path is next enabled
    pathName = wordStrokes.pathName;
    object->SetPosition(FromNode(wordStrokes.objectPosition));
    // With the usual two points, a stroke of five overwrites two and appends three, and
    // `nodeCount` becomes 5. A stroke of one leaves the second point as it was.
    for (size_t i = 0; i < wordStrokes.nodes.size(); ++i) {
        Vec3 node = FromNode(wordStrokes.nodes[i]);
        if (i < nodes.size()) {
            nodes[i] = node;
        } else {
            nodes.push_back(node);
            ++nodeCount;
        }
    }
    // Comes last, since it uses both the new position and the new points.
    RefreshLocalPoint();
}
