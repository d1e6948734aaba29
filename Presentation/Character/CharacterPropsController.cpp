/*
 * Copies prop templates onto the attach points of a character and switches the copies on and off.
 * Jetpack, pogo stick, magnet and spray can go through Show(), which makes a copy when it is first
 * needed and then reuses it. Boards take another way: a HoverboardLoader brings the assets, and
 * SpawnLoadedHoverboard() makes the copy, either as the character's own board or as a lent one,
 * which CurrentHoverboard() prefers. CharacterAttachPoints has to be set before a prop is first
 * shown, since InstantiateProp() throws without it.
 */
#include "Presentation/Character/CharacterPropsController.h"

#include "Engine/Layers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "Presentation/Character/ModelAttachPoints.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Ref;
using Engine::SceneObject;

// The order of the checks matters to the messages: prop->Name() is read only once prop is known to
// be set, while the first message has to allow for a missing attach point type.
SceneObject& CharacterPropsController::InstantiateProp(const Template& prop,
                                                       const Ref<ModelAttachPointType>& attachPointType) {
    if (!prop)
        throw DunrailException("Unable to instantiate prop: `prefab` argument is null. AttachpointType is " +
                               (attachPointType ? attachPointType->Name() : ""));
    if (!attachPointType)
        throw DunrailException("Unable to instantiate prop: `attachPointType` argument is null. Prefab is " +
                               prop->Name());
    if (!CharacterAttachPoints)
        throw DunrailException(
            "Unable to instantiate prop: CharacterAttachPoints is null. It seems we're trying to instantiate "
            "a prop before CharacterPropsController was initialized.");
    const Ref<Engine::Transform> attachPoint = CharacterAttachPoints->GetAttachPoint(attachPointType);
    if (!attachPoint)
        throw DunrailException("Unable to instantiate prop: the character has no " + attachPointType->Name() + " for " +
                               prop->Name());
    SceneObject& copy = Engine::Copy(*prop, attachPoint.Get());
    // Drops the offset that came with the template, so that the copy sits right at the attach
    // point. Rotation and scale are left as copied.
    copy.GetTransform().SetLocalPosition({});
    return copy;
}

/// True when it is on the character now. What can't be shown is logged, and the run goes on without it.
bool CharacterPropsController::Show(Ref<SceneObject>& prop, bool show, const Template& original,
                                    const Ref<ModelAttachPointType>& attachPoint) {
    try {
        // Hiding what was never shown makes no copy. After a failure prop stays empty, so the next
        // call with show set tries again.
        if (show && !prop)
            prop = InstantiateProp(original, attachPoint);
    } catch (const DunrailException&) {
        Engine::LogFailure("a prop of the character");
    }
    if (prop)
        prop->SetActive(show);
    // False after a failed copy, too, so callers may use the prop only when this returns true.
    return prop && show;
}

void CharacterPropsController::ShowJetpack(bool show) {
    // The effects get the attach points found on the jetpack's copy, not those of the character.
    // Hiding a jetpack that was never made leaves the effects alone.
    if (Show(_jetpack, show, _attacheableJetpackTemplate, _jetpackAttachPoint))
        _effectsController->ShowJetpackEffects(true, _jetpack->Find<ModelAttachPoints>());
    else if (_jetpack)
        _effectsController->ShowJetpackEffects(false, {});
}
void CharacterPropsController::ShowPogostick(bool show) {
    if (Show(_pogostick, show, _attacheablePogostickTemplate, _pogostickAttachPoint))
        _effectsController->ShowPogostickEffects(true, _pogostick->Find<ModelAttachPoints>());
}
void CharacterPropsController::ShowMagnet(bool show) {
    Show(_magnet, show, _attacheableMagnetTemplate, _magnetAttachPoint);
}

void CharacterPropsController::ShowSprayCan(bool show, const Template& sprayCan,
                                            const Ref<ModelAttachPointType>& attachPoint) {
    // Has to be read before Show() fills _sprayCan. Without it, each further showing of the same
    // can would add its listener again, and events would reach it several times.
    const bool isNew = !_sprayCan;
    // Template and attach point fall back to the defaults independently of each other. They count
    // only when a copy is made: a can that exists is shown again whatever is passed, until
    // CleanupCustomProps() removes it.
    if (Show(_sprayCan, show, sprayCan ? sprayCan : _sprayCanTemplate,
             attachPoint ? attachPoint : _sprayCanAttachPoint) &&
        isNew)
        if (const auto listener = _sprayCan->Find<ICharacterAnimationEventListener>())
            _eventListeners.push_back(listener);
}
void CharacterPropsController::CleanupCustomProps() {
    // The listener is found through the can, so it must leave the list before the can is
    // destroyed.
    if (_sprayCan)
        std::erase(_eventListeners, _sprayCan->Find<ICharacterAnimationEventListener>());
    Engine::Destroy(std::exchange(_sprayCan, {}));
}

void CharacterPropsController::OnAnimationEventTriggered(Ref<CharacterAnimationEventType> type) {
    // A listener may cause a spray can to be added or cleaned up, which changes _eventListeners.
    // The loop runs over a copy so that its iterators stay valid.
    const auto listeners = _eventListeners;
    for (const auto& listener : listeners)
        if (listener)
            listener->OnEventTriggered(type);
}

// Shoes

void CharacterPropsController::AddSneakerOwner(const Engine::EngineObject& owner) {
    _sneakerOwners.push_back(owner.Handle());
    UpdateSneakers();
}
void CharacterPropsController::RemoveSneakerOwner(const Engine::EngineObject& owner) {
    // Takes out one entry at most: an owner added twice and removed once still keeps the shoes
    // visible. An unknown owner changes nothing.
    const auto found = std::find(_sneakerOwners.begin(), _sneakerOwners.end(), owner.Handle());
    if (found != _sneakerOwners.end())
        _sneakerOwners.erase(found);
    UpdateSneakers();
}
void CharacterPropsController::UpdateSneakers() {
    if (_sneakersModel)
        _sneakersModel->SetActive(!_sneakerOwners.empty());
    else
        Engine::LogError(
            "Trying to set sneakers visibility, but they have not been assigned to the "
            "CharacterPropsController");
}

// Boards

void CharacterPropsController::LoadHoverboard(const std::string& boardId, BoardPurpose purpose,
                                              const Upgrades& upgradeIds, HoverboardLoader::Callback callback) {
    // Must come first, for the next line overwrites the pointer through which the former request
    // is released.
    CleanLoadRequest();
    _boardLoader = std::make_shared<HoverboardLoader>(boardId, purpose, upgradeIds, std::move(callback), nullptr);
    _boardLoader->Load();
}
void CharacterPropsController::LoadAndSpawnHoverboard(const std::string& boardId, BoardPurpose purpose,
                                                      const Upgrades& upgradeIds, HoverboardLoader::Callback callback) {
    LoadHoverboard(boardId, purpose, upgradeIds, [this, callback = std::move(callback)] {
        // The board is made before the caller is told, so the callback can already find it through
        // CurrentHoverboard().
        SpawnLoadedHoverboard(_boardLoader, false, {});
        if (callback)
            callback();
    });
}

void CharacterPropsController::SpawnLoadedHoverboard(const std::shared_ptr<HoverboardLoader>& loader, bool randomBoard,
                                                     const std::optional<HoverboardLoader::Configs>& upgrades) {
    if (!loader || !loader->GetBoardController())
        return;  // still loading, or failed: what is there stays
    // A lent board is destroyed here, but the character's own is only switched off. It is
    // destroyed further down if a new one of its own replaces it, and stays hidden in reserve if
    // the new board is lent.
    HideHoverboard();
    Ref<SceneObject> board;
    try {
        board = InstantiateProp(loader->GetBoardController()->Object(), _hoverboardAttachPoint);
    } catch (const DunrailException&) {
        return Engine::LogFailure("the board below the character");
    }
    BoardController = board->Find<Dunrail::BoardController>();
    // Upgrades that are passed in win over those of the loader. Without them, the loader must have
    // its configs by now, as they are dereferenced unchecked.
    BoardController->Initialize(upgrades ? *upgrades : *loader->BoardUpgradeConfigs());

    Engine::Destroy(std::exchange(_randomHoverboard, {}));
    if (randomBoard) {
        _randomHoverboard = board;
        // The loader of the previous lent board is let go only when another takes its place. If
        // the same one is passed again, it stays held, since the new board comes from it.
        if (_randomBoardLoader && _randomBoardLoader != loader)
            _randomBoardLoader->Release();
        _randomBoardLoader = loader;
    } else {
        Engine::Destroy(std::exchange(_hoverboard, board));
    }
    // A negative index means there is no such layer, and the board then keeps its own.
    if (const int layer = Engine::LayerIndex("3DUI"); layer >= 0 && board->Layer() != layer)
        board->SetTreeLayer(layer);
}

void CharacterPropsController::SpawnBoardWithUpgrades(const Upgrades& upgradeIds) {
    // Without a loader, or without configs for these upgrades, nothing changes. Otherwise a new
    // copy is made only if there is no board yet or its controller reports that these configs need
    // a refresh.
    const auto upgrades = _boardLoader ? _boardLoader->GetLoadedUpgradeConfigs(upgradeIds) : std::nullopt;
    if (upgrades && (!_hoverboard || !BoardController || BoardController->NeedsRefresh(*upgrades)))
        SpawnLoadedHoverboard(_boardLoader, false, upgrades);
}

void CharacterPropsController::HideHoverboard() {
    Engine::Destroy(std::exchange(_randomHoverboard, {}));
    if (_hoverboard)
        _hoverboard->SetActive(false);
}
void CharacterPropsController::PutHoverboardAside() {
    if (const auto& board = CurrentHoverboard())
        board->SetActive(false);
}
void CharacterPropsController::ShowHoverboard(bool randomBoard) {
    if (!randomBoard)
        _randomHoverboard = {};
    if (const auto& board = CurrentHoverboard())
        board->SetActive(true);
}
std::vector<Ref<Engine::Renderer>> CharacterPropsController::GetCurrentHoverboardRenderers() const {
    const auto& board = CurrentHoverboard();
    return board ? board->FindAll<Engine::Renderer>(Engine::Scope::WholeTree) : std::vector<Ref<Engine::Renderer>>();
}

void CharacterPropsController::CleanLoadRequest() {
    if (_boardLoader)
        _boardLoader->Release();
}
void CharacterPropsController::OnRemoved() {
    CleanLoadRequest();
    // CleanLoadRequest() covers only _boardLoader, so the loader of the lent board is released
    // separately.
    if (_randomBoardLoader)
        _randomBoardLoader->Release();
}

void Describe(Engine::TypeBuilder<CharacterPropsController>& type) {
    using C = CharacterPropsController;
    // Lists what content sets. Copies, loaders and owners come about at run time and are left out.
    type.Base<Engine::Component>()
        .Field<&C::_effectsController>()
        .Field<&C::_jetpackAttachPoint>()
        .Field<&C::_attacheableJetpackTemplate>()
        .Field<&C::_pogostickAttachPoint>()
        .Field<&C::_attacheablePogostickTemplate>()
        .Field<&C::_magnetAttachPoint>()
        .Field<&C::_attacheableMagnetTemplate>()
        .Field<&C::_sprayCanAttachPoint>()
        .Field<&C::_sprayCanTemplate>()
        .Field<&C::_hoverboardAttachPoint>()
        .Field<&C::_sneakersModel>();
}
static const Engine::Described<CharacterPropsController> propsController;

}  // namespace QARVO::Dunrail
