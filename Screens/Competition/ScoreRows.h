#pragma once

#include "Backend/Friends/MetaPlayer.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

#include <functional>
#include <memory>
#include <vector>

namespace Engine {
class Image;
class RectTransform;
class SceneObject;
class Sprite;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
struct TournamentMetaPlayer;
}
class AddedMultiplierWidget;
class NumberLocalized;
class ProfileImageLoaderWidget;
class ProgressBar;
class QARVOButton;

/// Somebody in a list of rivals: who he is, and how many points he has. The player's own row stands out.
class ScoreWidget : public UIRecycleScrollingElement {
public:
    using Player = std::shared_ptr<Meta::MetaPlayer>;

    const Player& MetaPlayer() const { return _metaPlayer; }  // may be none
    virtual void BuildWidget(const Player& metaPlayer, int position);
    virtual void SetBackgroundColor(Engine::Color color);
    virtual void SetTextColor(Engine::Color color);

    /// It shows this player there, and nothing of him has changed since but perhaps his picture.
    bool IsUpToDate(const Player& player, int position) const;
    void RefreshImage();
    void CleanupPlayerData() { _metaPlayer = nullptr; }  // the next build counts as one for somebody else

protected:
    void OnRemoved() override;
    struct Standing {
        std::int64_t points = 0;
        std::int64_t runs = 0;  // of friends
        friend bool operator==(const Standing&, const Standing&) = default;
    };
    virtual Standing StandingOf(const Meta::MetaPlayer& player) const = 0;

private:
    friend void Describe(Engine::TypeBuilder<ScoreWidget>& type);
    Engine::Color ColorAt(int position) const;

    // Set in content.
    Engine::Color _meColor{1.0f, 1.0f, 1.0f, 1.0f};
    Engine::Color _meTextColor{1.0f, 1.0f, 1.0f, 1.0f};
    std::vector<Engine::Color> _alternatingColors;  // of the others, by their position; at least one
    Engine::Color _defaultTextColor{1.0f, 1.0f, 1.0f, 1.0f};
    Engine::Ref<Engine::Image> _backgroundImage;
    Engine::Ref<Engine::TextLabel> _playerPositionText;
    Engine::Ref<ProfileImageLoaderWidget> _profileImage;
    Engine::Ref<Engine::TextLabel> _playerNameText;
    Engine::Ref<NumberLocalized> _playerScoreText;

    Player _metaPlayer;
    int _position = 0;
    Standing _standing;  // as shown: the same player gets new points
};
void Describe(Engine::TypeBuilder<ScoreWidget>& type);

/// What somebody has won the week before. Hidden when that is nothing.
class TopRunMedalWidget final : public Engine::Component {
public:
    void SetMedalSprite(const Engine::Ref<Engine::Sprite>& sprite);
    [[nodiscard]] Engine::Subscription SetMedalClickedListener(Engine::Delegate<> listener);

private:
    friend void Describe(Engine::TypeBuilder<TopRunMedalWidget>& type);

    // Set in content.
    Engine::Ref<Engine::Image> _medalImage;
    Engine::Ref<QARVOButton> _button;  // none where nobody asks
};

/// A row of the tournament.
class TopRunScoreWidget final : public ScoreWidget {
public:
    using Tournament = std::shared_ptr<Meta::TournamentMetaPlayer>;
    /// Told whose medal or multiplier was tapped, and where that stands.
    using Clicked = std::function<void(const Tournament& player, Engine::RectTransform& anchor)>;

    void RefreshWidget() { RefreshImage(); }
    void SetupMedal(const Engine::Ref<Engine::Sprite>& sprite, Clicked callback);
    void SetupMultiplier(Clicked callback);
    void SetRefreshOnEnable(bool refreshes) { _refreshOnEnable = refreshes; }
    void HandleMultiplierClicked();  // for its button

protected:
    void OnEnabled() override;
    Standing StandingOf(const Meta::MetaPlayer& player) const override;

private:
    friend void Describe(Engine::TypeBuilder<TopRunScoreWidget>& type);
    Tournament Rival() const;
    void HandleMedalClicked();

    // Set in content.
    Engine::Ref<TopRunMedalWidget> _playerMedal;
    Engine::Ref<Engine::RectTransform> _medalPopupAnchor;
    Engine::Ref<Engine::RectTransform> _multiplierPopupAnchor;
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;  // may be none
    bool _refreshOnEnable = false;

    Clicked _medalClickedCallback;
    Clicked _multiplierClickedCallback;
    Engine::Subscription _medalClicked;
};

/// A row of the friends' list. A friend who runs much brings the player coins.
class LeaderboardsScoreWidget final : public ScoreWidget {
public:
    static constexpr const char* FriendRunKey = "ui.friends.runs";

    void BuildWidget(const Player& metaPlayer, int position) override;
    void SetBackgroundColor(Engine::Color color) override;
    void CollectFriendRunReward();  // for its button

protected:
    Standing StandingOf(const Meta::MetaPlayer& player) const override;

private:
    friend void Describe(Engine::TypeBuilder<LeaderboardsScoreWidget>& type);
    void UpdateFriendCollect();

    // Set in content.
    Engine::Ref<Engine::Image> _positionBackground;   // may be none
    Engine::Ref<Engine::SceneObject> _collectButton;  // may be none
    Engine::Ref<ProgressBar> _playerRunProgressBar;
    Engine::Ref<Engine::TextLabel> _playerRunProgressBarLabel;

    std::shared_ptr<Meta::FriendMetaPlayer> _friendMetaPlayer;  // none for a made-up one
};

}  // namespace QARVO::Dunrail
