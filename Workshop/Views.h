#pragma once

#include "Workshop/Json.h"
#include "Workshop/Recipe.h"

namespace Workshop {

/// Makes the views of all ".views" files, one a line:
///
///     //             slices, back to front   covers      below    shows    leaves   back key
///     100_Home       Home TopBar             None        hidden   Instant  Instant  QuitApplication
///     600_Settings   Settings                Popup       stays    Slide    Slide    -
///       with TabbedNavigationContext {"_tabIndex": 2}      a state with which it starts
///     420_Single     Promotion               Popup       stays    Pop      Instant  -
///       for popup SingleProduct      game data asks for it so; also "for reward" and "for product" with their types
///
/// "shows" and "leaves" name transitions. The back key does what `BackHandling` names, or with "-" goes back.
/// Besides the views it gives the library that finds them, and the template "BackKeys".
class Views {
public:
    void Read(const Recipe& recipe);
    void Write(const std::filesystem::path& folder) const;

private:
    void AddUse(const std::string& kind, const std::string& name, const std::string& view);

    using ListOfValues = std::shared_ptr<Engine::JsonList>;
    ListOfValues _all = List(), _names = List(), _backKeys = List();
    std::shared_ptr<Engine::JsonDict> _library = Object({{"type", "ViewConfigLibrary"}, {"name", "AllViews"}});
};

}  // namespace Workshop
