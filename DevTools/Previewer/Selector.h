#pragma once

#include "DevTools/Previewer/Catalogue.h"
#include "Engine/Component.h"
#include "Engine/Event.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class ChoiceList;
class QARVOButton;

/// Lets somebody choose whom to preview. The choice counts once it is applied.
class AnimPreviewerSelector final : public Engine::Component {
public:
    /// Of all selectors.
    static Engine::Event<std::shared_ptr<AnimPreviewerSelection>>& OnSelectionChanged();

    // For buttons.
    void HandleApplySelection();
    void HandleShowMenu();
    void HandleHideProps(bool enable);  // shows the character with his props, or without

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<AnimPreviewerSelector>& type);
    void HandleCharacterSelectionChanged(int index);
    void HandleOutfitSelectionChanged(int index);
    void HandleAnimationChanged(int index);
    void HandleBoardSelectionChanged(int index);
    void HandleUpgradeSelectionChanged(int index);
    /// Takes over what was chosen; false when it is the same as before.
    bool Take(const ChoiceList& list, int index, int& selectedIndex, std::string& selected);
    void FillOutfits();
    void FillUpgrades();
    void UpdateButton(bool enable);

    // Set in content.
    Engine::Ref<ChoiceList> _charactersDropdown;
    Engine::Ref<ChoiceList> _outfitsDropdown;
    Engine::Ref<ChoiceList> _animationsDropdown;
    Engine::Ref<ChoiceList> _boardsDropdown;
    Engine::Ref<ChoiceList> _upgradesDropdown;
    Engine::Ref<QARVOButton> _applySelectionButton;
    Engine::Ref<Engine::SceneObject> _contentRoot;
    Engine::Ref<Engine::TextLabel> _showButtonText;

    std::string _characterSelected, _outfitSelected, _animationSelected, _boardSelected, _upgradeSelected;
    int _characterSelectedIndex = 0, _outfitSelectedIndex = 0, _animationIndexSelected = 0, _boardSelectedIndex = 0,
        _upgradeIndexSelected = 0;
    std::shared_ptr<AnimPreviewerSelection> _currentSelection;
};

}  // namespace QARVO::Dunrail
