#pragma once

#include "Engine/Event.h"
#include "Foundation/Random/QarvoRandom.h"
#include "GameData/Currency.h"
#include "GameData/ItemIdentifiers.h"
#include "Meta/Collection/AvailableBoard.h"
#include "Profile/Models/InGameNotificationsModel.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// The boards that the player can see: those he owns, and those that can be had now. And which one he rides.
class BoardsManager {
public:
    using Identifier = BoardUpgradeIdentifier;
    using Board = std::shared_ptr<AvailableBoard>;  // screens and the run keep them while the list changes

    Engine::Signal<const Board&> OnSelectedBoardChanged;  // none for a board that is not listed
    Engine::Signal<const Board&> OnBoardUpgradeStateChanged;
    Engine::Signal<const Identifier&, RewardOrigin> OnBoardAdded;
    Engine::Signal<const Identifier&, RewardOrigin> OnBoardUpgradeAdded;
    Engine::Signal<> OnAvailableBoardsRefreshed;

    void Initialize();
    const std::vector<Board>& GetAvailableBoards() const { return _availableBoards; }
    Board GetBoard(const std::string& boardId) const;

    // What he rides

    std::string SelectedBoard() const;
    std::shared_ptr<OwnedBoardEntry> SelectedBoardState() const;  // none when he doesn't own it
    Board GetSelectedBoard() const { return GetBoard(SelectedBoard()); }
    void SelectBoard(const std::string& boardId);
    Board GetRandomOwnedBoard();  // none when he has none, or game data doesn't know it any more

    void TurnOnUpgrade(const Identifier& identifier);  // and selects the board
    void TurnOffUpgrade(Identifier identifier);
    void TurnOnUpgrade(const std::string& boardId, const std::string& upgradeId) {
        TurnOnUpgrade(Identifier(boardId, upgradeId));
    }
    void TurnOffUpgrade(const std::string& boardId, const std::string& upgradeId) {
        TurnOffUpgrade(Identifier(boardId, upgradeId));
    }
    void SetUpgradeState(const Identifier& identifier, bool on);

    // What he has, and what can be had

    void AddBoardOrUpgrade(const Identifier& identifier, RewardOrigin origin);
    bool IsAvailable(const std::string& boardId) const { return GetBoard(boardId) != nullptr; }
    bool IsOwned(const Identifier& identifier) const;
    bool IsOwned(const std::string& board, const std::string& upgrade) const {
        return IsOwned(Identifier(board, upgrade));
    }
    bool IsBoardAvailableForPurchase(Data::BoardData& board) const;
    bool IsSeasonHuntRewardBoard(const std::string& id) const;
    bool IsSeasonHuntRewardBoard(const std::string& boardId, const std::string& upgradeId) const;
    void RemoveBoardUpgradeNotification(const Identifier& identifier, UINotificationType type);
    void RefreshAchievements();  // the award for owning boards

    // The list

    void InitializeAvailableBoards();
    void SetRefreshNeeded() { _refreshNeeded = true; }
    void TryRefreshBoards();  // when it is needed
    void ForceRefreshAvailableBoards() {
        SetRefreshNeeded();
        TryRefreshBoards();
    }
    void SetRandom(std::shared_ptr<QarvoRandom> random) { _random = std::move(random); }

private:
    void OnProfileLoaded();
    void ValidateAndFixBoardInventory();
    Board Enter(Data::BoardData& data);
    void RemoveNotificationsOf(const Identifier& identifier, const Data::ProductData& product);

    std::vector<Board> _availableBoards;
    std::shared_ptr<QarvoRandom> _random;
    bool _isListBuilt = false;
    bool _refreshNeeded = false;
};

}  // namespace QARVO::Dunrail::Meta
