#pragma once

#include "Engine/Math.h"
#include "Engine/Ref.h"

#include <string>
#include <variant>

namespace Engine {

/// A boxed value: what travels between content, wired operations and described fields.
class Value {
public:
    Value() = default;
    Value(bool value) : _held(value) {}
    Value(int value) : _held(std::int64_t{value}) {}
    Value(std::int64_t value) : _held(value) {}
    Value(float value) : _held(double{value}) {}
    Value(double value) : _held(value) {}
    Value(Vec3 value) : _held(value) {}
    Value(std::string value) : _held(std::move(value)) {}
    Value(const char* value) : _held(std::string(value)) {}
    Value(Ref<EngineObject> value) : _held(value) {}
    template <class T>
        requires std::derived_from<T, EngineObject>
    Value(const Ref<T>& value) : _held(Ref<EngineObject>(value)) {}

    bool IsNone() const { return _held.index() == 0; }
    template <class T>
    T As() const;  // converts by the general rules, else throws

private:
    std::variant<std::monostate, bool, std::int64_t, double, Vec3, std::string, Ref<EngineObject>> _held;
};

template <>
bool Value::As<bool>() const;
template <>
int Value::As<int>() const;
template <>
float Value::As<float>() const;
template <>
Vec3 Value::As<Vec3>() const;
template <>
std::string Value::As<std::string>() const;
template <>
Ref<EngineObject> Value::As<Ref<EngineObject>>() const;

}  // namespace Engine
