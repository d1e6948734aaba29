/*
 * Pages through city cards by swipe, keeping the shown card in the middle of three and replacing
 * only an outer one after a move. SetData comes first, then Show builds the pages; from there the
 * scroll view's changes feed CurrentSwipeDelta, and the release of the finger starts either Snap
 * or Return as a routine. While that runs, _isSnapping keeps swipes and further releases out, and
 * the pages hang outside the scrolled content. Show and Hide both begin with EndSnap, which breaks
 * off a running snap.
 */
#include "Screens/WorldMap/CityPanelCarousel.h"

#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "Screens/WorldMap/CityInteractionPopup.h"
#include "Screens/WorldMap/MapExitFlowHelper.h"
#include "UI/Lists/UIElementSpawner.h"

#include <algorithm>

namespace QARVO::Dunrail {

Engine::RectTransform& CityPanelCarousel::Content() const { return *_scrollRect->Content(); }
// Wraps an index round the list: with 5 cities, 5 gives 0 and -1 gives 4. The count is added first
// because the remainder of a negative number is negative in C++. An empty list gives -1, so
// GetMarker needs at least one marker.
int CityPanelCarousel::CycleIndex(int index) const {
    const int count = static_cast<int>(_cityMarkers.size());
    return count == 0 ? -1 : (index + count) % count;
}
const CityPanelCarousel::Marker& CityPanelCarousel::GetMarker(int index) const {
    return _cityMarkers[CycleIndex(index)];
}

void CityPanelCarousel::SetData(Engine::Ref<MapExitFlowHelper> exitFlowHelper, std::vector<Marker> cityMarkers) {
    _exitFlowHelper = std::move(exitFlowHelper);
    _cityMarkers = std::move(cityMarkers);
    _scrollRect->ValueChanged.Add({this, [this](Engine::Vec2) { FollowSwipe(); }});
    LetFingersThrough(true);
}
/// Without pages there are cities behind it.
void CityPanelCarousel::LetFingersThrough(bool doesLet) {
    if (const auto area = _scrollRect->Object().Find<Engine::HitArea>())
        area->SetEnabled(!doesLet);
}

void CityPanelCarousel::Show(const Marker& currentMarker) {
    const auto found = std::ranges::find(_cityMarkers, currentMarker);
    if (found != _cityMarkers.end())
        Show(static_cast<int>(found - _cityMarkers.begin()));
}
void CityPanelCarousel::Show(int currentPage) {
    EndSnap();
    // Hide sets _currentPage to -1, so showing the same city again passes this check and rebuilds
    // its cards.
    if (currentPage == _currentPage || _cityMarkers.empty())
        return;
    _currentPage = currentPage;
    LetFingersThrough(false);
    for (const Page& page : _panelInstances)
        if (page)
            _uiElementSpawner->Despawn(*page);
    _panelInstances.clear();
    for (const int index : {currentPage - 1, currentPage, currentPage + 1})
        _panelInstances.push_back(AddPage(index));
    _currentPagePosition = 1;
    Content().SetAnchoredPosition({});
}
void CityPanelCarousel::Hide() {
    EndSnap();
    for (const Page& page : _panelInstances)
        if (const auto city = page ? page->Object().Find<CityInteractionPopup>() : Engine::Ref<CityInteractionPopup>())
            city->Hide();
    _currentPage = -1;
    LetFingersThrough(true);
}

// Past either end without cycling the empty panel takes the place, so _panelInstances keeps three
// entries and the shown card stays at position 1. With cycling, GetMarker wraps the index.
CityPanelCarousel::Page CityPanelCarousel::AddPage(int index) {
    if (!_allowCycling && (index < 0 || index >= std::ssize(_cityMarkers)))
        return _uiElementSpawner->Spawn(*_emptyPanel);
    const auto city = _uiElementSpawner->Spawn(*_panel);
    city->SetName(GetMarker(index)->CityId());
    city->Initialize(_exitFlowHelper);
    city->Show(GetMarker(index));
    city->OnClosed.Add({this, [this] { OnClosed.Raise(); }});
    return city->RectTransform();
}

// Fingers

void CityPanelCarousel::FollowSwipe() {
    if (_currentPage == -1 || _isSnapping)
        return;
    // Content dragged to the left has a negative x, hence the minus: the way to the next page is
    // positive. The first unit is ignored, and half the width already counts as 1: at width 1002
    // and x = -251, (251 - 1) / (501 - 1) gives 0.5.
    const float way = -Content().AnchoredPosition().x, length = std::abs(way);
    CurrentSwipeDelta =
        length <= 1.0f ? 0.0f : std::copysign(Engine::InverseLerp(1.0f, Content().Size().x * 0.5f, length), way);
}
bool CityPanelCarousel::CanMove(int direction) const {
    const int next = _currentPage + direction;
    return _allowCycling || (next >= 0 && next < std::ssize(_cityMarkers));
}
void CityPanelCarousel::OnUpdate() {
    // True just in the update in which the hold ends: exchange returns the old state, and the
    // right side then reads the new one.
    if (std::exchange(_isHeld, _scrollRect->IsHeld()) && !_isHeld)
        OnClickRelease();
}
void CityPanelCarousel::OnClickRelease() {
    if (_isSnapping || _currentPage == -1)
        return;
    const float share = -Content().AnchoredPosition().x / Content().Size().x;
    // At width 1000 and a threshold of 0.5, x = -600 gives a share of 0.6 and moves on, x = 600
    // moves back, and x = -300 returns. A move that CanMove refuses becomes a return too.
    const int direction = share > _switchPageThreshold ? 1 : share < -_switchPageThreshold ? -1 : 0;
    _isSnapping = true;
    _scrollRect->SetEnabled(false);  // it would roll on
    _snap = Engine::Start(*this, direction != 0 && CanMove(direction) ? Snap(direction) : Return());
}

// Snapping

/// What a snap has begun isn't told to anybody.
void CityPanelCarousel::EndSnap() {
    _snap.Stop();
    for (Engine::Tween& tween : _tweens)
        tween.Kill();
    _tweens.clear();
    if (std::exchange(_isSnapping, false))
        PutPagesBack();
}
void CityPanelCarousel::TakePagesOut() {
    for (const Page& page : _panelInstances)
        page->GetTransform().SetParent(&GetTransform(), true);
}
void CityPanelCarousel::PutPagesBack() {
    for (int i = 0; i < std::ssize(_panelInstances); ++i)
        if (const Page& page = _panelInstances[i]) {
            page->GetTransform().SetParent(&Content().GetTransform(), true);
            // The order of the vector becomes the order under the content, which also puts a page
            // spawned during the snap in its place.
            page->GetTransform().SetSiblingIndex(i);
        }
    Content().SetAnchoredPosition({});
    _scrollRect->SetEnabled(true);
}
// Moves the pages by the same distance, so that the one whose x is passed as offset ends at 0:
// from -1600, -600 and 400 an offset of 400 leads to -2000, -1000 and 0. Call it after
// TakePagesOut, since the positions are measured under the new parent.
void CityPanelCarousel::SlideTo(float offset) {
    _tweens.clear();
    for (const Page& page : _panelInstances)
        _tweens.push_back(Engine::TweenValue<float>(
            *page, [page] { return page->AnchoredPosition().x; },
            [page](float x) { page->SetAnchoredPosition({x, page->AnchoredPosition().y, 0.0f}); },
            page->AnchoredPosition().x - offset, _snapDuration, {.curve = _snapCurve}));
}

Engine::Routine CityPanelCarousel::Snap(int direction) {
    TakePagesOut();
    SlideTo(_panelInstances[_currentPagePosition + direction]->AnchoredPosition().x);
    const float start = CurrentSwipeDelta, end = static_cast<float>(direction);
    for (float elapsed = 0.0f; _tweens.back().IsPlaying(); elapsed += Engine::Time::Delta()) {
        CurrentSwipeDelta = Engine::Lerp(start, end, _snapDuration > 0.0f ? elapsed / _snapDuration : 1.0f);
        co_await Engine::NextFrame();
    }
    CurrentSwipeDelta = end;
    _currentPage = CycleIndex(_currentPage + direction);

    // Moving on from city 3 with pages 2, 3 and 4 makes 4 the current one: 2 leaves at the left
    // and 5 is added at the right. Moving back mirrors this.
    const auto far = direction > 0 ? _panelInstances.begin() : _panelInstances.end() - 1;
    _uiElementSpawner->Despawn(**far);
    _panelInstances.erase(far);
    _panelInstances.insert(direction > 0 ? _panelInstances.end() : _panelInstances.begin(),
                           AddPage(_currentPage + direction));
    PutPagesBack();
    _currentPagePosition = 1;
    // Pages, index and flag are settled before the event, so listeners meet the carousel at rest
    // on the new city, though they still read a delta of 1 or -1.
    _isSnapping = false;
    OnElementChanged.Raise(_currentPage);
    CurrentSwipeDelta = 0.0f;
}
Engine::Routine CityPanelCarousel::Return() {
    TakePagesOut();
    SlideTo(_panelInstances[_currentPagePosition]->AnchoredPosition().x);
    while (_tweens.back().IsPlaying())
        co_await Engine::NextFrame();
    PutPagesBack();
    _isSnapping = false;
    CurrentSwipeDelta = 0.0f;
}

void Describe(Engine::TypeBuilder<CityPanelCarousel>& type) {
    using Self = CityPanelCarousel;
    type.Base<Engine::Component>()
        .Field<&Self::OnClosed>()
        .Field<&Self::OnElementChanged>()
        .Field<&Self::_uiElementSpawner>()
        .Field<&Self::_panel>()
        .Field<&Self::_emptyPanel>()
        .Field<&Self::_scrollRect>()
        .Field<&Self::_switchPageThreshold>()
        .Field<&Self::_snapDuration>()
        .Field<&Self::_snapCurve>()
        .Field<&Self::_allowCycling>();
}
static const Engine::Described<CityPanelCarousel> cityPanelCarouselDescription;

}  // namespace QARVO::Dunrail
