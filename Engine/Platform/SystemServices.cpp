/*
 * Passes alerts, links and copied text to the one current SystemServices object. That is the base
 * class at first, which just logs or does nothing; SetCurrent puts another in its place, such as
 * the SDL one from OfDesktop. ShowAlert reaches it by way of a posted task, while OpenLink calls
 * it directly, after choosing or refusing the address.
 */
#include "Engine/Platform/SystemServices.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"
#include "Engine/Task.h"

#include <SDL.h>

#include <algorithm>
#include <vector>

namespace Engine {

namespace {

class DesktopServices final : public SystemServices {
public:
    void Show(const Alert& alert, std::function<void()> pressed) override {
        SDL_MessageBoxButtonData button{};
        // Return and Escape both press the only button, so the answer needs no look.
        button.flags = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT | SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
        button.text = alert.button.c_str();
        SDL_MessageBoxData box{};
        box.flags = SDL_MESSAGEBOX_WARNING;
        box.title = alert.title.c_str();
        box.message = alert.body.c_str();
        box.numbuttons = 1;
        box.buttons = &button;
        // It stays above the game's window: covered, nobody could press its button. In a Wayland session, SDL needs
        // "zenity" for that, and without it can only show one that belongs to no window.
        for (SDL_Window* const owner : {SDL_GL_GetCurrentWindow(), static_cast<SDL_Window*>(nullptr)}) {
            box.window = owner;
            int answer = 0;
            if (SDL_ShowMessageBox(&box, &answer) != 0)  // returns when it is closed
                continue;
            // Pumping first brings waiting input into SDL's queue, where the flush can find it.
            // The range covers keys, mouse, controllers and touch, but not quitting or window
            // events, which have lower numbers.
            SDL_PumpEvents();
            SDL_FlushEvents(SDL_KEYDOWN, SDL_FINGERMOTION);  // what was pressed beside it was meant for no button
            return pressed();
        }
        // Neither attempt showed a box: the alert is logged and counts as pressed, so whoever
        // waits for `pressed` still goes on.
        SystemServices::Show(alert, std::move(pressed));
    }
    void Open(const std::string& address) override {
        if (SDL_OpenURL(address.c_str()) != 0)  // starts no shell
            LogWarning("cannot open " + address + ": " + SDL_GetError());
    }
    void CopyText(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
};

// Returns a reference to the pointer itself, so that SetCurrent can replace what it holds.
std::shared_ptr<SystemServices>& Services() {
    static std::shared_ptr<SystemServices> services = std::make_shared<SystemServices>();
    return services;
}

struct OtherWay {
    std::string beginning;
    std::function<std::string(const std::string&)> toAddress;
};
PerWorld<std::vector<OtherWay>> otherWays;

}  // namespace

// Calls `pressed` before it returns, and an empty function would throw here; ShowAlert therefore
// hands over one that does nothing instead.
void SystemServices::Show(const Alert& alert, std::function<void()> pressed) {
    LogInfo(alert.title + " " + alert.body);
    pressed();
}
void SystemServices::Open(const std::string& address) { LogInfo("opens " + address); }
void SystemServices::CopyText(const std::string&) {}

SystemServices& SystemServices::Current() { return *Services(); }
void SystemServices::SetCurrent(std::shared_ptr<SystemServices> services) {
    Services() = services ? std::move(services) : std::make_shared<SystemServices>();
}
std::shared_ptr<SystemServices> SystemServices::OfDesktop() { return std::make_shared<DesktopServices>(); }

void ShowAlert(Alert alert, std::function<void()> pressed) {
    // The task owns the alert and the function, as it runs after the caller's own are gone.
    Post([alert = std::move(alert), pressed = std::move(pressed)] {
        SystemServices::Current().Show(alert, pressed ? pressed : [] {});
    });
}

void LeadLinks(std::string beginning, std::function<std::string(const std::string&)> toAddress) {
    otherWays->push_back({std::move(beginning), std::move(toAddress)});
}
// Beginnings given to LeadLinks are tried first, in the order they were added, and the first match
// wins. With "game:" added, "game:shop" hands "shop" to its function. The list of schemes applies
// to links that match none of them.
void OpenLink(const std::string& address) {
    for (const auto& [beginning, toAddress] : *otherWays)
        if (address.starts_with(beginning))
            return SystemServices::Current().Open(toAddress(address.substr(beginning.size())));
    constexpr std::string_view allowed[] = {"https://", "http://", "mailto:", "market://"};
    if (std::ranges::any_of(allowed, [&](std::string_view scheme) { return address.starts_with(scheme); }))
        SystemServices::Current().Open(address);
    else
        LogWarning("\"" + address + "\" is no link to a page, a mail or the store, so it isn't opened");
}

}  // namespace Engine
