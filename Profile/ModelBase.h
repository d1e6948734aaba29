#pragma once

#include "Engine/Event.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail::Meta {

/// One part of the player's profile, kept in a file of its own.
///
/// A model is what is stored: fields that anybody may read, and operations that change them and tell. Whoever
/// changes a field by hand ends with NotifyChanges. What a model's Describe names is stored under that name;
/// a name that changes loses what players have.
class ModelBase {
public:
    Engine::Signal<ModelBase&> OnChanged;

    Engine::DateTime LastSaved;  // in universal time
    bool Dirty = false;          // something isn't on its way to the disk yet

    ModelBase() = default;
    ModelBase(const ModelBase&) = delete;  // it has listeners
    ModelBase& operator=(const ModelBase&) = delete;
    virtual ~ModelBase() = default;

    virtual std::string_view Identifier() const = 0;  // its key in the cloud copy
    const Engine::TypeInfo& Type() const { return Engine::Types::Of(typeid(*this)); }

    void NotifyChanges() {
        Dirty = true;
        OnChanged.Raise(*this);
    }
    void MarkAsDirty() { Dirty = true; }  // saved at the next save point, without telling anybody

    void TakeFrom(ModelBase& other);  // all that is stored of another one of the same class

protected:
    template <class T>
    void Set(T& field, std::type_identity_t<T> value) {
        field = std::move(value);
        NotifyChanges();
    }
};
void Describe(Engine::TypeBuilder<ModelBase>& type);

}  // namespace QARVO::Dunrail::Meta
