#include "engine/scene/template.h"

// Opens the panels that the scene's buttons name.
class PanelOpener : public Component {
public:
    void Open(const std::string& path) { Spawn(path, object); }
};
SC_CLASS(PanelOpener, Component, Open)
