#pragma once

#include "Engine/Component.h"
#include "Presentation/Animation/CharacterAnimationEvents.h"
#include "Presentation/Board/HoverboardLoader.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Engine {
class Renderer;
}

namespace QARVO::Dunrail {

class CharacterEffectsController;
class ModelAttachPoints;
class ModelAttachPointType;

/// Puts things on a character: jetpack, pogo stick, magnet, spray can, shoes and the board below him.
class CharacterPropsController final : public Engine::Component {
public:
    using Template = Engine::Ref<Engine::SceneObject>;
    using Upgrades = std::vector<std::string>;

    Engine::Ref<ModelAttachPoints> CharacterAttachPoints;   // given by who dresses the character
    Engine::Ref<Dunrail::BoardController> BoardController;  // of the board that was made last

    void ShowJetpack(bool show);
    void ShowPogostick(bool show);
    void ShowMagnet(bool show);
    void ShowSprayCan(bool show, const Template& sprayCan = {},
                      const Engine::Ref<ModelAttachPointType>& attachPoint = {});
    void CleanupCustomProps();  // of an outfit

    /// A copy on the character. Fails with a DunrailException when something is missing.
    Engine::SceneObject& InstantiateProp(const Template& prop,
                                         const Engine::Ref<ModelAttachPointType>& attachPointType);

    // The shoes are shown as long as anybody wants them.
    void AddSneakerOwner(const Engine::EngineObject& owner);
    void RemoveSneakerOwner(const Engine::EngineObject& owner);

    void LoadHoverboard(const std::string& boardId, BoardPurpose purpose, const Upgrades& upgradeIds,
                        HoverboardLoader::Callback callback);
    void LoadAndSpawnHoverboard(const std::string& boardId, BoardPurpose purpose, const Upgrades& upgradeIds,
                                HoverboardLoader::Callback callback);
    void SpawnLoadedHoverboard(const std::shared_ptr<HoverboardLoader>& loader, bool randomBoard,
                               const std::optional<HoverboardLoader::Configs>& upgrades);
    void SpawnRandomHoverboard(const std::shared_ptr<HoverboardLoader>& loader) {
        SpawnLoadedHoverboard(loader, true, {});
    }
    void SpawnBoardWithUpgrades(const Upgrades& upgradeIds);  // the same board, built otherwise
    void HideHoverboard();                                    // and take a lent one away
    void PutHoverboardAside();                                // to be shown again, the lent one, too
    void ShowHoverboard(bool randomBoard);
    void CleanLoadRequest();
    const Engine::Ref<Engine::SceneObject>& CurrentHoverboard() const {  // may be none
        return _randomHoverboard ? _randomHoverboard : _hoverboard;
    }
    std::vector<Engine::Ref<Engine::Renderer>> GetCurrentHoverboardRenderers() const;

    void OnAnimationEventTriggered(Engine::Ref<CharacterAnimationEventType> type);

protected:
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterPropsController>& type);
    bool Show(Engine::Ref<Engine::SceneObject>& prop, bool show, const Template& original,
              const Engine::Ref<ModelAttachPointType>& attachPoint);
    void UpdateSneakers();

    // Set in content.
    Engine::Ref<CharacterEffectsController> _effectsController;
    Engine::Ref<ModelAttachPointType> _jetpackAttachPoint;
    Template _attacheableJetpackTemplate;
    Engine::Ref<ModelAttachPointType> _pogostickAttachPoint;
    Template _attacheablePogostickTemplate;
    Engine::Ref<ModelAttachPointType> _magnetAttachPoint;
    Template _attacheableMagnetTemplate;
    Engine::Ref<ModelAttachPointType> _sprayCanAttachPoint;
    Template _sprayCanTemplate;  // for outfits without their own
    Engine::Ref<ModelAttachPointType> _hoverboardAttachPoint;
    Engine::Ref<Engine::SceneObject> _sneakersModel;

    Engine::Ref<Engine::SceneObject> _jetpack;
    Engine::Ref<Engine::SceneObject> _pogostick;
    Engine::Ref<Engine::SceneObject> _magnet;
    Engine::Ref<Engine::SceneObject> _sprayCan;
    Engine::Ref<Engine::SceneObject> _hoverboard;
    Engine::Ref<Engine::SceneObject> _randomHoverboard;  // lent for one ride
    std::shared_ptr<HoverboardLoader> _boardLoader;
    std::shared_ptr<HoverboardLoader> _randomBoardLoader;  // kept while its board may be shown
    std::vector<Engine::ObjectHandle> _sneakerOwners;      // twice when added twice
    std::vector<Engine::Ref<ICharacterAnimationEventListener>> _eventListeners;
};

}  // namespace QARVO::Dunrail
