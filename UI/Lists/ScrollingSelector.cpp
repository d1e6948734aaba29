/*
 * Runs a vertical picker: turns drags, taps and steps into one selected index and brings that
 * entry into the frame. Begin and end of a drag only set flags; OnLateUpdate waits until the list
 * has slowed down, selects the nearest entry and starts the tween, which also carries out
 * SnapToElement. Entries pass their drags to the selector and its scroll view. Setup must come
 * first, since it measures the entry height on which positions rest.
 */
#include "UI/Lists/ScrollingSelector.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "UI/Lists/UIRecycleScrolling.h"

namespace QARVO::Dunrail {

using Engine::PointerEvent;
using Engine::Vec2;

void ScrollingSelector::OnCreated() {
    _scrollRect->ValueChanged.Add({this, [this](Vec2) { RefreshElementAnimations(); }});
}

Engine::Task<void> ScrollingSelector::Setup(int numberOfElements, BuildElementCallback buildElementCallback,
                                            int firstSelectedIndex) {
    const Engine::Ref<ScrollingSelector> self = *this;
    _buildElementCallback = std::move(buildElementCallback);
    _numberOfElements = numberOfElements;
    _recycleScrolling->SetProvider(*this);
    _recycleScrolling->NotifyNewData(true);
    _elementHeight = _selectedElementFrame->Size().y;
    // The new slots need a layout before the content's height, on which PositionOf rests, is
    // right.
    co_await Engine::Delay(DelayForScrollSetupMS);
    if (!self)
        co_return;  // the screen was closed meanwhile
    SnapToElementImmediate(firstSelectedIndex);
    RefreshElementAnimations();
    // Comes last, so that the first selection isn't reported as the player's.
    _setupCompleted = true;
}

// Selecting

void ScrollingSelector::SetSelectedElementIndex(int index) {
    _selectedElementIndex = index;
    _selectedIndexChanged.Raise(index);
    if (_setupCompleted)
        _selectedIndexChangedByUser.Raise(index);
}
// Moves nothing itself: with _isSnapping set and the old tween gone, the next OnLateUpdate starts
// a new one towards index.
void ScrollingSelector::SnapToElement(int index) {
    SetSelectedElementIndex(index);
    _isSnapping = true;
    KillCurrentSnap();
}
void ScrollingSelector::SnapToElementImmediate(int index) {
    SetSelectedElementIndex(index);
    _scrollRect->SetNormalizedPosition({_scrollRect->NormalizedPosition().x, PositionOf(index)});
    // The jump brings other slots into view; this fills them at once instead of in the list's next
    // late update.
    _recycleScrolling->UpdateRecycleScrolling();
}
void ScrollingSelector::SelectPrevious() {
    if (_selectedElementIndex > 0)
        SnapToElement(_selectedElementIndex - 1);
}
void ScrollingSelector::SelectNext() {
    if (_selectedElementIndex < _numberOfElements - 1)
        SnapToElement(_selectedElementIndex + 1);
}

void ScrollingSelector::OnBeginDrag() {
    _isDirty = true;
    _isDragging = true;
    // Left on, it would start a tween to the old entry while the released list still rolls.
    _isSnapping = false;
    KillCurrentSnap();
}
void ScrollingSelector::OnEndDrag() { _isDragging = false; }
void ScrollingSelector::KillCurrentSnap() {
    if (_snapTween)
        _snapTween->Kill();
    // An empty _snapTween is what lets OnLateUpdate start the next one.
    _snapTween.reset();
}

void ScrollingSelector::OnLateUpdate() {
    // After the release the list may roll on; the nearest entry is chosen only once it is slower
    // than the threshold.
    if (_isDirty && !_isDragging && std::abs(_scrollRect->Velocity().y) < _snapVelocityThreshold) {
        _isDirty = false;
        SetSelectedElementIndex(FindNearestToFrame());
        _isSnapping = true;
    }
    if (_selectedElementIndex < 0 || _isDragging || !_isSnapping || _snapTween)
        return;
    Engine::ScrollView& view = *_scrollRect;
    _snapTween = Engine::TweenValue<float>(
        view, [&view] { return view.NormalizedPosition().y; },
        [&view](float y) { view.SetNormalizedPosition({view.NormalizedPosition().x, y}); },
        PositionOf(_selectedElementIndex), _snapTime);
}

/// An entry's place among the content's children is its index.
int ScrollingSelector::FindNearestToFrame() const {
    const Engine::Transform& content = _scrollRect->Content()->GetTransform();
    const Engine::Vec3 frame = _selectedElementFrame->GetTransform().Position();
    int nearest = -1;
    float least = 0.0f;
    // Children without an active slot are skipped but still counted, so that i stays the entry's
    // index.
    for (int i = 0; i < content.ChildCount(); ++i) {
        const auto slot = content.Child(i).Object().Find<UIRecycleScrollingSlot>(Engine::Scope::ActiveTree);
        if (!slot)
            continue;
        const Engine::Vec3 way = slot->GetTransform().Position() - frame;
        // Squared distances are enough to compare. On a tie the lower index stays, and the first
        // slot found is taken whatever its distance.
        if (const float distance = Dot(way, way); nearest < 0 || distance < least) {
            nearest = i;
            least = distance;
        }
    }
    return nearest;
}
// The first entry is at 1, the last at 0. With 10 entries 100 high the content is 1000 and way
// 900: index 3 gives 1 - 300 / 900 = 0.67. This holds for entries of equal height without gaps.
// Content no higher than one entry has no way to scroll and gives 1, which also avoids dividing by
// 0.
float ScrollingSelector::PositionOf(int index) const {
    const float way = _scrollRect->Content()->Size().y - _elementHeight;
    return way > 0.0f ? 1.0f - _elementHeight * static_cast<float>(index) / way : 1.0f;
}
void ScrollingSelector::RefreshElementAnimations() {
    const Engine::Transform& content = _scrollRect->Content()->GetTransform();
    const Engine::Vec3 frame = _selectedElementFrame->GetTransform().Position();
    for (int i = 0; i < content.ChildCount(); ++i)
        if (const auto entry = content.Child(i).Object().Find<ScrollingSelectorElement>(Engine::Scope::ActiveTree))
            entry->SetDistanceFromCenter(Length(entry->GetTransform().Position() - frame));
}

// What the list asks

int ScrollingSelector::GetNumberOfChildren(UIRecycleScrolling&) { return _numberOfElements; }
Engine::Transform* ScrollingSelector::GetElementParent(UIRecycleScrolling&, int) { return _elementsRoot.Get(); }
Engine::Ref<UIRecycleScrollingElement> ScrollingSelector::GetElementTemplate(UIRecycleScrolling&, int) {
    return _entryTemplate;
}
// Other kinds of element are still built by the callback, but get no tap. The index is fixed here,
// so an element reused for another row must come through BuildElement again.
void ScrollingSelector::BuildElement(UIRecycleScrollingElement& element, int index) {
    if (auto* const entry = dynamic_cast<ScrollingSelectorElement*>(&element))
        entry->Initialize(*this, [self = Engine::Ref(*this), index] {
            if (self)
                self->SnapToElement(index);
        });
    if (_buildElementCallback)
        _buildElementCallback(element, index);
}

// An entry

void ScrollingSelectorElement::Initialize(Engine::Ref<ScrollingSelector> owner,
                                          std::function<void()> selectedCallback) {
    _owner = std::move(owner);
    _selectedCallback = std::move(selectedCallback);
}
void ScrollingSelectorElement::Select() {
    if (const auto callback = _selectedCallback)  // a copy: it may fill this element anew
        callback();
}
void ScrollingSelectorElement::SetDistanceFromCenter(float distance) {
    if (_animator)
        _animator->SetFloat(_animationBlendParameter, distance);
}

void ScrollingSelectorElement::OnPointerEnter(const PointerEvent&) {
    _isPointerOnTop = true;
    // A press counts only if down and up happen without leaving the entry in between.
    _isPressed = false;
}
void ScrollingSelectorElement::OnPointerExit(const PointerEvent&) {
    _isPointerOnTop = false;
    _isPressed = false;
}
void ScrollingSelectorElement::OnPointerDown(const PointerEvent& event) {
    if (!_isPointerOnTop)
        return;
    _isPressed = true;
    _dragStartPosition = event.position;
}
void ScrollingSelectorElement::OnPointerUp(const PointerEvent& event) {
    // A press at (100, 100) released at (130, 140) moved exactly 50 and is still a tap; anything
    // farther is not.
    if (_isPointerOnTop && _isPressed && Length(event.position - _dragStartPosition) <= _interactionChangeThreshold)
        Select();
}
void ScrollingSelectorElement::OnBeginDrag(const PointerEvent& event) {
    if (!_owner)
        return;
    // The selector goes first, so that a running snap is killed before the view starts to follow
    // the pointer.
    _owner->OnBeginDrag();
    _owner->ScrollRect()->OnBeginDrag(event);
}
void ScrollingSelectorElement::OnDrag(const PointerEvent& event) {
    if (_owner)
        _owner->ScrollRect()->OnDrag(event);
}
void ScrollingSelectorElement::OnEndDrag(const PointerEvent& event) {
    if (!_owner)
        return;
    _owner->OnEndDrag();
    _owner->ScrollRect()->OnEndDrag(event);
}

// Lists the fields set in content; running state such as _isDirty stays out.
void Describe(Engine::TypeBuilder<ScrollingSelector>& type) {
    type.Base<Engine::Component>()
        .Field<&ScrollingSelector::_scrollRect>()
        .Field<&ScrollingSelector::_recycleScrolling>()
        .Field<&ScrollingSelector::_elementsRoot>()
        .Field<&ScrollingSelector::_entryTemplate>()
        .Field<&ScrollingSelector::_selectedElementFrame>()
        .Field<&ScrollingSelector::_snapVelocityThreshold>()
        .Field<&ScrollingSelector::_snapTime>()
        .Field<&ScrollingSelector::_selectedIndexChanged>()
        .Field<&ScrollingSelector::_selectedIndexChangedByUser>()
        .Operation("SelectPrevious", &ScrollingSelector::SelectPrevious)
        .Operation("SelectNext", &ScrollingSelector::SelectNext);
}
void Describe(Engine::TypeBuilder<ScrollingSelectorElement>& type) {
    type.Base<UIRecycleScrollingElement>()
        .Field<&ScrollingSelectorElement::_animator>(Engine::MayBeNone())
        .Field<&ScrollingSelectorElement::_animationBlendParameter>();
}
static const Engine::Described<ScrollingSelector> selector;
static const Engine::Described<ScrollingSelectorElement> element;

}  // namespace QARVO::Dunrail
