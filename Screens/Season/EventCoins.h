#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

class BaseLocalized;
class ImageLoader;
class QARVOButton;
class UITimeUpdater;

/// Explains the money that lasts for one season.
class TutorialEventCoins final : public Slice {
public:
    static constexpr const char* HeadlineKey = "ui.eventCoins.name";
    static constexpr const char* InfoText1Key = "ui.eventCoins.aboutEventCoins_01";
    static constexpr const char* InfoText2Key = "ui.eventCoins.aboutEventCoins_02";
    static constexpr const char* InfoText3Key = "ui.eventCoins.aboutEventCoins_03";

    void PrepareShow() override;

protected:
    void OnDisabled() override { _closed.End(); }

private:
    friend void Describe(Engine::TypeBuilder<TutorialEventCoins>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _headlineText;
    Engine::Ref<BaseLocalized> infoText1, infoText2, infoText3;
    Engine::Ref<QARVOButton> _closeButton;
    Engine::Ref<UITimeUpdater> _timer;
    Engine::Ref<ImageLoader> _iconLoader;

    Engine::Subscription _closed;
};

}  // namespace QARVO::Dunrail
