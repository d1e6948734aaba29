/*
 * Builds a row of dots through a spawner and colours them after the current page. _currentPage is
 * the state that the colours follow: SetCurrentPage changes it and Refresh paints the row again. A
 * click on a dot only raises an event with its page number and selects nothing by itself. While
 * pages slide, two dots are blended without a change of _currentPage, so the owner still has to
 * set the new page.
 */
#include "UI/Lists/PaginationWidget.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "UI/Lists/UIElementSpawner.h"

namespace QARVO::Dunrail {

void PageIndicator::OnCreated() { SetNoPageSelected(); }
void PageIndicator::Show(Engine::Color color) {
    // With both set, the image takes the colour and the group is left alone.
    if (_image)
        _image->SetColor(color);
    else if (_canvasGroup)
        _canvasGroup->SetAlpha(color.a);
}
void PageIndicator::SetNoPageSelected() { Show(_noPageSelectedColor); }
void PageIndicator::SetCurrent(bool current) { Show(current ? _currentPageColor : _defaultColor); }
void PageIndicator::AnimateSelect(float delta) {
    Show(Engine::LerpUnclamped(_defaultColor, _currentPageColor, Engine::Clamp01(delta)));
}
// The mirror of AnimateSelect: 0.25 shows the dot still at three quarters of the current page's
// colour.
void PageIndicator::AnimateDeselect(float delta) { AnimateSelect(1.0f - Engine::Clamp01(delta)); }
void PageIndicator::OnIndicatorClicked() { OnClicked.Raise(); }

void PaginationWidget::SetData(int pages, int currentPage) {
    SetCurrentPage(currentPage);
    for (int page = 0; page < pages; ++page) {
        const auto dot = _uiElementSpawner->Spawn(*_indicatorTemplate);
        if (!dot)
            continue;
        dot->OnClicked.RemoveAll();  // it may come from a pool, and have served others
        // The page is captured by value, so each dot reports the number it was built with.
        dot->OnClicked.Add({this, [this, page] { OnPageIndicatorClicked.Raise(page); }});
        OnPageIndicatorBuilt.Raise(*dot, page);
        _pages.push_back(dot);
    }
    // Needed even after SetCurrentPage above, which ran before the new dots were in the list and
    // does nothing if the page is the same.
    Refresh();
}
void PaginationWidget::SetCurrentPage(int page) {
    if (std::exchange(_currentPage, page) != page)
        Refresh();
}
void PaginationWidget::Refresh() {
    for (int page = 0; page < std::ssize(_pages); ++page) {
        const auto& dot = _pages[page];
        if (!dot)
            continue;
        // Only -1 gives the colour for no page. Another number without a dot leaves the whole row
        // in the default colour.
        if (_currentPage == -1)
            dot->SetNoPageSelected();
        else
            dot->SetCurrent(page == _currentPage);
    }
}

void PaginationWidget::Show() {
    if (_hideMode == HideMode::Disable)
        Object().SetActive(true);
}
void PaginationWidget::Hide() {
    // In the other mode the page is forgotten: Show does not bring it back, only a new
    // SetCurrentPage does.
    if (_hideMode == HideMode::Disable)
        Object().SetActive(false);
    else
        SetCurrentPage(-1);
}

void PaginationWidget::AnimatePageTransition(float delta, bool cycle) {
    const int count = static_cast<int>(_pages.size());
    // Also covers -1 and an empty row, for which there is no dot to fade.
    if (_currentPage < 0 || _currentPage >= count)
        return;
    const float share = std::abs(delta);
    _pages[_currentPage]->AnimateDeselect(share);
    const int next = delta < 0.0f ? _currentPage - 1 : _currentPage + 1;
    // The count is added before the remainder, as -1 % 5 would be -1. With 5 dots and `cycle`,
    // going back from 0 gives (-1 + 5) % 5 = 4, and going on from 4 gives 0. Without `cycle`, at
    // either end only the current dot fades.
    if (cycle || (next >= 0 && next < count))
        _pages[(next + count) % count]->AnimateSelect(share);
}

void Describe(Engine::TypeBuilder<PageIndicator>& type) {
    type.Base<Engine::Component>()
        .Field<&PageIndicator::OnClicked>()
        .Field<&PageIndicator::_image>(Engine::MayBeNone())
        .Field<&PageIndicator::_canvasGroup>(Engine::MayBeNone())
        .Field<&PageIndicator::_currentPageColor>()
        .Field<&PageIndicator::_defaultColor>()
        .Field<&PageIndicator::_noPageSelectedColor>()
        .Operation("OnIndicatorClicked", &PageIndicator::OnIndicatorClicked);
}
void Describe(Engine::TypeBuilder<PaginationWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&PaginationWidget::OnPageIndicatorClicked>()
        .Field<&PaginationWidget::_uiElementSpawner>()
        .Field<&PaginationWidget::_indicatorTemplate>()
        .Field<&PaginationWidget::_hideMode>();
}
static const Engine::Described<PageIndicator> indicator;
static const Engine::Described<PaginationWidget> widget;

}  // namespace QARVO::Dunrail
