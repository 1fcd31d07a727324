#pragma once
#include "engine/io/json.h"
#include "engine/prelude.h"

// Reads members of a server's reply, whose types can't be relied on: 12 and "12" are the same number. The default
// stands in for missing and null members; a text that isn't a number counts as 0.
class JsonDataConverter {
public:
    static Json GetValue(const Json& object, const std::string& key);
    static std::string GetString(const Json& object, const std::string& key);
    static int GetInt(const Json& object, const std::string& key, int defaultValue = 0);
    static int64_t GetInt64(const Json& object, const std::string& key, int64_t defaultValue = 0);
    static float GetFloat(const Json& object, const std::string& key, float defaultValue = 0);
    static double GetDouble(const Json& object, const std::string& key, double defaultValue = 0);
    static bool GetBool(const Json& object, const std::string& key, bool defaultValue = false);
    static bool ToBool(const Json& value, bool defaultValue = false);  // for numbers, only 1 is true
    static bool ToBool2(const Json& value, bool defaultValue = false) { return ToBool(value, defaultValue); }

    // Converts to a record that the registry describes, or to a list of them.
    template <class T> static T To(const Json& value) { return Conversion<T>::Get(WithNumbers(value.Get(), ValueTypeOf<T>())); }

private:
    static Value WithNumbers(const Value& value, const ValueType& type);
};
