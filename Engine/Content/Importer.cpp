#include "Engine/Content/Importer.h"

#include <vector>

namespace Engine {

namespace {
std::vector<std::pair<std::string_view, Import>>& Importers() {
    static std::vector<std::pair<std::string_view, Import>> importers;
    return importers;
}
}  // namespace

Importer::Importer(std::string_view ending, Import import) { Importers().emplace_back(ending, import); }

Import FindImporter(std::string_view ending) {
    for (const auto& [known, import] : Importers())
        if (known == ending)
            return import;
    return nullptr;
}

}  // namespace Engine
