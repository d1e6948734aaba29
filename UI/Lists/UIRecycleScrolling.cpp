/*
 * Keeps a slot in the layout for the items of a provider, but an element only in those slots that
 * lie in the safe zone. NotifyNewData makes slots when the count changes and otherwise refreshes
 * what is there; UpdateRecycleScrolling then frees slots that left the zone and fills those that
 * entered it, with elements from a pool. A provider must be set first. Its calls may change the
 * list, so loops over the slots read the size at each step and hold their own reference to a slot.
 */
#include "UI/Lists/UIRecycleScrolling.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "UI/Lists/UIRecycleScrollingElement.h"
#include "UI/Looks/UIExtensions.h"

namespace QARVO::Dunrail {

using Components::PoolManager;
using Components::SpawnPool;

void UIRecycleScrolling::OnCreated() {
    // Both may be left out in content: the scroll view is then sought on this object, and the pool
    // found or added there.
    if (!_scrollRect)
        _scrollRect = Object().Find<Engine::ScrollView>();
    if (!_elementSpawnPool)
        _elementSpawnPool = Object().GetOrAdd<SpawnPool>();
}
void UIRecycleScrolling::OnEnabled() {
    // Scrolling only marks the list, so many events in one frame cost a single update.
    if (_scrollRect)
        _scrolled = _scrollRect->ValueChanged.Subscribe({this, [this](Engine::Vec2) {
                                                             if (_updateMode == UIRecycleScrollingUpdateMode::OnScroll)
                                                                 _isDirty = true;
                                                         }});
}
void UIRecycleScrolling::OnDisabled() { _scrolled = {}; }

void UIRecycleScrolling::OnRemoved() {
    // Elements go first: slots come from a pool for all lists, and would take them along into another one.
    CleanupElements(true);
    if (_elementSpawnPool)
        _elementSpawnPool->WipeSpawnPool();
}

void UIRecycleScrolling::OnLateUpdate() {
    // Without a scroll view nothing would report scrolling, so the list updates every frame
    // instead.
    if (_updateMode == UIRecycleScrollingUpdateMode::OnScroll && !_scrollRect)
        _updateMode = UIRecycleScrollingUpdateMode::OnFrameEnd;
    if (_isDirty || _updateMode == UIRecycleScrollingUpdateMode::OnFrameEnd)
        UpdateRecycleScrolling();
}

// New data

void UIRecycleScrolling::NotifyNewData(bool markAsDirty) {
    if (!_provider)
        return Engine::LogWarning("[UIRecycleScrolling] No Provider Set (\"" + Name() + "\")");
    if (markAsDirty)
        _isDirty = true;
    const int count = _provider->GetNumberOfChildren(*this);
    // The same count keeps the slots and only refreshes them; any other count starts over with new
    // ones.
    if (count == std::ssize(_recycleScrollingSlots))
        return NotifyDataReordered();

    CleanupElements(true);
    // Items that fail the check get an empty reference, so that a slot's place in the list stays
    // its index.
    for (int index = 0; index < count; ++index)
        _recycleScrollingSlots.push_back(IsValid(index) ? MakeSlot(index) : Engine::Ref<UIRecycleScrollingSlot>());
}

bool UIRecycleScrolling::IsValid(int index) const {
    auto& list = const_cast<UIRecycleScrolling&>(*this);
    if (!_provider->GetElementParent(list, index)) {
        Engine::LogWarning("[UIRecycleScrolling] No valid parent for element " + std::to_string(index));
        return false;
    }
    const auto original = _provider->GetElementTemplate(list, index);
    if (!original || !original->LayoutElement()) {
        Engine::LogWarning("[UIRecycleScrolling] No valid element template for element " + std::to_string(index));
        return false;
    }
    return true;
}

// The slot takes the template's layout and so holds the room for an element that isn't there yet.
Engine::Ref<UIRecycleScrollingSlot> UIRecycleScrolling::MakeSlot(int index) {
    const auto made = PoolManager::Spawn(_scrollingSlotTemplate->Object());
    const auto slot = made ? made->Find<UIRecycleScrollingSlot>() : Engine::Ref<UIRecycleScrollingSlot>();
    if (!slot)
        return {};
    made->SetName("RecycleSlot - Item " + std::to_string(index));
    made->GetTransform().SetParent(_provider->GetElementParent(*this, index), false);
    slot->ElementTemplate = _provider->GetElementTemplate(*this, index);
    UIExtensions::CopyLayout(*slot->LayoutElement(), *slot->ElementTemplate->LayoutElement());
    return slot;
}

// An unchanged template lets the element stay and only fills it anew. A changed one brings its
// layout to the slot, and a filled slot swaps its element; empty slots wait for the next update.
void UIRecycleScrolling::NotifyDataReordered() {
    for (int index = 0; index < std::ssize(_recycleScrollingSlots); ++index) {
        const auto slot = _recycleScrollingSlots[index];
        if (!slot)
            continue;
        const auto original = _provider->GetElementTemplate(*this, index);
        if (original == slot->ElementTemplate) {
            if (slot->IsFilled())
                _provider->BuildElement(*slot->Element, index);
            continue;
        }
        slot->ElementTemplate = original;
        if (original && original->LayoutElement())
            UIExtensions::CopyLayout(*slot->LayoutElement(), *original->LayoutElement());
        if (slot->IsFilled()) {
            FreeSlot(*slot, true);
            FillSlot(*slot, index);
        }
    }
}

void UIRecycleScrolling::RefreshElements() {
    // Whoever fills an element may change the list.
    for (int index = 0; index < std::ssize(_recycleScrollingSlots); ++index)
        if (const auto slot = _recycleScrollingSlots[index]; slot && slot->IsFilled())
            _provider->BuildElement(*slot->Element, index);
}

// Without cleanupSlots the empty slots stay and keep the length of the list.
void UIRecycleScrolling::CleanupElements(bool cleanupSlots) {
    for (std::size_t i = 0; i < _recycleScrollingSlots.size(); ++i) {
        const auto slot = _recycleScrollingSlots[i];
        if (!slot)
            continue;
        FreeSlot(*slot, cleanupSlots);
        if (cleanupSlots)
            PoolManager::Despawn(slot->Object());
    }
    if (cleanupSlots)
        _recycleScrollingSlots.clear();
}

void UIRecycleScrolling::RemoveSpecificSlot(int slotIndex) {
    if (slotIndex < 0 || slotIndex >= std::ssize(_recycleScrollingSlots))
        return;
    const auto slot = std::exchange(_recycleScrollingSlots[slotIndex], {});
    if (!slot)
        return;
    FreeSlot(*slot, true);
    PoolManager::Despawn(slot->Object());
}

// What can be seen

void UIRecycleScrolling::UpdateRecycleScrolling() {
    if (!_provider)
        return;
    // Cleared first, so that a mark set while elements are filled leads to another update.
    _isDirty = false;
    Engine::LayoutAllNow();  // slots made in this call all lie on one spot until then
    if (_safeZoneArea) {
        UIExtensions::GetWorldRectNoAlloc(*_safeZoneArea, _reusableCornersArray, _safeZoneWorldRect);
        if (Engine::Input::AreKeysAtHand()) {  // arrows lead to the next row, too
            // Adds half the zone's size on each side: (0, 0) to (800, 600) becomes (-400, -300) to
            // (1200, 900).
            const Engine::Vec2 around = (_safeZoneWorldRect.max - _safeZoneWorldRect.min) * 0.5f;
            _safeZoneWorldRect = {_safeZoneWorldRect.min - around, _safeZoneWorldRect.max + around};
        }
    }
    // Freeing comes before filling, so that elements which just left the zone can serve the slots
    // that entered it. Cleanup may shorten the list, hence the second look at its size.
    for (std::size_t i = _recycleScrollingSlots.size(); i-- > 0;)
        if (i < _recycleScrollingSlots.size())
            if (const auto slot = _recycleScrollingSlots[i]; slot && slot->IsFilled() && !IsInsideSafeZone(*slot))
                FreeSlot(*slot, false);
    for (int i = 0; i < std::ssize(_recycleScrollingSlots); ++i)
        if (const auto slot = _recycleScrollingSlots[i]; slot && !slot->IsFilled() && IsInsideSafeZone(*slot))
            FillSlot(*slot, i);
}

// Without a zone every slot counts as inside, so all get filled.
bool UIRecycleScrolling::IsInsideSafeZone(const UIRecycleScrollingSlot& slot) {
    if (_ignoreSafeZone || !_safeZoneArea)
        return true;
    // Looks at one point only: cheaper, but a slot partly in view counts as outside when its
    // position is.
    if (_doSimpleSafeZoneCheck) {
        const Engine::Vec3 place = slot.GetTransform().Position();
        return _safeZoneWorldRect.Contains({place.x, place.y});
    }
    UIExtensions::GetWorldRectNoAlloc(*slot.GetTransform().Rectangle(), _reusableCornersArray, _reusableSlotRect);
    const auto &a = _reusableSlotRect, &b = _safeZoneWorldRect;
    // Overlap is needed, not mere touching: a slot from y 600 to 700 is outside a zone that ends
    // at 600.
    return a.min.x < b.max.x && a.max.x > b.min.x && a.min.y < b.max.y && a.max.y > b.min.y;
}

// Expects an empty slot; an element already in it would be overwritten without going back to the
// pool.
void UIRecycleScrolling::FillSlot(UIRecycleScrollingSlot& slot, int index) {
    const auto original = _provider->GetElementTemplate(*this, index);
    if (!original || !_elementSpawnPool)
        return;
    slot.LayoutElement()->SetEnabled(false);
    const auto element = _elementSpawnPool->Spawn(*original, &slot.GetTransform());
    if (element) {
        Engine::RectTransform& place = *element->GetTransform().Rectangle();
        // Stretches the element over the whole slot, whatever place it had in its last use.
        place.SetAnchorMin({0.0f, 0.0f});
        place.SetAnchorMax({1.0f, 1.0f});
        place.SetLowerOffset({});
        place.SetUpperOffset({});
        place.GetTransform().SetLocalPosition({});
        // Runs once in an element's life, before its first BuildElement, and not at each reuse.
        if (!std::exchange(element->IsInitialized, true))
            element->InitializeElement();
        _provider->BuildElement(*element, index);
    }
    slot.LayoutElement()->SetEnabled(true);
    // Comes after the filling, so that an element the pool hands out inactive doesn't appear with
    // old data.
    if (element)
        element->Object().SetActive(true);
    slot.Element = element;
}

void UIRecycleScrolling::FreeSlot(UIRecycleScrollingSlot& slot, bool reparent) {
    const auto element = slot.Element;
    if (!element)
        return;
    slot.LayoutElement()->SetEnabled(false);
    element->CleanupElement();
    slot.LayoutElement()->SetEnabled(true);
    slot.Element = {};
    // CleanupElement may have destroyed the element, so the reference is looked at again.
    if (!_elementSpawnPool || !element)
        return;
    _elementSpawnPool->Despawn(element->Object());
    // A slot that goes away or changes its template must not keep the old element as a child.
    if (reparent && element)
        element->GetTransform().SetParent(&_elementSpawnPool->GetTransform(), false);
}

void Describe(Engine::TypeBuilder<UIRecycleScrollingElement>& type) {
    type.Base<Engine::Component>().Field<&UIRecycleScrollingElement::_layoutElement>();
}
void Describe(Engine::TypeBuilder<UIRecycleScrollingSlot>& type) {
    type.Base<Engine::Component>().Field<&UIRecycleScrollingSlot::_layoutElement>();
}
// The three optional fields are those the list can do without or find for itself; the slot
// template isn't one, as MakeSlot needs it.
void Describe(Engine::TypeBuilder<UIRecycleScrolling>& type) {
    using Engine::MayBeNone;
    type.Base<Engine::Component>()
        .Field<&UIRecycleScrolling::_scrollRect>(MayBeNone())
        .Field<&UIRecycleScrolling::_updateMode>()
        .Field<&UIRecycleScrolling::_safeZoneArea>(MayBeNone())
        .Field<&UIRecycleScrolling::_doSimpleSafeZoneCheck>()
        .Field<&UIRecycleScrolling::_elementSpawnPool>(MayBeNone())
        .Field<&UIRecycleScrolling::_scrollingSlotTemplate>()
        .Field<&UIRecycleScrolling::_ignoreSafeZone>();
}
static const Engine::Described<UIRecycleScrollingElement> uIRecycleScrollingElement;
static const Engine::Described<UIRecycleScrollingSlot> slot;
static const Engine::Described<UIRecycleScrolling> list;

}  // namespace QARVO::Dunrail
