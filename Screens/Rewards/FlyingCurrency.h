#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "GameData/Currency.h"

#include <memory>
#include <vector>

namespace Engine {
class Camera;
class Image;
class Sprite;
}  // namespace Engine

namespace QARVO::Dunrail {

class CurrencyCounter;

/// One coin or key on its way to where they are counted.
class FlyingCurrencySprite : public Engine::Component {
public:
    void Init(float delay, float flightTime, Engine::Vec3 endPosition);
    bool Done() const { return _time >= _flightTime; }

protected:
    void OnUpdate() override;
    virtual Engine::Ref<Engine::Sprite> ChooseSprite() const { return _defaultSprite; }
    const Engine::Ref<Engine::Sprite>& DefaultSprite() const { return _defaultSprite; }

private:
    friend void Describe(Engine::TypeBuilder<FlyingCurrencySprite>& type);
    void Show();

    // Set in content. Times are shares of the flight.
    Engine::Ref<Engine::Image> _image;
    Engine::Ref<Engine::Sprite> _defaultSprite;
    float _fadeStartsAt = 0.8f;
    float _startScale = 0.7f;
    float _scaleupEndsAt = 0.3f;
    Engine::Curve _speedCurve;        // of the way to the time; without keys: evenly
    float _rotationStrength = 60.0f;  // degrees to each side

    float _flightTime = 0.0f;  // seconds
    float _time = 0.0f;        // since it took off; below 0 it still waits
    Engine::Vec3 _from, _to;
};
void Describe(Engine::TypeBuilder<FlyingCurrencySprite>& type);

/// All coins of one gain that fly together.
class FlyingCurrencyOperation {
public:
    using Operation = const FlyingCurrencyOperation&;

    Engine::Signal<Operation> OnSpriteDespawned;  // it has arrived
    Engine::Signal<Operation> OnOperationCompleted;

    Engine::Vec3 OutsetWorldPosition, TargetWorldPosition;
    Engine::Ref<Engine::Transform> RootTransform;
    float FlightTime = 0.0f;
    float SpawnTime = 0.0f;  // over which they take off
    int NumSpawns = 0;
    Engine::Ref<FlyingCurrencySprite> Sprite;
    Meta::CurrencyType CurrencyType = Meta::CurrencyType::None;
    int CurrencyAmount = 0;

    ~FlyingCurrencyOperation() { Drop(); }
    bool IsActive() const { return !_sprites.empty(); }
    int AmountPerSpawn() const { return NumSpawns > 0 ? CurrencyAmount / NumSpawns : 0; }

    void Initialize();  // lets them fly; with none it is over at once
    void UpdateOperation();
    void Drop();  // without arriving

private:
    void SpawnSprite(float delay);
    static void Despawn(const Engine::Ref<FlyingCurrencySprite>& sprite);

    std::vector<Engine::Ref<FlyingCurrencySprite>> _sprites;
};

/// Where a currency is counted on a screen.
struct CurrencyAndDestination {
    Meta::CurrencyType CurrencyType = Meta::CurrencyType::None;
    Engine::Ref<Dunrail::CurrencyCounter> CurrencyCounter;  // may be none
    Engine::Ref<Engine::Transform> Root;
};

/// The part of a screen to which currencies fly.
class FlyingCurrencyListener : public Engine::Component {
public:
    using Operation = FlyingCurrencyOperation;

    Engine::Ref<Engine::Transform> GetFlyingCurrencyDestination(Meta::CurrencyType type) const;
    const Engine::Ref<Engine::Transform>& GetFlyingCurrencyRoot() const { return _flyingCurrencyRoot; }
    const Engine::Ref<Engine::Camera>& GetFlyingCurrencyCamera() const { return _camera; }
    bool InterestedInCurrency(Meta::CurrencyType type) const { return Find(type) != nullptr; }
    virtual void HandleOperationAdded(Operation& operation);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void HandleOperationCompleted(const Operation& /*operation*/) {}

private:
    friend void Describe(Engine::TypeBuilder<FlyingCurrencyListener>& type);
    const CurrencyAndDestination* Find(Meta::CurrencyType type) const;
    void HandleSpriteDespawned(const Operation& operation);

    // Set in content.
    Engine::Ref<Engine::Transform> _flyingCurrencyRoot;  // of what flies
    std::vector<CurrencyAndDestination> _currenciesAndDestinations;
    Engine::Ref<Engine::Camera> _camera;
};
void Describe(Engine::TypeBuilder<FlyingCurrencyListener>& type);

/// What flies for a currency, and how many for an amount.
struct FlyingCurrencySetup {
    struct CurrencyAmountMapping {
        int MinAmount = 0;
        int NumSprites = 0;
    };
    Engine::Ref<FlyingCurrencySprite> Sprite;
    Meta::CurrencyType CurrencyType = Meta::CurrencyType::None;
    std::vector<CurrencyAmountMapping> AmountMapping;  // by rising amounts

    int SpritesForAmount(int amount) const;
};

/// Lets what the player has won fly from where he won it to where it is counted.
class FlyingCurrencyController final : public Engine::Component {
public:
    /// `spawnTime`: over which they take off. `flightTime`: for all the way across the screen.
    void TriggerFlyingCurrency(Meta::CurrencyType type, const Engine::Transform& startPosition,
                               const Engine::Camera& outsetCamera, int amount, float spawnTime, float flightTime);
    int GetNumerOfSprites(Meta::CurrencyType type, int amount) const;

    void RegisterListener(FlyingCurrencyListener& listener);
    void UnregisterListener(FlyingCurrencyListener& listener);

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<FlyingCurrencyController>& type);
    const FlyingCurrencySetup* FindSetup(Meta::CurrencyType type) const;
    FlyingCurrencyListener* FindListener(Meta::CurrencyType type) const;

    std::vector<FlyingCurrencySetup> _setups;  // set in content

    std::vector<std::unique_ptr<FlyingCurrencyOperation>> _flyingCurrencyOperations;
    std::vector<FlyingCurrencyListener*> _listeners;  // the first one that wants a currency gets it
};

}  // namespace QARVO::Dunrail
