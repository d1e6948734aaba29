#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace QARVO::Dunrail {

class NavigationContext;
class Slice;
class Transition;

/// Makes slices from their templates, and keeps those on the screen in a stack.
///
/// Each stands far from the others, before cameras of its own, so that none sees another. The frontmost one is drawn
/// last. One transition runs for each slice at a time. A slice whose own code fails is logged, and the screen goes on:
/// a navigation that never ends would lock the game.
class SliceManager final : public Engine::Component {
public:
    using Done = std::function<void()>;
    static Engine::Event<Engine::Ref<Slice>>& OnSliceViewFullyShown();  // of all slices

    void ShowSlice(const Engine::Ref<Slice>& slice, std::shared_ptr<Transition> transition,
                   std::shared_ptr<NavigationContext> navigationContext, Done onTransitionDone);
    void HideSlice(const Engine::Ref<Slice>& slice, std::shared_ptr<Transition> transition, Done onClosed);

    Engine::Ref<Slice> GetActiveSlice(const std::string& sliceName) const;
    Engine::Ref<Slice> GetActiveSliceIfContains(const std::string& sliceName) const;  // in any case of letters
    void AddAllActiveSlices(std::vector<Engine::Ref<Slice>>& list) const;             // back to front

    void UpdateSliceNavigationContext(const Engine::Ref<Slice>& slice, std::shared_ptr<NavigationContext> context);
    void ViewFullyShown(const std::string& sliceName, std::shared_ptr<NavigationContext> context);

    void SendToFront(const Engine::Ref<Slice>& slice);
    void SendToBack(const Engine::Ref<Slice>& slice);
    void PutInSpot(const Engine::Ref<Slice>& slice, int spot);
    void PutBehindOf(const Engine::Ref<Slice>& slice, const Engine::Ref<Slice>& otherSlice);
    void PutInFrontOf(const Engine::Ref<Slice>& slice, const Engine::Ref<Slice>& otherSlice);
    void UpdateRendering();  // lays the stack out

    void ClearSliceCache();

    void SetSliceRoot(Engine::Ref<Engine::SceneObject> root) { _sliceRoot = std::move(root); }

protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<SliceManager>& type);

    Engine::Ref<Slice> GetSlice(const Slice& original);
    void DoSliceTransition(const Engine::Ref<Slice>& slice, std::shared_ptr<Transition> transition, Done onDone);
    int IndexOf(const Engine::Ref<Slice>& slice) const;  // -1: it isn't active
    void Move(const Engine::Ref<Slice>& slice, int to);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _sliceRoot;  // below which all of them stand
    int _renderingDepthStartAt = 10;              // of the backmost camera
    float _offsetBetweenSlices = 5000.0f;         // wider than any slice

    int _sliceIdentifier = 0;
    std::vector<Engine::Ref<Slice>> _sliceCache;                                       // hidden ones, the newest last
    std::vector<Engine::Ref<Slice>> _activeSlices;                                     // the frontmost last
    std::unordered_map<std::int32_t, std::shared_ptr<Transition>> _activeTransitions;  // by the slice's id
};

}  // namespace QARVO::Dunrail
