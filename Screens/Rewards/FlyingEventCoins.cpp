/*
 * Adapts the flying currency to event coins: the sprite takes the look of the present season, and
 * the listener shows a mini bar while gains are in flight. The listener counts the operations
 * under way, shows the bar with the first, and sends it off a while after the last.
 */
#include "Screens/Rewards/FlyingEventCoins.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Sprite.h"
#include "GameData/Records/Hunts.h"
#include "Screens/Season/EventCoins.h"
#include "Screens/Season/PresentSeason.h"

#include <algorithm>

namespace QARVO::Dunrail {

// Asked at each Init, so a pooled sprite follows a change of season. Without a season, a matching
// entry or a sprite in that entry, the default is used.
Engine::Ref<Engine::Sprite> FlyingEventCoinsSprite::ChooseSprite() const {
    const auto season = PresentSeason();
    const std::string id = season ? season->Data->CurrencyVisualsId : std::string();
    const auto look = std::ranges::find(_flyingSprites, id, &FlyingSpriteVisual::ID);
    return !id.empty() && look != _flyingSprites.end() && look->Sprite ? look->Sprite : DefaultSprite();
}

void FlyingEventCoinsListener::OnEnabled() {
    FlyingCurrencyListener::OnEnabled();
    // Operations dropped when the listener was disabled never reported their end, so the old count
    // can't be carried over.
    _numOperations = 0;
    _eventCoinsMiniBar->Init();
    _eventCoinsMiniBar->Hide();
}
void FlyingEventCoinsListener::OnDisabled() {
    FlyingCurrencyListener::OnDisabled();
    _hide.Stop();
}
void FlyingEventCoinsListener::HandleOperationAdded(Operation& operation) {
    FlyingCurrencyListener::HandleOperationAdded(operation);
    _hide.Stop();  // more is coming
    if (_numOperations++ == 0)
        _eventCoinsMiniBar->UpdateVisibility(true);
}
void FlyingEventCoinsListener::HandleOperationCompleted(const Operation& operation) {
    FlyingCurrencyListener::HandleOperationCompleted(operation);
    // With two gains the count goes 1, 2, 1, 0, and only the last step starts the wait.
    if (--_numOperations > 0)
        return;
    // The listener is passed as a parameter, which the coroutine keeps in its frame; a capture
    // would die with the temporary lambda at the first wait.
    _hide = Engine::Start(*this, [](Engine::Ref<FlyingEventCoinsListener> self) -> Engine::Routine {
        co_await Engine::Seconds(self->_hideDelayTs);
        self->_eventCoinsMiniBar->DropUp();
    }(Engine::Ref(this)));
}

static void Describe(Engine::TypeBuilder<FlyingSpriteVisual>& type) {
    type.Field<&FlyingSpriteVisual::ID>().Field<&FlyingSpriteVisual::Sprite>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<FlyingEventCoinsSprite>& type) {
    type.Base<FlyingCurrencySprite>().Field<&FlyingEventCoinsSprite::_flyingSprites>();
}
void Describe(Engine::TypeBuilder<FlyingEventCoinsListener>& type) {
    type.Base<FlyingCurrencyListener>()
        .Field<&FlyingEventCoinsListener::_hideDelayTs>()
        .Field<&FlyingEventCoinsListener::_eventCoinsMiniBar>();
}
static const Engine::Described<FlyingSpriteVisual> flyingSpriteVisual;
static const Engine::Described<FlyingEventCoinsSprite> flyingEventCoinsSprite;
static const Engine::Described<FlyingEventCoinsListener> flyingEventCoinsListener;

}  // namespace QARVO::Dunrail
