#pragma once

#include "GameData/ItemIdentifiers.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class CharacterGraphics;
class CharacterOutfitLoader;
class ConnectSocialProviderWidget;
class NotEnoughCurrencySystem;
class RewardViewSystem;
class RichTextClickLink;

namespace Meta {
class SendFTUEStepEvent;
}

/// Shows a newcomer one thing of the game. Its button closes it and leads there.
class FTUEPopupBase : public Slice {
public:
    void Show() override;
    virtual void ButtonAction();

private:
    friend void Describe(Engine::TypeBuilder<FTUEPopupBase>& type);
    Engine::Ref<Meta::SendFTUEStepEvent> _ftueStepEvent;  // set in content, or that of its object
};
void Describe(Engine::TypeBuilder<FTUEPopupBase>& type);

/// Tells analytics how far a new player came, with `step` or what lies on the object of `screen`.
void SendFTUEStep(const Engine::Component& screen, const Engine::Ref<Meta::SendFTUEStepEvent>& step);

class FTUECloudSave final : public FTUEPopupBase {
public:
    void ButtonAction() override;

private:
    friend void Describe(Engine::TypeBuilder<FTUECloudSave>& type);
    Engine::Ref<ViewConfig> _cloudSaveView;
};

class FTUEConnectFBCollectCharacter final : public FTUEPopupBase {
public:
    void ButtonAction() override;

private:
    friend void Describe(Engine::TypeBuilder<FTUEConnectFBCollectCharacter>& type);
    Engine::Ref<ViewConfig> _connectView;
};

/// A newcomer's pop-up in which somebody stands who shows what it is about.
class FTUECharacterPopup : public FTUEPopupBase {
public:
    FTUECharacterPopup();
    ~FTUECharacterPopup() override;

    void PrepareShow() override;
    void PrepareHide() override;

protected:
    virtual const char* CharacterId() const = 0;

private:
    friend void Describe(Engine::TypeBuilder<FTUECharacterPopup>& type);
    Engine::Ref<CharacterGraphics> _characterGraphics;     // set in content
    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;  // while it is shown
};
void Describe(Engine::TypeBuilder<FTUECharacterPopup>& type);

class FTUEFacebook final : public FTUECharacterPopup {
public:
    static constexpr const char* SprockaId = "sprocka";
    void ButtonAction() override;

protected:
    const char* CharacterId() const override { return SprockaId; }

private:
    friend void Describe(Engine::TypeBuilder<FTUEFacebook>& type);
    Engine::Ref<ViewConfig> _facebookView;
    Engine::Ref<ViewConfig> _topRunView;  // for who is connected
};

/// Gives the player his first boards.
class FTUEHoverboardSlice final : public FTUECharacterPopup {
public:
    static constexpr int FreeHoverboardCount = 3;
    static constexpr const char* FtueHoverboardsEntry = "ftueHoverboards";
    static constexpr const char* ButtonTextId = "buttonText";
    static constexpr const char* TorvinId = "torvin";

    void PrepareShow() override;
    void ButtonAction() override;
    void Close();  // without the boards

protected:
    const char* CharacterId() const override { return TorvinId; }

private:
    friend void Describe(Engine::TypeBuilder<FTUEHoverboardSlice>& type);
    Engine::Ref<Engine::TextLabel> _buttonText;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;
};

class FTUEMissionsSlice final : public FTUECharacterPopup {
public:
    static constexpr const char* FennelId = "fennel";
    void ButtonAction() override;

protected:
    const char* CharacterId() const override { return FennelId; }

private:
    friend void Describe(Engine::TypeBuilder<FTUEMissionsSlice>& type);
    Engine::Ref<ViewConfig> _missionsView;
};

/// Gives the one free box of tokens.
class FTUETokenBox final : public FTUEPopupBase {
public:
    void PrepareShow() override;
    void ButtonAction() override;

private:
    friend void Describe(Engine::TypeBuilder<FTUETokenBox>& type);
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
};

/// Links the player's Facebook account, and says what for.
class FacebookConnectSlice final : public Slice {
public:
    static constexpr const char* DescriptionKey = "ui.fb.friendsTagLine";
    static constexpr const char* DescriptionNoRewardKey = "ui.fb.topRunPrompt";

    void PrepareShow() override;
    void Hide() override;

private:
    friend void Describe(Engine::TypeBuilder<FacebookConnectSlice>& type);

    // Set in content.
    Engine::Ref<ConnectSocialProviderWidget> _connectFacebookWidget;
    Engine::Ref<Engine::TextLabel> _descriptionText;
    Engine::Ref<RichTextClickLink> _clickLink;

    Engine::Subscription _clicks;
};

}  // namespace QARVO::Dunrail
