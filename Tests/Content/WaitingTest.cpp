#include "Components/VisualStateMachine/State.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Types.h"
#include "Tests/TestWorld.h"

#include <fstream>
#include <functional>
#include <set>
#include <unordered_map>

namespace fs = std::filesystem;

namespace QARVO::Dunrail {
namespace {

/// Components, data objects and behaviours of states that neither content nor other code names: other ways to what the
/// game does already, tools for designers, and what would be unfair. They wait for somebody who needs them, and whoever
/// wants to understand the game can pass them by.
const std::set<std::string_view> waiting{
    // Ads
    "AdAdapterList",
    "IsPayingUserConditional",
    // Analytics
    "EditorProviderConfiguration",
    // App
    "AgeScrollEntry",
    "BreadcrumbNotificationNodeMultiplePaths",
    "DunrailBootstrapItemAsyncComposite",
    "UILocalized",
    "UIUnlocalized",
    // Components
    "AnimationClipEventType",
    "AnimationClipEventTypeLoader",
    "BaseAnimationEventType",
    "EventTypeLoader",
    "ExecuteEventType",
    "LifecycleEventType",
    "ParticleSystemEventType",
    "ParticleSystemRecycler",
    "PreRuntimePoolItem",
    "TemplateInstantiationBehaviour",
    "ValidatedDataContainer",
    "VisualEffectEventType",
    // DevTools
    "RunDebugSystem",
    "ScreenshotTaker",
    "TouchConsoleIntializer",
    // Engine
    "RigidBody",
    "RigidBody2D",
    "TimelinePlayer",
    // Foundation
    "AdvancedQualitySceneObjectToggler",
    "AnimationClipPlayer",
    "AnimationEventChannel",
    "AnimatorEventRaiser",
    "AudioFader",
    "BoolConditionalExpression",
    "BoolVariableChangeListener",
    "CameraFovScreenAspectAdjuster",
    "ConditionalTrigger",
    "DeviceQualityLowPolySwapper",
    "FinalizeBehaviour",
    "FloatVariableChangeListener",
    "IntVariableChangeListener",
    "MainCameraController",
    "QualityAnimatorToggler",
    "SceneObjectRuntimeSet",
    "SceneObjectRuntimeSetElement",
    "SetActiveComponent",
    "SetLoopRandomIntParameterBehaviour",
    "SetRandomFloatParameterBehaviour",
    "SetRandomIntParameterBehaviour",
    "SingletonInScenes",
    "TickableScheduler",
    "Vector3Variable",
    // Presentation
    "AnimatedTeleportEffectController",
    "AnimationEventBridge",
    "AnimatorBoolSetter",
    "BaseHoverboardVariationConfig",
    "CameraZone",
    "CameraZoneDetector",
    "CharacterAnimationPropSet",
    "CharacterCapsuleAnimations",
    "ChoseModel",
    "ColorChangingMenuTeleportEffectController",
    "ColorChangingTeleportEffectController",
    "FixedTransform",
    "HoverboardMenuVariationConfig",
    "HoverboardRunVariationConfig",
    "HoverboardSet",
    "HoverboardThumbnailVariationConfig",
    "MeshAnimation",
    "MeshCombineGroup",
    "MeshMorpher",
    "OcclusionPlane",
    "PickupGlow",
    "PropBlendShapeListener",
    "RunnerCameraConfig",
    "RunnerCameraController",
    "SetParticleSpeed",
    "SimpleParticleEffectsController",
    "SimpleWarpsMenuTeleportEffectController",
    "StoryboardClip",
    "StoryboardTrack",
    "TextureOffsetAnimation",
    "ThemeEffectFollowPlayer",
    "TrailRendererController",
    "VariableAnimationSelector",
    "WaitAndTrigger",
    // RunnerCore
    "BlockRaiser",
    "BulletTimeInitiator",
    "CharacterAbilityTracker",
    "EntityChildCollider",
    "HoverboardTutorialHandler",
    "MagnetSystem",
    "MagneticEntity",
    "NestedEntityController",
    "ProximityTrigger",
    "QarvoInputHandler",
    "RandomLane",
    "Snappable",
    "SpeedPad",
    "StumbleTrigger",
    "ThemedAssetRandomizerController",
    "ToolboxTemplate",
    "TransformRandomizer",
    "TreadmillPad",
    // Screens
    "CityIconConfiguration",
    "CityRewardContainer",
    "FramedAvatarShopWidget",
    "MenuLightningEffect",
    "MenuModelOffsetSync",
    "ModularBackgroundContext",
    "ModularBackgroundSlice",
    "PowerupModelView",
    "RewardItemWidgetSeparateText",
    // UI
    "AlphaPropagator",
    "AnimationPropagator",
    "AnimatorTransitionConfig",
    "AnimatorTransitionTrigger",
    "ClickCatcher",
    "CopyRect",
    "CopyTextWidget",
    "DelayedAnimationTrigger",
    "DropdownOverrideHelper",
    "FillFollower",
    "FlipEffect",
    "GradientEffect",
    "HitBox",
    "IconCollection",
    "RepeatQuadImageEffect",
    "SafeAreaProfiles",
    "ScaleRotationPropagator",
    "SliceEventTrigger",
    "SlicePanel",
    "StateSwitcher",
    "TabController",
    "TabbedNavigation",
    "TemplateLinkBreaker",
    "UIMask",
    "UINavigationBehaviour",
    "UINavigationGoBackBehaviour",
    "UIShineMaterialModifier",
};

void ForWordsOf(const fs::path& file, const std::function<void(const std::string&)>& visit) {
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        if (file.extension() != ".json")
            line.resize(std::min(line.size(), line.find("//")));  // a comment uses nothing
        std::string word;
        for (const char each : line + ' ')
            if (std::isalnum(static_cast<unsigned char>(each)) || each == '_')
                word += each;
            else if (!word.empty())
                visit(std::exchange(word, {}));
    }
}

/// All words of the game's content, and those of its code that stand in more than the header and source of one class.
/// What a file adds to objects by itself counts, too.
class Named {
public:
    Named() {
        for (const auto& entry : fs::recursive_directory_iterator(Engine::ContentStore::ShippedFolder()))
            if (entry.path().extension() == ".json")
                ForWordsOf(entry.path(), [this](const std::string& word) { _named.insert(word); });
        for (const auto& folder : fs::directory_iterator(SOURCE_FOLDER))
            if (const std::string name = folder.path().filename();
                folder.is_directory() && std::isupper(static_cast<unsigned char>(name[0])) && name != "Tests")
                for (const auto& entry : fs::recursive_directory_iterator(folder))
                    if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h")
                        Read(entry.path());
    }
    bool IsOfGame(const std::string& type) const { return _described.contains(type); }  // tests have others
    bool Has(const std::string& word) const { return _named.contains(word); }

private:
    void Read(const fs::path& source) {
        const std::string home = fs::path(source).replace_extension();
        std::string last, beforeLast;  // "AddComponent<Gate>", or with a namespace between them
        ForWordsOf(source, [&](const std::string& word) {
            const auto follows = [&](const char* call) { return last == call || beforeLast == call; };
            if (_homes.try_emplace(word, home).first->second != home || follows("AddComponent"))
                _named.insert(word);
            if (follows("Described"))
                _described.insert(word);
            beforeLast = std::exchange(last, word);
        });
    }

    std::set<std::string> _named, _described;
    std::unordered_map<std::string, std::string> _homes;  // where a word was met first
};

TEST(Waiting, ForContentAreThesePieces) {
    const TestWorld world;
    const Named named;
    std::set<const Engine::TypeInfo*> used;
    for (const Engine::TypeInfo* const type : Engine::Types::All())
        if (named.Has(std::string(type->ShortName())))
            for (const Engine::TypeInfo* each = type; each; each = each->base)
                used.insert(each);
    const auto isPiece = [](const Engine::TypeInfo& type) {
        using Components::VisualStateMachine::Instance::StateBehaviour;
        return type.IsEngineObject() || type.DerivesFrom(Engine::Types::Of<Engine::AnimatorBehaviour>()) ||
               type.DerivesFrom(Engine::Types::Of<StateBehaviour>());
    };
    std::set<std::string_view> found;
    for (const Engine::TypeInfo* const type : Engine::Types::All())
        if (isPiece(*type) && !used.contains(type) && named.IsOfGame(std::string(type->ShortName())))
            found.insert(type->ShortName());

    for (const std::string_view piece : found)
        EXPECT_TRUE(waiting.contains(piece)) << "nothing uses " << piece << ": give it a place in Content/, or list it";
    for (const std::string_view piece : waiting)
        EXPECT_TRUE(found.contains(piece)) << piece << " waits no longer: take it off the list";
}

}  // namespace
}  // namespace QARVO::Dunrail
