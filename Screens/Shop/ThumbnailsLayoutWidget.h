#pragma once

#include "Engine/Component.h"
#include "GameData/Records/RewardItemData.h"

#include <vector>

namespace Engine {
class Camera;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

class RewardItemWidget;
class ThumbnailsColorReceiver;

/// How as many things as it is for are arranged: rows in a column, or columns in a row.
struct MixedLayoutConfig {
    bool StartWithRow = false;
    int ChildLayoutCount = 1;
    Engine::Ref<Engine::RectTransform> RowTemplate;  // these two may be none: the usual ones
    Engine::Ref<Engine::RectTransform> ColumnTemplate;
};

/// Small pictures of all that a bundle holds.
class ThumbnailsLayoutWidget final : public Engine::Component {
public:
    using Rewards = std::vector<Meta::Data::RewardItemData>;

    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot);
    void SetData(Rewards items);
    void Refresh();
    void Cleanup();

private:
    friend void Describe(Engine::TypeBuilder<ThumbnailsLayoutWidget>& type);
    void BuildGrid();

    // Set in content.
    Engine::Ref<Engine::Transform> _layoutRoot;
    Engine::Ref<RewardItemWidget> _rewardTemplate;
    Engine::Ref<Engine::RectTransform> _defaultColumnTemplate;
    Engine::Ref<Engine::RectTransform> _defaultRowTemplate;
    std::vector<MixedLayoutConfig> _layoutsPerItemCount;            // the first for one thing
    Engine::Ref<ThumbnailsColorReceiver> _thumbnailsColorReceiver;  // may be none

    Rewards _items;
    std::vector<Engine::Ref<RewardItemWidget>> _rewardItemWidgets;
    std::vector<Engine::Ref<Engine::Transform>> _itemParents;
    Engine::Ref<Engine::Camera> _renderCamera;
    Engine::Ref<Engine::Transform> _modelRoot;
};

}  // namespace QARVO::Dunrail
