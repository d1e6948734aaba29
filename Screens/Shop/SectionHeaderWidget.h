#pragma once

#include "Screens/Shop/ShopWidget.h"

namespace QARVO::Dunrail {

class BaseLocalized;
class QARVOButton;
class TooltipText;

/// Heads a stretch of a shop page, and may explain it.
class SectionHeaderWidget : public ShopWidget {
public:
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;

protected:
    void OnRemoved() override { _click.End(); }

    virtual void UpdateHeader();
    std::string LocalizedHeadline() const;
    std::string LocalizedDescription() const;
    const Engine::Ref<BaseLocalized>& HeaderText() const { return _headerText; }

private:
    friend void Describe(Engine::TypeBuilder<SectionHeaderWidget>& type);
    void HandleInfoClick();

    // Set in content.
    Engine::Ref<BaseLocalized> _headerText;
    Engine::Ref<BaseLocalized> _descriptionText;  // may be none
    Engine::Ref<QARVOButton> _infoButton;
    Engine::Ref<Engine::Transform> _infoRoot;  // at which the explanation appears
    Engine::Ref<TooltipText> _tooltip;         // may be none

    Engine::Subscription _click;
};
void Describe(Engine::TypeBuilder<SectionHeaderWidget>& type);

}  // namespace QARVO::Dunrail
