#pragma once

#include <functional>
#include <memory>

namespace Engine {

struct CancellationState;

/// Tells work that it can be given up. An empty one is never cancelled. Any thread.
class CancellationToken {
public:
    CancellationToken() = default;
    bool IsCancelled() const;
    void ThrowIfCancelled() const;  // a CancelledException

    /// Calls once when it is cancelled, on the thread that cancels; at once if it has been. Keep what it
    /// gives for as long as the call matters.
    [[nodiscard]] std::shared_ptr<void> WhenCancelled(std::function<void()> call) const;

private:
    friend class CancellationSource;
    explicit CancellationToken(std::shared_ptr<CancellationState> state) : _state(std::move(state)) {}
    std::shared_ptr<CancellationState> _state;
};

/// Cancels the work that was given its token. A linked one follows its parent, and can be cancelled alone.
class CancellationSource {
public:
    CancellationSource();
    explicit CancellationSource(const CancellationToken& parent);

    CancellationToken Token() const { return CancellationToken(_state); }
    void Cancel() const;

private:
    std::shared_ptr<CancellationState> _state;
};

}  // namespace Engine
