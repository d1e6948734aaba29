/*
 * Describes the two font fields of FontAssetConfiguration to the engine; of these, Font alone is
 * marked as one that may be none.
 */
#include "GameData/Assets/FontAssetConfiguration.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Ui/Font.h"

namespace QARVO::Dunrail {

void Describe(Engine::TypeBuilder<FontAssetConfiguration>& type) {
    type.Base<Engine::DataObject>()
        .Field<&FontAssetConfiguration::TextFontAssets>()
        .Field<&FontAssetConfiguration::Font>(Engine::MayBeNone());
}
static const Engine::Described<FontAssetConfiguration> fontAssetConfiguration;

}  // namespace QARVO::Dunrail
