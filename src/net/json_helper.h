#pragma once
#include "engine/io/json.h"

// JSON texts, mostly files of the device's own, as described records.
struct JsonHelper {
    template <class T> static Result<T> getModel(const std::string& json) { return FromJson<T>(json); }
    template <class T> static Result<std::vector<T>> getArrayForWrapper(const std::string& json) {
        return FromJson<std::vector<T>>(json);
    }
    template <class T> static Result<std::vector<T>> getListForJson(const std::string& json) {
        return getArrayForWrapper<T>(json);
    }
};
using JsonHelperSpell = JsonHelper;
