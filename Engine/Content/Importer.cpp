#include "Engine/Content/Importer.h"

#include <algorithm>
#include <deque>

namespace Engine {

namespace {

struct Known {
    std::string_view ending;
    Import import;
    LateImport late;
};
std::deque<Known>& Importers() {
    static std::deque<Known> importers;
    return importers;
}
const Known* Find(std::string_view ending) {
    const auto found = std::ranges::find(Importers(), ending, &Known::ending);
    return found == Importers().end() ? nullptr : &*found;
}

}  // namespace

Importer::Importer(std::string_view ending, Import import) { Importers().push_back({ending, import, {}}); }
Importer::Importer(std::string_view ending, LateImport import) {
    Importers().push_back({ending, nullptr, import});
}

Import FindImporter(std::string_view ending) {
    const Known* const known = Find(ending);
    return known ? known->import : nullptr;
}
const LateImport* FindLateImporter(std::string_view ending) {
    const Known* const known = Find(ending);
    return known && known->late.make ? &known->late : nullptr;
}

}  // namespace Engine
