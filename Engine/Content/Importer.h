#pragma once

#include <string>
#include <string_view>

namespace Engine {

class DataObject;

/// Makes the asset that a file holds: "Coin.mesh" becomes the mesh "Coin". Throws when the bytes are broken.
using Import = DataObject& (*)(std::string name, std::string_view bytes);

/// Has the content loader hand all files of one ending to `import`. Stands beside the asset's class.
struct Importer {
    Importer(std::string_view ending, Import import);
};

Import FindImporter(std::string_view ending);  // none when nobody knows such files

}  // namespace Engine
