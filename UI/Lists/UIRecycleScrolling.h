#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "UI/Lists/IRecycleScrollingProvider.h"

#include <array>
#include <vector>

namespace Engine {
class RectTransform;
class ScrollView;
}  // namespace Engine
namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

class UIRecycleScrollingSlot;

enum class UIRecycleScrollingUpdateMode {
    OnScroll,    // when the view has moved, or somebody asks
    OnFrameEnd,  // in each frame
    Manual,      // only when somebody asks
};

/// A long list of which only the visible rows exist.
///
/// Each item has a slot of its size in the scroll view's content, so that the content is as long as it should
/// be. Slots that can be seen hold an element from a pool, which the list's owner fills.
class UIRecycleScrolling final : public Engine::Component {
public:
    void SetProvider(Engine::Ref<IRecycleScrollingProvider> provider) { _provider = std::move(provider); }

    /// There is other data. Without the mark, rows appear with the next scrolling.
    void NotifyNewData(bool markAsDirty = true);
    void NotifyDataReordered();  // as many items as before, with other contents or templates
    void RefreshElements();
    void CleanupElements(bool cleanupSlots);
    void RemoveSpecificSlot(int slotIndex);  // leaves an empty entry; the others keep their index
    void UpdateRecycleScrolling();

    /// By item; none for one that has no slot.
    const std::vector<Engine::Ref<UIRecycleScrollingSlot>>& RecycleScrollingSlots() const {
        return _recycleScrollingSlots;
    }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnDisabled() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<UIRecycleScrolling>& type);

    bool IsValid(int index) const;
    Engine::Ref<UIRecycleScrollingSlot> MakeSlot(int index);
    void FillSlot(UIRecycleScrollingSlot& slot, int index);
    void FreeSlot(UIRecycleScrollingSlot& slot, bool reparent);
    bool IsInsideSafeZone(const UIRecycleScrollingSlot& slot);

    // Set in content.
    Engine::Ref<Engine::ScrollView> _scrollRect;  // none: that of its own object
    UIRecycleScrollingUpdateMode _updateMode = UIRecycleScrollingUpdateMode::OnScroll;
    Engine::Ref<Engine::RectTransform> _safeZoneArea;      // what counts as visible, mostly the view
    bool _doSimpleSafeZoneCheck = true;                    // by the slot's pivot alone, else by its whole rectangle
    Engine::Ref<Components::SpawnPool> _elementSpawnPool;  // none: that of its own object
    Engine::Ref<UIRecycleScrollingSlot> _scrollingSlotTemplate;
    bool _ignoreSafeZone = false;

    std::vector<Engine::Ref<UIRecycleScrollingSlot>> _recycleScrollingSlots;
    Engine::Ref<IRecycleScrollingProvider> _provider;
    Engine::Rect _safeZoneWorldRect;
    bool _isDirty = false;
    std::array<Engine::Vec3, 4> _reusableCornersArray;
    Engine::Rect _reusableSlotRect;
    Engine::Subscription _scrolled;
};

}  // namespace QARVO::Dunrail
