/*
 * Makes TextAsset known to the type system and imports .txt files by storing what ReadFile
 * returns, unparsed, in a new TextAsset of the current World.
 */
#include "Engine/Content/TextAsset.h"

#include "Engine/Content/Importer.h"
#include "Engine/World.h"

namespace Engine {

void Describe(TypeBuilder<TextAsset>& type) { type.Base<DataObject>(); }
static const Described<TextAsset> textAsset;

static const Importer textImporter(".txt", [](std::string name, const std::filesystem::path& file) -> DataObject& {
    auto& text = World::Current().CreateData<TextAsset>(std::move(name));
    text.SetBytes(ReadFile(file));
    return text;
});

}  // namespace Engine
