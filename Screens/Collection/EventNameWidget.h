#pragma once

#include "Engine/Component.h"

#include <memory>
#include <string>

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class BaseLocalized;
class ViewConfig;
namespace Meta {
class AvailableBoard;
class AvailableCharacter;
struct INonConsumableItem;
}  // namespace Meta

/// Names the live event that makes a character or board special now.
class EventNameWidget final : public Engine::Component {
public:
    void ShowItemEventName(const Meta::INonConsumableItem* item);
    void ShowCharacterEventName(const Meta::AvailableCharacter& character);
    void ShowCharacterEventName(const std::string& characterId);
    void ShowBoardEventName(const Meta::AvailableBoard& board);
    void ShowBoardEventName(const std::string& boardId);
    void Look();

private:
    friend void Describe(Engine::TypeBuilder<EventNameWidget>& type);
    void Show(std::string eventId, int multiplier, bool isOwned);
    std::string GetLocalizedEventName() const;

    // Set in content.
    Engine::Ref<BaseLocalized> _label;
    std::string _defaultScoreBonusEventKey;  // for events without a name that raise the multiplier
    Engine::Ref<ViewConfig> _dayView;
    Engine::Ref<ViewConfig> _offersView;
    Engine::Ref<AddedMultiplierWidget> _multiplier;

    std::string _eventId;
    bool _isScoreBonusEvent = false;
    bool _isItemOwned = false;
};

}  // namespace QARVO::Dunrail
