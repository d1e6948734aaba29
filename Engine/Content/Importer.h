#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace Engine {

class DataObject;

/// Makes the asset that a file holds: "Coin.mesh" becomes the mesh "Coin". Throws when the file is broken.
///
/// What most runs never show may keep the path instead, and read the file when somebody looks at the asset.
using Import = DataObject& (*)(std::string name, const std::filesystem::path& file);
std::string ReadFile(const std::filesystem::path& file);  // throws when it can't be read

/// An import in two halves, for what must be there soon, but takes long: workers read it while the game goes on.
struct LateImport {
    using Fill = std::function<void(DataObject& made)>;
    DataObject& (*make)(std::string name);      // still empty, so that others can refer to it
    Fill (*read)(std::string_view bytes);       // on any thread; the main thread calls what it gives
    bool canWait = true;                        // else only what lies in OnDemand comes late
    void (*empty)(DataObject& made) = nullptr;  // of what lies there, once nobody needs it any more; none: it stays
};

/// Has the content loader hand all files of one ending to `import`. Stands beside the asset's class.
struct Importer {
    Importer(std::string_view ending, Import import);
    Importer(std::string_view ending, LateImport import);
};

// None when nobody knows such files.
Import FindImporter(std::string_view ending);
const LateImport* FindLateImporter(std::string_view ending);

}  // namespace Engine
