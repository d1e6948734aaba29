#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Engine {

/// A message of the system, which can be shown before the game has a screen of its own.
struct Alert {
    std::string title, body, button;
};

/// What the game lets the system around it do. Main thread.
///
/// Without a display, nothing but a line in the log happens, and the button of an alert counts as pressed.
class SystemServices {
public:
    virtual ~SystemServices() = default;
    virtual void Show(const Alert& alert, std::function<void()> pressed);
    virtual void Open(const std::string& address);   // in the browser, or whatever the player has for it
    virtual void CopyText(const std::string& text);  // to the clipboard

    static SystemServices& Current();
    static void SetCurrent(std::shared_ptr<SystemServices> services);  // none: without a display again
    static std::shared_ptr<SystemServices> OfDesktop();
};

/// Calls `pressed` in a later frame.
void ShowAlert(Alert alert, std::function<void()> pressed);

/// Links come from texts, mails and servers: one that would start anything but a browser, a mail or the store
/// is refused.
void OpenLink(const std::string& address);

/// Has all links that begin like this opened at another address, made from the rest of the link.
void LeadLinks(std::string beginning, std::function<std::string(const std::string& rest)> toAddress);

}  // namespace Engine
