#pragma once

#include <string>

namespace Desktop {

/// Lets one game at a time play on a folder: two would overwrite what the other one wins. It locks a file in there,
/// which ends with the program, however that ends.
class OneGame {
public:
    explicit OneGame(const std::string& folder);
    OneGame(const OneGame&) = delete;
    ~OneGame();

    bool IsAnotherRunning() const;
    /// On the terminal, and in a box where there is a display.
    static void TellOfTheOther(bool hasDisplay);

private:
    int _file;
};

}  // namespace Desktop
