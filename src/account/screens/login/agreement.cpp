/*
 * Takes the first answer that a component's CheckIsSecect gives; without one, the login may go on.
 */
#include "account/screens/login/agreement.h"

bool HasAgreed(const SceneObject* row) {
    for (auto* component : row ? row->Components() : std::vector<Component*>())
        if (Value agreed; component->Type().Call(component, "CheckIsSecect", {}, &agreed)) return ToBool(agreed);
    return true;
}
