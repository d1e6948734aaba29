#include "DevTools/ViewPreview.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/SceneObject.h"
#include "Engine/Ui/TextLabel.h"

#include <stdexcept>

namespace QARVO::Dunrail::DevTools {

void ShowScreen(const std::string& name) {
    Engine::SceneObject* const screen = Engine::ContentStore::Current().FindTemplate(name);
    if (!screen)
        throw std::runtime_error("There is no screen \"" + name + "\".");
    Engine::TextLabel::ShowSamples();
    Engine::Copy(*screen);
}

}  // namespace QARVO::Dunrail::DevTools
