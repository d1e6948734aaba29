#pragma once

#include "Engine/Event.h"
#include "GameData/TimeSlotStatus.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class PromotionColorSchemaReceiver;
class PurchaseFlowController;
class QARVOButton;
class RewardViewSystem;
class UITimeIndicator;
class ViewConfigLibrary;
struct ProductPromotionStateInfo;

namespace Meta::Data {
struct PopupPromotionDisplayData;
struct PromotionData;
struct ScheduledPromotionData;
struct SharedPromotionDisplayData;
}  // namespace Meta::Data

/// More about a promotion, for pop-ups that have room for it: details of a live event, say.
class PromotionPopupBanner : public Engine::Component {
public:
    virtual void SetData(const Meta::Data::PromotionData& /*promotion*/) {}
    virtual void Hide();
};
void Describe(Engine::TypeBuilder<PromotionPopupBanner>& type);

/// Presents a promotion: what it offers, and how long.
class PromotionPopup : public Slice {
public:
    void PrepareShow() override;
    void UpdateSlice() override;
    void Hide() override;

    void CloseView();

protected:
    using Promotion = Meta::Data::PromotionData;

    virtual void ApplyStateInfo(const ProductPromotionStateInfo& state);
    virtual void ApplyColorSchema();
    virtual void Refresh();
    virtual void SetTexts();
    virtual bool ShouldShowAddedValueLabel() const;
    virtual void SetBanner();
    virtual void UpdateButtons() {}  // another device may have bought what they sell

    /// None while it shows no promotion.
    Promotion* PromotionData() const { return _promotionData; }
    Meta::Data::ScheduledPromotionData* ScheduledPromotionData() const { return _scheduledPromotionData; }
    const Meta::Data::PopupPromotionDisplayData* PromotionDisplayData() const { return _promotionDisplayData; }

    const Engine::Ref<QARVOButton>& PurchaseButton() const { return _purchaseButton; }
    const Engine::Ref<Dunrail::PurchaseFlowController>& PurchaseFlowController() const {
        return _purchaseFlowController;
    }
    const Engine::Ref<Dunrail::RewardViewSystem>& RewardViewSystem() const { return _rewardViewSystem; }
    const Engine::Ref<Dunrail::ViewConfigLibrary>& ViewConfigLibrary() const { return _viewConfigLibrary; }
    bool IsDebug() const { return _debug; }

private:
    friend void Describe(Engine::TypeBuilder<PromotionPopup>& type);

    // Set in content. Pop-ups leave out what they don't show.
    Engine::Ref<UITimeIndicator> _timeIndicator;
    Engine::Ref<BaseLocalized> _headlineText;
    Engine::Ref<BaseLocalized> _descriptionText;
    Engine::Ref<BaseLocalized> _additionalText;
    Engine::Ref<Engine::SceneObject> _saleLabelRoot;
    Engine::Ref<BaseLocalized> _saleText;  // what is added, as in "50 % more"
    Engine::Ref<Engine::Transform> _bannerRoot;
    std::vector<Engine::Ref<PromotionPopupBanner>> _availableBanners;  // templates
    Engine::Ref<PromotionColorSchemaReceiver> _colorSchemaReceiver;
    Engine::Ref<QARVOButton> _purchaseButton;
    Engine::Ref<Dunrail::PurchaseFlowController> _purchaseFlowController;
    Engine::Ref<Dunrail::RewardViewSystem> _rewardViewSystem;
    Engine::Ref<Dunrail::ViewConfigLibrary> _viewConfigLibrary;
    bool _debug = false;

    Meta::Data::ScheduledPromotionData* _scheduledPromotionData = nullptr;
    Promotion* _promotionData = nullptr;
    const Meta::Data::PopupPromotionDisplayData* _promotionDisplayData = nullptr;
    std::shared_ptr<const Meta::Data::SharedPromotionDisplayData> _commonDisplayData;  // never none
    Meta::TimeSlotStatus _timeSlotStatus;                                              // as it was when the state came
    Engine::Subscription _merged;
};
void Describe(Engine::TypeBuilder<PromotionPopup>& type);

}  // namespace QARVO::Dunrail
