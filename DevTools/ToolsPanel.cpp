/*
 * Lays a copy of the "Tools" template under the UI, opens the previewer's scene, and saves the
 * frame tracker's report when the game quits. The report is fetched only at that point, so the
 * tracker has to live until then.
 */
#include "DevTools/ToolsPanel.h"

#include "DevTools/FpsGraphTracker.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Files.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail::DevTools {

/// Keeps what the tracker has seen.
class ToolsPanel final : public Engine::Component {
protected:
    void OnAppQuit() override {
        Engine::Files::WriteText(Engine::Folders::Persistent() + "/fps.csv", _tracker->GetCsvReport());
    }

private:
    friend void Describe(Engine::TypeBuilder<ToolsPanel>& type);
    Engine::Ref<FpsGraphTracker> _tracker;  // set in content
};
void Describe(Engine::TypeBuilder<ToolsPanel>& type) { type.Base<Engine::Component>().Field<&ToolsPanel::_tracker>(); }
static const Engine::Described<ToolsPanel> toolsPanel;

void ShowTools() {
    // Needs a UIManager and a template of this name, since both are used at once.
    Engine::SceneObject& panel =
        Engine::Copy(*Engine::ContentStore::Current().FindTemplate("Tools"), &UIManager::Instance()->GetTransform());
    panel.GetTransform().SetPosition({0.0f, -55000.0f, 0.0f});  // where no other camera looks
}

void ShowAnimations() { Engine::ContentStore::Current().LoadScene("Previewer"); }

}  // namespace QARVO::Dunrail::DevTools
