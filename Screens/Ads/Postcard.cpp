/*
 * Shows a picture of a city over the game for a set time, then tells a callback whether it ran to
 * its end. Show copies the template and hands over the callback, OnEnabled covers the input and
 * picks the city, and OnUpdate moves the picture and the timer until IsClosed says yes. The cover
 * taken in OnEnabled is given back in OnUpdate when the card closes.
 */
#include "Screens/Ads/Postcard.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Input/Input.h"
#include "Engine/PerWorld.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/Sprite.h"
#include "Engine/Ui/TextLabel.h"
#include "Engine/World.h"
#include "Meta/Collection/CitiesManager.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Engine::Input;

/// One city after the other, so that two films in a row differ, and from another one each day. Who owns them all sees
/// his own.
static std::string NextCity() {
    static Engine::PerWorld<std::size_t> shown;
    std::vector<std::string> all, missing;
    for (const auto& city : Meta::AppManagers::Cities().GetCities()) {
        all.push_back(city->ID());
        if (!city->IsPermanentlyOwned())
            missing.push_back(city->ID());
    }
    const auto& cities = missing.empty() ? all : missing;
    const std::size_t today = AppCore::ClientTime().DayOfYear();
    // With 7 cities on day 100 and a count of 0, the index is 100 % 7 = 2, and the next film takes
    // 3. The test for an empty list prevents a remainder by zero.
    return cities.empty() ? std::string() : cities[(today + (*shown)++) % cities.size()];
}

void Postcard::Show(Ended ended) {
    const Engine::SceneObject* const original = Engine::ContentStore::Current().FindTemplate("Postcard");
    Engine::SceneObject& card = Engine::Copy(*original, &UIManager::Instance()->GetTransform());
    card.GetTransform().SetPosition({0.0f, -50000.0f, 0.0f});  // where no other camera looks
    // Set only once the copy exists, so nothing that runs during Engine::Copy can count on _ended.
    card.Find<Postcard>()->_ended = std::move(ended);
}

void Postcard::OnEnabled() {
    Input::SetIsCovered(true);
    ShowCity(NextCity());
}
void Postcard::ShowCity(const std::string& id) {
    _name->SetText(LocalizationHelper::GetCityName(id));
    _line->SetText(LocalizationHelper::GetCityFlavourText(id));
    // A new city needs a sprite named postcard_ followed by its ID.
    _picture->SetSprite(Engine::World::Current().FindData<Engine::Sprite>("postcard_" + id));
}

void Postcard::OnUpdate() {
    // Stops at 1, so the picture stops growing when the time is up. With a duration of 5 and a
    // zoom of 0.08, 2.5 seconds give a share of 0.5 and a size of 1.04.
    const float share = std::min(_time / _duration, 1.0f);
    _timeImage->SetFillAmount(share);
    const float size = 1.0f + _zoom * share;
    _picture->GetTransform().SetLocalScale({size, size, 1.0f});
    _cross->SetActive(share < 1.0f);
    _check->SetActive(share >= 1.0f);
    _time += Engine::Time::UnscaledDelta();
    if (!IsClosed())
        return;
    // Comes before the callback, so that whatever _ended opens finds the input free. The reward
    // depends on the same share that chose between cross and check above.
    Input::SetIsCovered(false);
    Engine::Destroy(Object());
    _ended(share >= 1.0f);
}
// Escape closes at any time, Enter only after the end. A lifted finger counts on the close button,
// or anywhere once the time is over; touches with a negative fingerId are ignored.
bool Postcard::IsClosed() const {
    const bool isOver = _time >= _duration;
    if (Input::WentDownOnCover(Engine::Key::Escape) || (isOver && Input::WentDownOnCover(Engine::Key::Enter)))
        return true;
    const auto camera = Engine::CanvasAbove(_close->GetTransform())->ViewCamera();
    return std::ranges::any_of(Input::TouchesOnCover(), [&](const Engine::Touch& touch) {
        return touch.fingerId >= 0 && touch.phase == Engine::TouchPhase::Ended &&
               (isOver || _close->GetTransform().Rectangle()->ContainsScreenPoint(touch.position, *camera));
    });
}

// Content has to keep _duration above 0, because OnUpdate divides by it.
void Describe(Engine::TypeBuilder<Postcard>& type) {
    using Self = Postcard;
    type.Base<Engine::Component>()
        .Field<&Self::_duration>()
        .Field<&Self::_zoom>()
        .Field<&Self::_picture>()
        .Field<&Self::_name>()
        .Field<&Self::_line>()
        .Field<&Self::_timeImage>()
        .Field<&Self::_close>()
        .Field<&Self::_cross>()
        .Field<&Self::_check>();
}
static const Engine::Described<Postcard> postcard;

}  // namespace QARVO::Dunrail
