#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "Engine/Math.h"

#include <optional>
#include <string>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Common {

/// A value that designers wire into whatever reads or writes it. It keeps its value for the whole process.
class EventVariable : public Engine::DataObject {
protected:
    void OnCreated() override;
};

/// Tells its listeners when its value really changes.
template <class T>
class EventVariableOf : public EventVariable {
public:
    Engine::Event<T> OnChanged;  // others may raise it without storing a value

    const T& Value() const { return _value; }
    operator const T&() const { return _value; }
    void SetValue(T value) {
        const bool isSame = value == _value;
        _value = value;
        if (!isSame)
            OnChanged.Raise(std::move(value));
    }

protected:
    template <class U>
    friend void Describe(Engine::TypeBuilder<EventVariableOf<U>>& type);

    T _value{};
};

class BoolVariable final : public EventVariableOf<bool> {
public:
    void Raise(bool value) {  // tells everybody, changed or not
        _value = value;
        OnChanged.Raise(value);
    }
};

class IntVariable final : public EventVariableOf<int> {
public:
    void SetValue(int value) {
        Delta = static_cast<int>(static_cast<unsigned>(value) - static_cast<unsigned>(_value));
        EventVariableOf<int>::SetValue(value);
    }
    int Delta = 0;  // of the last write
};

class FloatVariable final : public EventVariableOf<float> {};
class StringVariable final : public EventVariableOf<std::optional<std::string>> {};  // no text is not the empty text
/// Nothing uses it yet.
class Vector3Variable final : public EventVariableOf<Engine::Vec3> {};

/// A field that reads and writes a shared variable when one is set, and a value of its own otherwise.
template <class Variable, class T>
class VariableReference {
public:
    T Constant{};
    Engine::Ref<Variable> SharedVariable;

    T Value() const { return SharedVariable ? SharedVariable->Value() : Constant; }
    operator T() const { return Value(); }
    void SetValue(T value) {
        if (SharedVariable)
            SharedVariable->SetValue(value);
        else
            Constant = value;
    }
};
struct BoolReference final : VariableReference<BoolVariable, bool> {};
struct IntReference final : VariableReference<IntVariable, int> {};
struct FloatReference final : VariableReference<FloatVariable, float> {};
struct Vector3Reference final : VariableReference<Vector3Variable, Engine::Vec3> {};

}  // namespace QARVO::Common
