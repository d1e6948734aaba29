#pragma once

#include <memory>
#include <optional>
#include <string>

namespace Engine {

/// With what the platform started the game. Mostly with nothing.
class LaunchIntent {
public:
    virtual ~LaunchIntent() = default;

    std::string action;
    int scenario = 0;                 // an extra of that name
    std::optional<std::string> data;  // an address; on a desktop the path of a file

    /// Gives a descriptor, which is closed together with this object. Throws when the address can't be opened.
    virtual int OpenForWriting(const std::string& address);

    static LaunchIntent& Current();
    static void SetCurrent(std::shared_ptr<LaunchIntent> intent);

private:
    std::shared_ptr<void> _opened;
};

}  // namespace Engine
