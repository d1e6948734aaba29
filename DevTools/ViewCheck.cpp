/*
 * Searches the view on display for texts that can't be read and buttons that can't be hit, and
 * describes each part at fault in one line of text. Both entry points go through AddFaults, which
 * walks the active slices, drops what can't be seen, and hands the rest to a FaultOf together with
 * its visible area. An empty string from there means that nothing is wrong. Sizes are judged in
 * the rectangle's own units, positions in pixels of the canvas camera.
 */
#include "DevTools/ViewCheck.h"

#include "Engine/Platform/Format.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/RectMask.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Controls/Clickable.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail::DevTools {

namespace {

using Engine::Rect;
using Engine::Vec2;

constexpr float SmallestLetters = 28.8f, SmallestButton = 88.0f;

// Goes up from the component and puts each parent's name in front, until the top or a node named
// "Column", which is left out itself: a Label in a Row in the Column gives "Row/Label".
std::string PathOf(const Engine::Component& component) {
    std::string path = component.Name();
    for (const Engine::Transform* node = component.GetTransform().Parent(); node && node->Name() != "Column";
         node = node->Parent())
        path = node->Name() + "/" + path;
    return path;
}

/// What is left of its area once lists have cut it off; nothing of what is faded out or scrolled away.
Rect SeenPart(const Engine::Component& component, Rect area, const Engine::Camera& camera) {
    for (const auto& group : component.Object().FindAll<Engine::CanvasGroup>(Engine::Scope::SelfAndParents))
        if (group->Alpha() <= 0.0f)
            return {};
    // Taken before the masks cut anything, so the middle of the full area decides. With an area
    // from 0 to 100 and a window from 40 to 200, the middle 50 is inside and 40 to 100 is left;
    // with a window from 60 on, the part counts as unseen although its edge still shows.
    const Vec2 middle = area.Center();
    for (const auto& mask : component.Object().FindAll<Engine::RectMask>(Engine::Scope::Parents)) {
        const Rect window = mask->GetTransform().Rectangle()->PixelsFor(camera);
        if (!window.Contains(middle))
            return {};
        area.min = {std::max(area.min.x, window.min.x), std::max(area.min.y, window.min.y)};
        area.max = {std::min(area.max.x, window.max.x), std::min(area.max.y, window.max.y)};
    }
    return area;
}

/// Whether a finger can meet it at all: some buttons are for keys alone.
bool TakesHits(const Engine::SceneObject& object) {
    return object.Search(Engine::Scope::ActiveTree, [](Engine::Component& each) {
        const auto* const graphic = Engine::As<Engine::Graphic>(each);
        return graphic && graphic->IsOn() && graphic->TakesHits();
    });
}

std::string FaultOf(const Engine::TextLabel& label) {
    if (label.LacksLetters())
        return Engine::Format("no font has all letters of \"{0}\"", label.Text());
    if (label.FontSize() < SmallestLetters)
        return Engine::Format("the letters of \"{0}\" are only {1} units high", label.Text(),
                              Engine::NearestInt(label.FontSize()));
    return label.IsCutOff() ? Engine::Format("\"{0}\" doesn't fit", label.Text()) : "";
}

std::string FaultOf(const Clickable& button, const Rect& area) {
    const Vec2 size = button.GetTransform().Rectangle()->OwnRect().Size();
    // Half a unit is allowed for rounding: 87.6 passes, 87.4 doesn't. The full size counts here,
    // not what masks have left of it, so a button half scrolled away isn't called small.
    if (size.x < SmallestButton - 0.5f || size.y < SmallestButton - 0.5f)
        return Engine::Format("it is only {0} x {1} units large", Engine::NearestInt(size.x),
                              Engine::NearestInt(size.y));
    const Rect screen{{}, Engine::Screen::Size()}, safe = Engine::Screen::SafeArea();
    const bool isWide = area.Size().x >= screen.Size().x - 1.0f, isHigh = area.Size().y >= screen.Size().y - 1.0f;
    if (isWide && isHigh)
        return "";  // the others lie on it
    const Vec2 nearly{1.0f, 1.0f};
    // A button that spans the screen in one direction may reach under a notch; the others must
    // keep both corners inside, give or take a pixel.
    if (!isWide && !isHigh && (!safe.Contains(area.min + nearly) || !safe.Contains(area.max - nearly)))
        return "it reaches out of the safe area";
    // Tries the middle of what the masks have left, since a finger can't reach what is cut off.
    const auto met = Engine::Pointers::Under(area.Center());
    if (!met || !met->GetTransform().IsChildOf(button.GetTransform()))
        return "a finger meets " + (met ? PathOf(*met) : "nothing");
    return "";
}

/// Of all parts of that kind on the current view that can be seen.
template <class Part>
void AddFaults(std::vector<std::string>& faults, const auto& faultOf) {
    const NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    for (const SliceConfig& each : navigation.CurrentView()->SliceConfigList()) {
        const auto slice = navigation.SliceManager().GetActiveSlice(each.SliceName());
        if (!slice)
            continue;
        for (const auto& part : slice->Object().FindAll<Part>(Engine::Scope::ActiveTree)) {
            // A part that is switched off gets no canvas, and so the test below skips it like one
            // that lies on none.
            const auto canvas =
                part->IsOn() ? Engine::CanvasAbove(part->GetTransform()) : Engine::Ref<Engine::Canvas>();
            if (!canvas || !canvas->ViewCamera() || !part->GetTransform().Rectangle())
                continue;
            const Engine::Camera& camera = *canvas->ViewCamera();
            const Rect area = SeenPart(*part, part->GetTransform().Rectangle()->PixelsFor(camera), camera);
            // SeenPart returns an empty rectangle for what is hidden, so its width of zero ends
            // the check here.
            if (area.Size().x < 1.0f)
                continue;
            if (const std::string fault = faultOf(*part, area); !fault.empty())
                faults.push_back(PathOf(*part) + ": " + fault);
        }
    }
}

}  // namespace

std::vector<std::string> FindFaultsOfTexts() {
    std::vector<std::string> faults;
    AddFaults<Engine::TextLabel>(faults, [](const Engine::TextLabel& label, const Rect&) { return FaultOf(label); });
    return faults;
}
std::vector<std::string> FindFaultsOfView() {
    std::vector<std::string> faults = FindFaultsOfTexts();
    AddFaults<Clickable>(faults, [](const Clickable& button, const Rect& area) {
        return TakesHits(button.Object()) ? FaultOf(button, area) : "";
    });
    return faults;
}

}  // namespace QARVO::Dunrail::DevTools
