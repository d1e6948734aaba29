/*
 * Sets up a complete runner from the shipped content for tests of how the character looks and
 * moves. The constructor loads the content, lays a floor, copies the character, dresses it and
 * starts its motor, so a test begins with a runner already half a second into its run. From there
 * a test raises channels, lets time pass with Run and asks what the animator was told or which
 * objects are shown.
 */
#pragma once

#include "App/AppManagers.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Layers.h"
#include "Engine/Physics/Collider.h"
#include "Presentation/Character/CharacterEffectsController.h"
#include "Presentation/Character/CharacterGraphics.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "Presentation/Character/CharacterPropsController.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Powers/Hoverboard.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {

/// The game's own runner, dressed and running on an endless floor.
///
/// What the animator was told can be read until the next frame, which uses the triggers up.
struct TestFigure : TestWorld {
    TestFigure() {
        // Comes first, because the template, outfit and variables below are looked up in what this
        // loads.
        Engine::ContentStore::Current().Load(Engine::ContentStore::ShippedFolder());
        Meta::AppManagers::Instance().Initialize();
        Engine::SceneObject& floor = CreateObject("Floor");
        floor.SetLayer(Engine::LayerIndex("Ground"));
        floor.AddComponent<Engine::BoxCollider>().SetSize({60, 2, 9000});
        // The box is 2 high and centred at -1, so its top lies at height 0, where the runner is
        // put. Along the track it reaches from -500 to 8500.
        floor.GetTransform().SetPosition({0, -1, 4000});

        Engine::SceneObject& object = Engine::Copy(*Engine::ContentStore::Current().FindTemplate("RunCharacter"));
        Info = &*object.Find<CharacterInfo>();
        Graphics = &*Info->Graphics();
        Motor = &*Info->Motor();
        Step(1.0f / 60.0f);
        Graphics->AssignCharacterOutfit(FindData<OutfitRunConfig>("torvin_default_run"));
        // Belongs to the model, so it is fetched after the outfit has been assigned.
        Animator = &*Graphics->ModelGraphics()->Animator();
        Graphics->LoadBoard("default", {});
        Graphics->PrepareForRun(MainBoard);
        FindData<Common::BoolVariable>("IsInPlay")->SetValue(true);
        Motor->ResetMotor(false);
        Motor->Teleport({});
        Motor->StartMotor(0.0f);
        Run(0.5f);
    }
    // Hides TestWorld::Run, because the motor has to be moved after each step. Adding 0.5 rounds
    // to the nearest whole frame: 0.5 seconds give 30.5, cut to 30.
    void Run(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60.0f + 0.5f); ++i) {
            Step(1.0f / 60.0f);
            Motor->UpdateMovement();
        }
    }
    void Raise(const char* channel) { FindData<Common::EventChannel>(channel)->Raise(); }
    bool IsTold(const char* trigger) {  // since this was asked last
        const bool isSet = Animator->GetBool(trigger);
        // Uses the trigger up, so asking again gives false until it is set anew.
        Animator->ResetTrigger(trigger);
        return isSet;
    }
    int Shown(std::string_view name) const {  // copies of a template that are to be seen
        int count = 0;
        Engine::SearchScenes([&](Engine::Component& component) {
            // The search visits components, so an object is counted at its first one alone;
            // otherwise a copy with three components would count three times. Matching the start
            // of the name also finds copies with something added to it.
            count += component.Name().starts_with(name) && &component == component.Object().Components()[0].get();
            return false;
        });
        return count;
    }

    CharacterInfo* Info = nullptr;
    CharacterGraphicsController* Graphics = nullptr;
    CharacterMotor* Motor = nullptr;
    Engine::Animator* Animator = nullptr;
    // Initialized before the constructor's body runs, which already hands it to PrepareForRun.
    const std::shared_ptr<const Hoverboard> MainBoard = std::make_shared<Hoverboard>();
};

}  // namespace QARVO::Dunrail
