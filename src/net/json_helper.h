#pragma once
#include "engine/io/json.h"

// Converts JSON texts, mostly from files on the device, to declared records.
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
