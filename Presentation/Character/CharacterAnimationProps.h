#pragma once

#include "Engine/Component.h"
#include "Presentation/Animation/CharacterAnimationEvents.h"
#include "Presentation/Character/BlendShapeListener.h"
#include "Presentation/Character/CharacterGraphics.h"

#include <vector>

namespace QARVO::Dunrail {

class ModelAttachPointType;

/// One thing on one bone.
class CharacterAnimationProp final : public Engine::Component, public ICharacterAnimationProp {
public:
    void Initialize(CharacterGraphics& graphics) override;
    void Refresh(CharacterGraphics& /*graphics*/) override {}
    void Cleanup() override;

    // For events of scenes and animations.
    void AttachToAttachPoint();
    void Detach();
    void ResetTransform();

private:
    friend void Describe(Engine::TypeBuilder<CharacterAnimationProp>& type);
    Engine::Transform& MovedPart() const;

    // Set in content.
    Engine::Ref<ModelAttachPointType> _attachPoint;
    Engine::Ref<Engine::Transform> _root;  // what moves; the object itself when empty

    Engine::Ref<Engine::Transform> _attachPointTransform;
    Engine::Ref<Engine::Transform> _originalParent;
};

/// Speaks for all props below it. Nothing uses it yet.
class CharacterAnimationPropSet final : public Engine::Component, public ICharacterAnimationProp {
public:
    void Initialize(CharacterGraphics& graphics) override;
    void Refresh(CharacterGraphics& graphics) override;
    void Cleanup() override;

private:
    std::vector<Engine::Ref<ICharacterAnimationProp>> _props;
};

/// Hears the events of the character's animations.
class PropAnimationEventListener final : public Engine::Component,
                                         public ICharacterAnimationProp,
                                         public ICharacterAnimationEventListener {
public:
    void Initialize(CharacterGraphics& graphics) override { Refresh(graphics); }
    void Refresh(CharacterGraphics& graphics) override;
    void Cleanup() override {}
    void OnEventTriggered(const Engine::Ref<CharacterAnimationEventType>& eventType) override;

private:
    friend void Describe(Engine::TypeBuilder<PropAnimationEventListener>& type);

    std::vector<CharacterAnimationEventHandler> _eventHandlers;  // set in content
};

/// Has its mesh follow the character's face. Nothing uses it yet.
class PropBlendShapeListener final : public BlendShapeListener, public ICharacterAnimationProp {
public:
    void Initialize(CharacterGraphics& graphics) override { Refresh(graphics); }
    void Refresh(CharacterGraphics& graphics) override { AssignController(graphics.BlendShapeControlTransform()); }
    void Cleanup() override {}
};

}  // namespace QARVO::Dunrail
