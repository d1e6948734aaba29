#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine

namespace QARVO::Dunrail {

class UIElementSpawner;

/// The dot that stands for one page.
class PageIndicator : public Engine::Component {
public:
    Engine::Event<> OnClicked;

    void SetNoPageSelected();
    void SetCurrent(bool current);
    void AnimateSelect(float delta);  // 0 to 1
    void AnimateDeselect(float delta);
    void OnIndicatorClicked();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<PageIndicator>& type);
    void Show(Engine::Color color);

    // Set in content.
    Engine::Ref<Engine::Image> _image;              // either of the two
    Engine::Ref<Engine::CanvasGroup> _canvasGroup;  // takes only the colours' opacity
    Engine::Color _currentPageColor{0.0f, 0.0f, 0.0f, 1.0f};
    Engine::Color _defaultColor{0.0f, 0.0f, 0.0f, 1.0f};
    Engine::Color _noPageSelectedColor{0.0f, 0.0f, 0.0f, 1.0f};
};

/// A row of dots that tells which page is shown.
class PaginationWidget final : public Engine::Component {
public:
    enum class HideMode {
        Disable,   // no dots at all
        Deselect,  // dots of which none is on
    };

    Engine::Event<int> OnPageIndicatorClicked;
    Engine::Signal<PageIndicator&, int> OnPageIndicatorBuilt;

    void SetData(int pages, int currentPage);         // adds to the dots that there are
    int CurrentPage() const { return _currentPage; }  // -1: none
    void SetCurrentPage(int page);
    void Show();
    void Hide();
    /// While pages slide: by how much the next one is in sight already, below 0 the previous one. With
    /// `cycle`, the first follows the last.
    void AnimatePageTransition(float delta, bool cycle);

private:
    friend void Describe(Engine::TypeBuilder<PaginationWidget>& type);
    void Refresh();

    // Set in content.
    Engine::Ref<UIElementSpawner> _uiElementSpawner;
    Engine::Ref<PageIndicator> _indicatorTemplate;
    HideMode _hideMode = HideMode::Disable;

    std::vector<Engine::Ref<PageIndicator>> _pages;
    int _currentPage = -1;
};

}  // namespace QARVO::Dunrail
