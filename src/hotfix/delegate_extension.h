#pragma once
#include "engine/prelude.h"

// Calls methods and accesses fields of objects by name, for names that are only known at run time (such as the kind of a
// question) and for private members. It finds everything that is declared with `SC_CLASS`.
//
//   DelegateExtension::reference().InvokePrivateMethod(player, "DragPart");
//
// Each member is looked up once per scene. Members that don't exist throw every time.
class DelegateExtension {
public:
    static DelegateExtension& Instance();
    static DelegateExtension& reference() { return Instance(); }

    void InvokePrivateMethod(Object* target, const std::string& method, Arguments arguments = {});
    // Calls the method of the first living object of this class.
    void InvokePrivateMethod(const std::string& className, const std::string& method, Arguments arguments = {});
    template <class T> void InvokePrivateMethod(const std::string& method, Arguments arguments = {}) {
        InvokePrivateMethod(TypeOf<T>().name, method, arguments);
    }

    template <class T> T GetValue(Object* target, const std::string& field) {
        return Conversion<T>::Get(Find(target, field).get());
    }
    template <class T> void GetValue(Object* target, const std::string& field, T& value) { value = GetValue<T>(target, field); }
    template <class T> void SetValue(Object* target, const std::string& field, const T& value) {
        Find(target, field).set(Conversion<T>::Put(value));
    }

    // field_value<int>(player)["score"] = 3;
    template <class T> class TValues {
    public:
        class Place {
        public:
            Place(Object* sender, std::string field) : sender(sender), field(std::move(field)) {}
            operator T() const { return Instance().GetValue<T>(sender, field); }
            void operator=(const T& value) const { Instance().SetValue(sender, field, value); }

        private:
            Ref<Object> sender;
            std::string field;
        };
        explicit TValues(Object* sender) : sender(sender) {}
        Place operator[](const std::string& field) const { return {sender, field}; }

    private:
        Ref<Object> sender;
    };
    template <class T = Value> static TValues<T> field_value(Object* target) { return TValues<T>(target); }

private:
    struct ParamArgs {
        std::function<Value()> get;
        std::function<void(const Value&)> set;
    };
    const ParamArgs& Find(Object* target, const std::string& field);

    // Both are indexed by object and member.
    std::map<std::string, std::function<void(Arguments)>> methodTree;
    std::map<std::string, ParamArgs> valueTree;
};
