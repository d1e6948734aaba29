#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

class ViewConfig;

/// A pop-up that shows a newcomer something of the game, once in his life: after which runs, and to whom.
class FTUEPopupItem : public Engine::DataObject {
public:
    virtual bool ShouldShow() const;
    void ShowPopup();

private:
    friend void Describe(Engine::TypeBuilder<FTUEPopupItem>& type);
    const char* WhyNot() const;  // none: it is due
    bool IsAtItsRun() const;

    // Set in content.
    Engine::Ref<ViewConfig> _targetView;
    std::string _id;  // under which the profile remembers it
    std::vector<int> _runTargets;
    bool _activeOnExactRuns = false;  // else from that run on
    bool _requiresSocialProvider = false;
    bool _requiresFacebook = false;
    bool _showWhenConnectedToFacebook = true;
    bool _checkRewardsEnabled = false;  // only where friends may bring rewards
    bool _requiresInternetConnection = false;
    bool _debug = false;  // says in the log why it doesn't show
};
void Describe(Engine::TypeBuilder<FTUEPopupItem>& type);

/// The one about the free box of tokens. The shop gives that box, too, and there is only one.
class FTUETokenBoxItem final : public FTUEPopupItem {
public:
    bool ShouldShow() const override;
};

/// The one about the runner for connecting, who may be there already.
class FTUEConnectItem final : public FTUEPopupItem {
public:
    bool ShouldShow() const override;
};

/// A button of the home screen that is there while its pop-up is due.
class FTUEPopupNotification final : public Engine::Component {
public:
    bool ShouldShow() const { return _ftuePopupItem->ShouldShow(); }
    void ShowView();  // for the button

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<FTUEPopupNotification>& type);
    Engine::Ref<FTUEPopupItem> _ftuePopupItem;  // set in content
};

/// Shows the first that is due. The others aren't even asked.
bool ShowFirstDue(const std::vector<Engine::Ref<FTUEPopupItem>>& popups);

}  // namespace QARVO::Dunrail
