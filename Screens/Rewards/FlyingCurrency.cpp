/*
 * Flies coins or keys from where they were won to where a screen counts them. The controller looks
 * up a listener and a setup for the currency and builds one operation for the gain. The operation
 * spawns pooled sprites, which move themselves, and reports their arrivals to the listener, which
 * makes the counter go up. The controller owns the operations and updates them each frame until
 * they have no sprites left. A listener has to be registered, which happens when it is enabled,
 * before a gain is triggered; otherwise nothing flies.
 */
#include "Screens/Rewards/FlyingCurrency.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Screens/Rewards/CurrencyCounter.h"
#include "UI/Navigation/UIManager.h"

#include <algorithm>
#include <cmath>

namespace QARVO::Dunrail {

using Components::PoolManager;
using Engine::Vec3;

// One coin or key

void FlyingCurrencySprite::Init(float delay, float flightTime, Vec3 endPosition) {
    // Counts up from below zero, so one number serves for both the wait and the flight.
    _time = -delay;
    _flightTime = flightTime;
    // The flight starts where the sprite stands now, so it must be placed before Init is called.
    _from = GetTransform().Position();
    _to = {endPosition.x, endPosition.y, _from.z};
    _image->SetSprite(ChooseSprite());
    // Drawn at once, because a pooled sprite may still have the look of its last flight.
    Show();
}
void FlyingCurrencySprite::OnUpdate() {
    _time += Engine::Time::Delta();
    Show();
}
void FlyingCurrencySprite::Show() {
    constexpr float turnsPerSecond = 10.0f;
    // A flight without length counts as finished, which also avoids a division by zero. During the
    // wait the share stays at 0.
    const float share = _flightTime > 0.0f ? Engine::Clamp01(_time / _flightTime) : 1.0f;
    const float way = _speedCurve.Keys().empty() ? share : _speedCurve.Evaluate(share);
    // With a start scale of 0.7 and the scale-up ending at 0.3, a share of 0.15 gives a size of
    // 0.85.
    const float size = Engine::Lerp(_startScale, 1.0f, share / _scaleupEndsAt);
    Engine::Color color = _image->GetColor();
    // Invisible while it waits, then opaque until the fade begins. With a fade from 0.8, a share
    // of 0.9 gives an alpha of 0.5.
    color.a = _time < 0.0f ? 0.0f : 1.0f - Engine::Clamp01((share - _fadeStartsAt) / (1.0f - _fadeStartsAt));
    _image->SetColor(color);
    // Unclamped, so that a speed curve may swing past the target or back behind the start.
    GetTransform().SetPosition(Engine::LerpUnclamped(_from, _to, way));
    GetTransform().SetLocalScale({size, size, size});
    // The sine takes radians, so the factor of 10 makes about 1.6 full swings a second.
    GetTransform().SetLocalRotation(
        Engine::Quat::FromEuler({0.0f, 0.0f, _rotationStrength * std::sin(turnsPerSecond * _time)}));
}

// One gain

void FlyingCurrencyOperation::Initialize() {
    // All sprites are made now and wait out their delays themselves. With 4 of them over 1 second,
    // the delays are 0, 0.25, 0.5 and 0.75.
    for (int i = 0; i < NumSpawns; ++i)
        SpawnSprite(SpawnTime * static_cast<float>(i) / static_cast<float>(NumSpawns));
    if (NumSpawns == 0)  // whoever waits for it need not wait
        OnOperationCompleted.Raise(*this);
}
void FlyingCurrencyOperation::SpawnSprite(float delay) {
    const auto made = PoolManager::Spawn(Sprite->Object());
    const auto sprite = made ? made->Find<FlyingCurrencySprite>() : Engine::Ref<FlyingCurrencySprite>();
    if (!sprite)
        return;
    Engine::Transform& place = sprite->GetTransform();
    // The parent comes first, as the local scale is relative to it. Scale and position are then
    // set afresh, since the sprite may have flown before.
    place.SetParent(RootTransform.Get(), false);
    place.SetLocalScale({1.0f, 1.0f, 1.0f});
    place.SetPosition({OutsetWorldPosition.x, OutsetWorldPosition.y, RootTransform->Position().z});
    // The random factor breaks up the even rhythm: a delay of 0.25 becomes 0.225 to 0.275, while
    // the first sprite still leaves at once.
    sprite->Init(delay * Engine::Random::Range(0.9f, 1.1f), FlightTime, TargetWorldPosition);
    _sprites.push_back(sprite);
}
void FlyingCurrencyOperation::Despawn(const Engine::Ref<FlyingCurrencySprite>& sprite) {
    if (sprite)
        PoolManager::Despawn(sprite->Object());
}
void FlyingCurrencyOperation::UpdateOperation() {
    // An operation that has already run out stops here, so its completion is not raised again.
    if (!IsActive())
        return;
    for (std::size_t i = 0; i < _sprites.size();) {
        // A sprite that no longer exists counts as arrived, or the operation would never end.
        if (_sprites[i] && !_sprites[i]->Done()) {
            ++i;
            continue;
        }
        const auto arrived = _sprites[i];
        // After erasing, the next sprite has moved to this index, so i stays as it is.
        _sprites.erase(_sprites.begin() + i);
        OnSpriteDespawned.Raise(*this);
        Despawn(arrived);
    }
    if (!IsActive())
        OnOperationCompleted.Raise(*this);
}
void FlyingCurrencyOperation::Drop() {
    // Empties the list before giving the sprites back, and raises no signal: nothing dropped is
    // counted.
    for (const auto& sprite : std::exchange(_sprites, {}))
        Despawn(sprite);
}

// Where they fly to

const CurrencyAndDestination* FlyingCurrencyListener::Find(Meta::CurrencyType type) const {
    const auto found = std::ranges::find(_currenciesAndDestinations, type, &CurrencyAndDestination::CurrencyType);
    return found == _currenciesAndDestinations.end() ? nullptr : &*found;
}
Engine::Ref<Engine::Transform> FlyingCurrencyListener::GetFlyingCurrencyDestination(Meta::CurrencyType type) const {
    const CurrencyAndDestination* const found = Find(type);
    return found ? found->Root : Engine::Ref<Engine::Transform>();
}
void FlyingCurrencyListener::OnEnabled() {
    if (const auto& controller = UIManager::Instance()->FlyingCurrencyController())
        controller->RegisterListener(*this);
}
void FlyingCurrencyListener::OnDisabled() {
    if (const auto& controller = UIManager::Instance()->FlyingCurrencyController())
        controller->UnregisterListener(*this);
}
void FlyingCurrencyListener::HandleOperationAdded(Operation& operation) {
    const CurrencyAndDestination* const place = Find(operation.CurrencyType);
    if (!place)
        return;
    // Locked before the first sprite lands, so the counter doesn't show the new balance ahead of
    // the coins.
    if (place->CurrencyCounter)
        place->CurrencyCounter->SetState(CurrencyCounterState::Locked);
    operation.OnSpriteDespawned.Add({this, &FlyingCurrencyListener::HandleSpriteDespawned});
    operation.OnOperationCompleted.Add({this, [this](const Operation& over) {
                                            const auto* const counted = Find(over.CurrencyType);
                                            // Without sprites no arrival starts a count, and it is
                                            // the end of a count that otherwise unlocks the
                                            // counter. So it is unlocked here.
                                            if (over.NumSpawns == 0 && counted && counted->CurrencyCounter)
                                                counted->CurrencyCounter->SetState(CurrencyCounterState::Unlocked);
                                            HandleOperationCompleted(over);
                                        }});
}
void FlyingCurrencyListener::HandleSpriteDespawned(const Operation& operation) {
    const CurrencyAndDestination* const place = Find(operation.CurrencyType);
    if (!place || !place->CurrencyCounter)
        return;
    // Whole numbers only: 100 coins on 7 sprites give 14 each, 98 in all. The counter gets the
    // other 2 from the wallet when it unlocks.
    place->CurrencyCounter->IncreaseTarget(operation.AmountPerSpawn());
    place->CurrencyCounter->BounceIcon();
}

// All gains

int FlyingCurrencySetup::SpritesForAmount(int amount) const {
    int sprites = 0;
    for (const CurrencyAmountMapping& mapping : AmountMapping) {
        if (mapping.MinAmount > amount)
            break;
        sprites = mapping.NumSprites;
    }
    return sprites;
}
const FlyingCurrencySetup* FlyingCurrencyController::FindSetup(Meta::CurrencyType type) const {
    const auto found = std::ranges::find(_setups, type, &FlyingCurrencySetup::CurrencyType);
    return found == _setups.end() ? nullptr : &*found;
}
FlyingCurrencyListener* FlyingCurrencyController::FindListener(Meta::CurrencyType type) const {
    const auto found = std::ranges::find_if(
        _listeners, [type](const FlyingCurrencyListener* each) { return each->InterestedInCurrency(type); });
    return found == _listeners.end() ? nullptr : *found;
}
int FlyingCurrencyController::GetNumerOfSprites(Meta::CurrencyType type, int amount) const {
    const FlyingCurrencySetup* const setup = FindSetup(type);
    return setup ? setup->SpritesForAmount(amount) : 0;
}

/// Canvases lie far from each other: what counts is where a place is seen.
static Vec3 SeenThrough(const Engine::Camera& from, const Engine::Camera& to, Vec3 place) {
    // The viewport position is the common ground: the same spot on the screen is looked up again
    // in the other camera's world, at the same depth.
    const Vec3 seen = from.WorldToViewport(place);
    return to.ViewportToWorld(seen.x, seen.y, seen.z);
}
void FlyingCurrencyController::TriggerFlyingCurrency(Meta::CurrencyType type, const Engine::Transform& startPosition,
                                                     const Engine::Camera& outsetCamera, int amount, float spawnTime,
                                                     float flightTime) {
    FlyingCurrencyListener* const listener = FindListener(type);
    const FlyingCurrencySetup* const setup = FindSetup(type);
    // Without a place to fly to or something to fly, the gain is passed over and no signal is
    // raised.
    if (!listener || !setup)
        return;
    const Engine::Camera& camera = *listener->GetFlyingCurrencyCamera();
    const float diagonal = Engine::Distance(camera.ViewportToWorld(0, 0, 0), camera.ViewportToWorld(1, 1, 0));

    auto operation = std::make_unique<FlyingCurrencyOperation>();
    operation->SpawnTime = spawnTime;
    operation->NumSpawns = setup->SpritesForAmount(amount);
    operation->CurrencyType = type;
    operation->CurrencyAmount = amount;
    operation->Sprite = setup->Sprite;
    operation->OutsetWorldPosition = SeenThrough(outsetCamera, camera, startPosition.Position());
    operation->TargetWorldPosition = listener->GetFlyingCurrencyDestination(type)->Position();
    // Start and target share one depth, so the distance below is measured flat across the screen.
    operation->OutsetWorldPosition.z = operation->TargetWorldPosition.z;
    // Gives all flights the same speed: if the whole diagonal takes 1 second, half of it takes
    // 0.5.
    operation->FlightTime =
        Engine::Distance(operation->OutsetWorldPosition, operation->TargetWorldPosition) * flightTime / diagonal;
    operation->RootTransform = listener->GetFlyingCurrencyRoot();
    // The operation lives on the heap, so this reference holds even if the list grows.
    FlyingCurrencyOperation& started = *_flyingCurrencyOperations.emplace_back(std::move(operation));
    // The listener must subscribe before Initialize, which completes at once when there are no
    // sprites.
    listener->HandleOperationAdded(started);
    started.Initialize();
}

void FlyingCurrencyController::RegisterListener(FlyingCurrencyListener& listener) { _listeners.push_back(&listener); }
void FlyingCurrencyController::UnregisterListener(FlyingCurrencyListener& listener) {
    std::erase(_listeners, &listener);
    // The listener is already off the list, so this ends the operations whose currency nobody else
    // wants. Destroying them returns their sprites to the pool.
    std::erase_if(_flyingCurrencyOperations,
                  [this](const auto& operation) { return !FindListener(operation->CurrencyType); });
}
void FlyingCurrencyController::OnUpdate() {
    // Goes by index because a handler may trigger another gain, and growing the list would
    // invalidate iterators.
    for (std::size_t i = 0; i < _flyingCurrencyOperations.size(); ++i)
        _flyingCurrencyOperations[i]->UpdateOperation();
    // Removed only after the loop, so indices don't shift under it. Operations that began without
    // sprites go here too.
    std::erase_if(_flyingCurrencyOperations, [](const auto& operation) { return !operation->IsActive(); });
}

void Describe(Engine::TypeBuilder<FlyingCurrencySprite>& type) {
    using Self = FlyingCurrencySprite;
    type.Base<Engine::Component>()
        .Field<&Self::_image>()
        .Field<&Self::_defaultSprite>()
        .Field<&Self::_fadeStartsAt>()
        .Field<&Self::_startScale>()
        .Field<&Self::_scaleupEndsAt>()
        .Field<&Self::_speedCurve>()
        .Field<&Self::_rotationStrength>();
}
// The counter may be left out, and then coins fly without being counted. The root is needed, since
// its position is the target.
static void Describe(Engine::TypeBuilder<CurrencyAndDestination>& type) {
    type.Field<&CurrencyAndDestination::CurrencyType>()
        .Field<&CurrencyAndDestination::CurrencyCounter>(Engine::MayBeNone())
        .Field<&CurrencyAndDestination::Root>();
}
void Describe(Engine::TypeBuilder<FlyingCurrencyListener>& type) {
    using Self = FlyingCurrencyListener;
    type.Base<Engine::Component>()
        .Field<&Self::_flyingCurrencyRoot>()
        .Field<&Self::_currenciesAndDestinations>()
        .Field<&Self::_camera>();
}
static void Describe(Engine::TypeBuilder<FlyingCurrencySetup::CurrencyAmountMapping>& type) {
    using Mapping = FlyingCurrencySetup::CurrencyAmountMapping;
    type.Field<&Mapping::MinAmount>().Field<&Mapping::NumSprites>();
}
static void Describe(Engine::TypeBuilder<FlyingCurrencySetup>& type) {
    type.Field<&FlyingCurrencySetup::Sprite>()
        .Field<&FlyingCurrencySetup::CurrencyType>()
        .Field<&FlyingCurrencySetup::AmountMapping>();
}
// Listeners and operations come and go at run time, so just the setups are set in content.
void Describe(Engine::TypeBuilder<FlyingCurrencyController>& type) {
    type.Base<Engine::Component>().Field<&FlyingCurrencyController::_setups>();
}
static const Engine::Described<FlyingCurrencySprite> flyingCurrencySprite;
static const Engine::Described<CurrencyAndDestination> currencyAndDestination;
static const Engine::Described<FlyingCurrencyListener> flyingCurrencyListener;
static const Engine::Described<FlyingCurrencySetup::CurrencyAmountMapping> currencyAmountMapping;
static const Engine::Described<FlyingCurrencySetup> flyingCurrencySetup;
static const Engine::Described<FlyingCurrencyController> flyingCurrencyController;

}  // namespace QARVO::Dunrail
