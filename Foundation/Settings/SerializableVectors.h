/*
 * Converts engine vectors and quaternions to plain lettered fields, and three-part vectors back
 * again.
 */
#pragma once

#include "Engine/Math.h"

namespace Engine {
// Declared here so that users of the vectors needn't include the engine's type descriptions.
template <class T>
class TypeBuilder;
}

namespace QARVO::Core::Settings {

/// Vectors in the form that settings files store.
struct SerializableVector3 {
    float a = 0.0f, b = 0.0f, c = 0.0f;

    SerializableVector3() = default;
    SerializableVector3(Engine::Vec3 vector) : a(vector.x), b(vector.y), c(vector.z) {}
    Engine::Vec3 AsVector3() const { return {a, b, c}; }
};
struct SerializableVector4 {
    float a = 0.0f, b = 0.0f, c = 0.0f, d = 0.0f;

    SerializableVector4() = default;
    // Takes a quaternion, with w last, in d.
    SerializableVector4(Engine::Quat vector) : a(vector.x), b(vector.y), c(vector.z), d(vector.w) {}
};
void Describe(Engine::TypeBuilder<SerializableVector3>& type);
void Describe(Engine::TypeBuilder<SerializableVector4>& type);

}  // namespace QARVO::Core::Settings
