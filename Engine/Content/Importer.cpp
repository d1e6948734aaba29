/*
 * Keeps one list of importers, found by the ending of a file. Constructing an Importer enters its
 * functions there, and the two lookups tell immediate imports from late ones.
 */
#include "Engine/Content/Importer.h"

#include <algorithm>
#include <deque>
#include <fstream>
#include <stdexcept>

namespace Engine {

namespace {

struct Known {
    std::string_view ending;
    Import import;
    LateImport late;
};
// Made at its first use, so global Importers in other files may register in whatever order they
// are constructed. A deque keeps its elements in place while it grows, so pointers from Find stay
// valid.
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
Importer::Importer(std::string_view ending, LateImport import) { Importers().push_back({ending, nullptr, import}); }

std::string ReadFile(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    // Opened at its end, the file tells its size by the position.
    std::string bytes(in ? static_cast<std::size_t>(in.tellg()) : 0, '\0');
    if (!in.seekg(0) || !in.read(bytes.data(), bytes.size()))
        throw std::runtime_error("the file cannot be read");
    return bytes;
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
