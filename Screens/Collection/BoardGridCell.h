/*
 * Declares a grid card that holds a board, the loader of its model and its own copy of that model.
 * The panel gives it data, asks for its visuals and marks it as selected; the card reports taps
 * and its cleanup back to the panel.
 */
#pragma once

#include "Engine/Event.h"
#include "Presentation/Board/HoverboardLoader.h"
#include "Screens/Collection/SkinnableItemGridCell.h"

namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

class BoardsPanel;
namespace Meta {
class AvailableBoard;
}

/// A card with a board, built up as the player has it.
class BoardGridCell final : public SkinnableItemGridCell {
public:
    using BoardPointer = std::shared_ptr<Meta::AvailableBoard>;

    void SetData(const BoardPointer& board, const Engine::Ref<BoardsPanel>& panel, bool isSelectedBoard);
    void UpdateVisuals();
    void CleanupElement() override;

    void OnGridCellSelected();              // for its button
    void SetSelectionState(bool selected);  // a selected one moves
    // Highlighting has no look of its own, so ending it also takes away the look of a selected
    // card.
    void SetHighlighted(bool isHighlighted) override { SetSelectionState(isHighlighted); }

    const BoardPointer& Board() const { return _board; }
    std::shared_ptr<Meta::ISkinnableItem> Item() const override;

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnRemoved() override;
    std::string NewsPath() const override;
    bool IsSeasonPrize() const override;
    // The render root needn't stand below the cell, which is why OnRemoved destroys it separately.
    Engine::Transform& ModelRoot() const override { return *_boardRenderRoot; }

private:
    friend void Describe(Engine::TypeBuilder<BoardGridCell>& type);
    void HandleSelectedBoardChanged(const BoardPointer& selected);
    void HandleBoardLoaded();

    // Set in content.
    Engine::Ref<Engine::Animator> _boardAnimator;  // may be none
    Engine::Ref<Engine::SceneObject> _selectedBoardIndicator;
    Engine::Ref<Engine::Transform> _boardRenderRoot;
    Engine::Ref<Engine::Transform> _boardModelRoot;

    BoardPointer _board;
    // The cell's own copy, made from the loader's board and destroyed by the cell.
    Engine::Ref<Engine::SceneObject> _displayedBoard;
    Engine::Ref<BoardsPanel> _boardGrid;
    // None until the first UpdateVisuals.
    std::unique_ptr<HoverboardLoader> _loader;
    std::array<Engine::Subscription, 2> _subscriptions;
};

}  // namespace QARVO::Dunrail
