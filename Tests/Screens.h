/*
 * Drives the game through its screens: finds things by path, taps or scrolls to them, presses keys
 * and reads labels. Tap and Text look a path up with Find, which searches the active slices from
 * the last to the first and each tree from its last child upwards. Taps go to the input as a
 * finger in pixels, and Settle then runs frames until navigation is at rest. A path that isn't
 * found is checked against the names in the templates and scenes, so that a misspelt one fails the
 * test instead of passing as absent.
 */
#pragma once

#include "Engine/Rendering/Camera.h"
#include "Engine/Screen.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Tests/Game.h"
#include "UI/Controls/Glance.h"
#include "UI/Lists/ScrollListSnapping.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/SliceManager.h"
#include "UI/Navigation/UIManager.h"

#include <set>

namespace QARVO::Dunrail {

/// The whole game, played with a finger on what its screens show.
///
/// Things are named by the last parts of their path: "Resume", "Pause/Title". The frontmost one counts.
class ScreenGame : public Game {
public:
    using Game::Game;

    static NavigationManager& Navigation() { return UIManager::Instance()->NavigationManager(); }

    /// By somebody who has seen what it means now.
    void Press(Engine::Key key) {
        // This hides Game::Press and may run frames before the key goes down, but none after it.
        // Whoever needs several keys in one frame calls Game::Press itself.
        while (!Glance::AtView().IsOver())
            Frame();
        Game::Press(key);
    }
    /// A real finger in the middle of it. What lies over it fails the test.
    void Tap(const std::string& path) {
        const Engine::Ref<Engine::SceneObject> wanted = Find(path);
        if (!wanted) {
            ADD_FAILURE() << "there is no \"" << path << "\" on the screen " << View();
            return;
        }
        const Engine::Vec2 pixels = MiddleOf(*wanted);
        const auto met = Engine::Pointers::Under(pixels);
        // A hit on something inside the wanted object counts too, such as the label of a button.
        if (!met || !met->GetTransform().IsChildOf(wanted->GetTransform())) {
            ADD_FAILURE() << "a tap on " << path << " meets " << (met ? met->Name() : "nothing");
            return;
        }
        TapAt(pixels);
    }
    static Engine::Vec2 MiddleOf(const Engine::SceneObject& object) {  // in pixels
        // The object needs a place on the screen, because the answer of PixelsOf is used without a
        // check.
        return Engine::PixelsOf(object.GetTransform())->Center();
    }
    void TapAt(Engine::Vec2 pixels) {
        Run(Glance::Seconds);  // he has seen what is there now
        // Touch and release get a frame each, so the game sees them one after the other.
        Part<Engine::Input>().Finger(0, Engine::TouchPhase::Began, pixels);
        Frame();
        Part<Engine::Input>().Finger(0, Engine::TouchPhase::Ended, pixels);
        Frame();
        Settle();
    }
    /// In the innermost list or page around it.
    void ScrollTo(const std::string& path) {
        const auto wanted = Find(path);
        const auto list =
            wanted ? wanted->Find<ScrollListSnapping>(Engine::Scope::Parents) : Engine::Ref<ScrollListSnapping>();
        if (!list) {
            ADD_FAILURE() << "\"" << path << "\" is in no list";
            return;
        }
        list->ScrollToElement(*wanted->GetTransform().Rectangle(), 0.0f);
        Frame();
    }
    void Back() {
        Press(Engine::Key::Escape);
        Frame();
        Settle();
    }
    /// After a crash: until he has seen the answers to whether he runs on.
    void UntilAsked() {
        // Find is asked only once the view is right, because && stops before it. After 180 frames
        // the wait ends, and the check below tells which view was there instead.
        for (int frame = 0; frame < 180 && !(View() == "210_Revive" && Find("Revive/Answers")); ++frame)
            Frame();
        EXPECT_EQ(View(), "210_Revive");
        Run(Glance::Seconds);
    }
    std::string Text(const std::string& path) {
        const auto object = Find(path);
        const auto label = object ? object->Find<Engine::TextLabel>() : Engine::Ref<Engine::TextLabel>();
        // A missing object or label gives a text instead of a failure, so the caller's comparison
        // fails and shows the path.
        return label ? std::string(label->Text()) : "(no \"" + path + "\")";
    }
    /// Until nothing is on its way any more.
    void Settle() {
        for (int frame = 0; frame < 120; ++frame) {
            // One frame always runs before the first look, so that what the last input started can
            // be noticed.
            Frame();
            if (Navigation().IsReadyForNavigation() && !Navigation().HasNavigationQueued())
                return;
        }
        ADD_FAILURE() << "the screens don't come to rest at " << View();
    }
    Engine::Ref<Engine::SceneObject> Find(const std::string& path) const {
        std::vector<Engine::Ref<Slice>> slices;
        Navigation().SliceManager().AddAllActiveSlices(slices);
        // i is unsigned, so it is tested before it is lowered. With no slices the loop doesn't run
        // at all.
        for (std::size_t i = slices.size(); i-- > 0;)
            if (Engine::SceneObject* found = FindBelow(slices[i]->Object(), path))
                return found;
        // An empty result is allowed, so a test can ask whether something is gone. Only names that
        // exist nowhere are reported.
        ExpectThatItExists(path);
        return {};
    }

private:
    /// Where nothing lies is never anything to be seen: whoever asks for that has mistaken the way.
    static void ExpectThatItExists(const std::string& path) {
        // Collected at the first miss and then kept for the whole run. Templates loaded later
        // aren't in it, while the names in the scenes are gathered anew each time.
        static const std::set<std::string> made = [] {
            std::set<std::string> steps;
            for (const Engine::SceneObject* const root : Engine::ContentStore::Current().Templates()) {
                steps.insert(PlainName(*root));  // which may be put anywhere
                AddStepsBelow(*root, PlainName(*root), steps);
            }
            return steps;
        }();
        std::set<std::string> here;  // under names that the game gives
        for (const auto& scene : Engine::World::Current().Scenes())
            for (const Engine::Transform* const root : scene->Roots())
                AddStepsBelow(root->Object(), PlainName(root->Object()), here);
        std::string_view rest = path, above;
        while (!rest.empty()) {
            const std::string_view name = rest.substr(0, rest.find('/'));
            // The last part has no slash after it, so the cut is limited to what is left: for
            // "Title" it is 5, not 6.
            rest.remove_prefix(std::min(rest.size(), name.size() + 1));
            const std::string step = std::string(above) + "/" + std::string(name);
            const auto isKnown = [&](const std::set<std::string>& steps) {
                // For "Pause/Title" the steps are "/Pause" and then "Pause/Title". A bare name
                // matches only the root of a template, so a Title known under another parent isn't
                // enough.
                return steps.contains(step) || steps.contains(std::string(name));
            };
            EXPECT_TRUE(isKnown(made) || isKnown(here)) << "no screen has \"" << name << "\" of \"" << path << '"';
            above = name;
        }
    }
    static void AddStepsBelow(const Engine::SceneObject& object, const std::string& above,
                              std::set<std::string>& steps) {
        for (int i = 0; i < object.GetTransform().ChildCount(); ++i) {
            const Engine::SceneObject& child = object.GetTransform().Child(i).Object();
            const std::string name = PlainName(child);
            // With nothing before the slash the name may begin a path, whatever lies above it.
            steps.insert("/" + name);
            steps.insert(above + "/" + name);
            // Scaffolding hands on the name above it: a Title in a Canvas in Pause is stored as
            // "Pause/Title". EndsWith skips the same names, and the two must agree.
            AddStepsBelow(child, IsScaffold(name) ? above : name, steps);
        }
    }

    static std::string PlainName(const Engine::SceneObject& object) {
        // Without "(Clone)" find gives npos, and substr then keeps the whole name.
        return object.Name().substr(0, object.Name().find("(Clone)"));
    }
    static bool EndsWith(const Engine::SceneObject& object, std::string_view path) {
        const Engine::Transform* place = &object.GetTransform();
        while (place) {
            const std::string name = PlainName(place->Object());
            if (!path.ends_with(name))
                return false;
            // The path is eaten from its end, one object at a time on the way up. For "Age/Next"
            // an object called "ext" would leave "Age/N", which doesn't end in a slash, so half a
            // name is no match.
            path.remove_suffix(name.size());
            if (path.empty())
                return true;
            if (!path.ends_with('/'))
                return false;
            path.remove_suffix(1);
            // What the workshop puts between a slice and its lines doesn't count.
            for (place = place->Parent(); place && IsScaffold(place->Name()); place = place->Parent()) {
            }
        }
        // The parents ran out before the path did.
        return false;
    }
    static bool IsScaffold(const std::string& name) {
        for (const std::string_view each : {"Column", "Safe", "Front", "Back", "Canvas", "Content"})
            if (name == each)
                return true;
        return false;
    }
    static Engine::SceneObject* FindBelow(Engine::SceneObject& object, const std::string& path) {
        // Whatever is hidden hides all below it as well, so Find returns only what is active.
        if (!object.IsActiveInTree())
            return nullptr;
        // Later children lie in front of earlier ones, and children in front of their parent, so
        // the first match is the frontmost.
        for (int i = object.GetTransform().ChildCount() - 1; i >= 0; --i)
            if (Engine::SceneObject* found = FindBelow(object.GetTransform().Child(i).Object(), path))
                return found;
        return EndsWith(object, path) ? &object : nullptr;
    }
};

}  // namespace QARVO::Dunrail
