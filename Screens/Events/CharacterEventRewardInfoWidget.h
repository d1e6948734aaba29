#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <string>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
struct CharacterHuntRewardStateInfo;

/// Over a box: for which name of the weekend's hunt it is.
class CharacterEventRewardInfoWidget final : public Engine::Component {
public:
    static constexpr const char* CharacterHuntNameCompletedKey = "ui.rewardDetails.nameCompleted";

    void Populate(const CharacterHuntRewardStateInfo* stateInfo);

private:
    friend void Describe(Engine::TypeBuilder<CharacterEventRewardInfoWidget>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _fallbackTitle;  // when the name isn't known
    Engine::Ref<BaseLocalized> _formattedIndexText;
    std::string _indexFormat = "#{0}";
    Engine::Color _rewardIndexColor;
    Engine::Ref<Engine::TextLabel> _nameText;
};

}  // namespace QARVO::Dunrail
