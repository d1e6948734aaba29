#include "DevTools/ViewPreview.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/SceneObject.h"
#include "Engine/Ui/TextLabel.h"
#include "Engine/World.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfigLibrary.h"

#include <algorithm>
#include <stdexcept>

namespace QARVO::Dunrail::DevTools {

/// What an opener would tell a view, so that there is something to look at.
class ViewSample final : public Engine::DataObject {
public:
    Engine::Ref<ViewConfig> _view;
    std::vector<std::shared_ptr<StateInfo>> _states;
};
static void Describe(Engine::TypeBuilder<ViewSample>& type) {
    type.Base<Engine::DataObject>().Field("_view", &ViewSample::_view).Field("_states", &ViewSample::_states);
}
static const Engine::Described<ViewSample> viewSampleDescription;

static std::shared_ptr<NavigationContext> WithSample(const Engine::Ref<ViewConfig>& view) {
    auto context = std::make_shared<NavigationContext>(view, true);
    for (const auto& data : Engine::World::Current().Data())
        if (const auto* sample = dynamic_cast<const ViewSample*>(data.get()); sample && sample->_view == view)
            for (const auto& state : sample->_states)
                context->Set(state);
    return context;
}

static bool IsMeant(const ViewConfig& view, const std::string& name) {
    return view.Name() == name || std::ranges::any_of(view.SliceConfigList(), [&](const SliceConfig& each) {
               return each.SliceName() == "slice_" + name;
           });
}

void ViewPreview::Update() {
    if (_hasOpened || !UIManager::IsInstantiated())
        return;
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    const auto library = Engine::World::Current().FindData<ViewConfigLibrary>();
    if (!library || !navigation.IsReadyForNavigation() || !navigation.HasCurrentView() ||
        navigation.CurrentView()->Occlusion() == ViewOcclusion::FullScreen)  // the loading screen
        return;
    _hasOpened = true;
    Engine::TextLabel::ShowSamples();
    for (const auto& view : library->All())
        if (view && IsMeant(*view, _name))
            return navigation.NavigateTo(WithSample(view));
    throw std::runtime_error("There is no view \"" + _name + "\", nor one with such a slice.");
}

}  // namespace QARVO::Dunrail::DevTools
