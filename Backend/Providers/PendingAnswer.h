#pragma once

#include "Engine/Completion.h"

namespace QARVO::Auth {

/// What a sign-in service has still to answer. There is one for each kind of question in the whole program:
/// who asks again cancels whoever waited before.
template <class T>
class PendingAnswer {
public:
    using Answer = std::shared_ptr<Engine::Completion<T>>;

    Answer Begin() {
        auto begun = std::make_shared<Engine::Completion<T>>();
        Answer replaced;
        {
            const std::scoped_lock lock(_mutex);
            replaced = std::exchange(_current, begun);
        }
        if (replaced)
            replaced->Cancel();  // nothing happens to one that was answered
        return begun;
    }

private:
    std::mutex _mutex;
    Answer _current;
};

}  // namespace QARVO::Auth
