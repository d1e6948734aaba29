/*
 * Goes through the static fields of a described type and logs an error for each empty one, passing
 * over field types without an emptiness check.
 */
#include "Foundation/Authoring/AssetValidation.h"

#include "Foundation/Logging/AppLegacyLoggers.h"

namespace QARVO::Components::Utilities {

void AssetVerificationHelper::VerifyAssetFields(const Engine::TypeInfo& type) {
    for (const Engine::FieldInfo& field : type.statics)
        if (field.type->isEmpty && field.type->isEmpty(field.fixed))
            Dunrail::AppLegacyLoggers::Instance().Utilities.ErrorFormat("Field {0} was found to be null", field.name);
}

}  // namespace QARVO::Components::Utilities
