#pragma once

#include "Engine/Task.h"

namespace Engine {

/// Lets so many flows in at a time, first come first served. Any thread.
///
///     const auto place = co_await semaphore.Enter();  // until the end of the block
class Semaphore {
    struct State;

public:
    /// One of the places. When this is destroyed, the first who waits gets it.
    class Place {
    public:
        Place(Place&&) noexcept = default;
        Place& operator=(Place&& other) noexcept {
            std::swap(_semaphore, other._semaphore);
            return *this;
        }
        ~Place();

    private:
        friend struct State;
        explicit Place(std::shared_ptr<State> semaphore) : _semaphore(std::move(semaphore)) {}
        std::shared_ptr<State> _semaphore;
    };

    explicit Semaphore(int places);

    /// Cancelled while it waits, it fails and takes no place.
    Task<Place> Enter(const CancellationToken& cancellation = {}) const;

private:
    std::shared_ptr<State> _state;
};

}  // namespace Engine
