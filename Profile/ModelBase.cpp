/*
 * Moves a model's stored fields by means of its type description and describes the one stored
 * field that all models share.
 */
#include "Profile/ModelBase.h"

namespace QARVO::Dunrail::Meta {

// The field list comes from this object's own class and is applied to both, so `other` must be of
// that class. Dirty and OnChanged aren't described and stay as they are; nobody is notified.
void ModelBase::TakeFrom(ModelBase& other) {
    for (const Engine::FieldInfo* field : Type().AllFields())
        field->type->move(field->In(this), field->In(&other));
}

void Describe(Engine::TypeBuilder<ModelBase>& type) { type.Field("lastSaved", &ModelBase::LastSaved); }
static const Engine::Described<ModelBase> modelBase;

}  // namespace QARVO::Dunrail::Meta
