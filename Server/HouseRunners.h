#pragma once

#include "Engine/Json/JsonTree.h"
#include "Engine/Platform/DateTime.h"

#include <functional>
#include <string>
#include <vector>

namespace Server {

/// Rivals whom the back end plays itself, so that nobody runs alone.
///
/// Each makes a run every ten hours or so, about as good as the player's own: an ordinary week of his ends somewhere
/// between second and sixth, a very good one first. Nothing of it is stored: the same moment always gives the same
/// scores, and they never go down.
class HouseRunners {
public:
    struct Runner {
        std::string id;
        std::string name;
        double pace;    // his best possible run, in the player's form
        bool isFriend;  // of the player, as soon as he has signed in somewhere
    };
    using Level = std::function<double(Engine::DateTime day)>;  // the player's form: see Form.h

    explicit HouseRunners(const Engine::JsonDict& people);

    const std::vector<Runner>& All() const { return _runners; }
    const Runner* Find(const std::string& id) const;

    struct Tally {
        int runs = 0;
        std::int64_t best = 0;
    };
    static Tally Between(const Runner& runner, Engine::DateTime from, Engine::DateTime to, const Level& level);

private:
    std::vector<Runner> _runners;
};

}  // namespace Server
