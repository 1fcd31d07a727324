#pragma once
#include "engine/core/workers.h"
#include "engine/io/json.h"
#include "engine/prelude.h"
#include "engine/ui/font.h"
#include "engine/ui/input_field.h"

// Small helpers and records that screens and packs find by name.

struct ObjectHelper {
    // From any thread: destroys it in the next step, if it is still there.
    static void DesotryObject(Ref<Object> object);
};

// Changes the font of all texts, those of loaded templates included.
class FontReplace : public Component {
public:
    Shared<Font> font, ori;

    void SetFont() { Apply(font); }
    void SetOriginal() { Apply(ori); }

private:
    void Apply(const Shared<Font>& font);
};

// Setters that tell whether anything has changed.
struct SetPropertyUtilityExt {
    static bool SetColor(Color& current, Color value) { return Set(current, value); }
    template <class T> static bool SetClass(Ref<T>& current, const Ref<T>& value) {
        return (current || value) && Set(current, value);
    }

private:
    template <class T>
    static bool Set(T& current, const T& value) {
        if (current == value) return false;
        current = value;
        return true;
    }
};

namespace ArrayPluginUtil {
struct ArrayPlugin {
    // Each element converted to `T`; one of another kind throws.
    template <class T, class From> static std::vector<T> ToList(const std::vector<From>& array) {
        std::vector<T> list;
        for (const auto& element : array) list.push_back(Conversion<T>::Get(Conversion<From>::Put(element)));
        return list;
    }
    template <class T> static void Reverse(std::vector<T>& array) { std::ranges::reverse(array); }
};
}  // namespace ArrayPluginUtil

struct DataHelper {
    // 1 to `Number` in random order, none at its own place (but for a single one).
    static std::vector<int> GetRandomArray(int Number);
};

// Asks for the keyboard again at every tap, even when it is selected already.
class CustomInputField : public InputField {
public:
    void OnPointerDown(const PointerEvent&) override;
};

// The words of a level: {"words": "上,下"}.
struct ConfigInfo {
    std::string words;
};
