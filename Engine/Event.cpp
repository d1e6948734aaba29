/*
 * Keeps the listeners of events, the subscriptions that end them and the calls wired to named
 * operations. Each change of a ListenerList goes through Changeable under _mutex, which swaps in a
 * copy if somebody is reading the list. WiredCalls replaces its list as a whole when a call is
 * added, and runs the calls in order.
 */
#include "Engine/Event.h"

#include "Engine/Application.h"
#include "Engine/Platform/Log.h"
#include "Engine/Recycled.h"
#include "Engine/Types.h"

#include <algorithm>
#include <stdexcept>

namespace Engine {

// What leaves the list dies outside the lock: it may hold subscriptions to this very list.

std::uint64_t ListenerList::Add(AnyDelegate listener) {
    // Declared before the lock: locals are destroyed in reverse order, so the mutex is free again
    // when these let go of what they hold. The other methods rely on the same order.
    std::shared_ptr<List> before;
    std::vector<Entry> dead;
    const std::scoped_lock lock(_mutex);
    std::vector<Entry>& entries = Changeable(before);
    // Dead listeners are swept out only when the list would have to grow, and only on the main
    // thread, where it can be told who lives.
    if (entries.size() == entries.capacity() && Owner::CanTellWhoLives())
        std::erase_if(entries, [&dead](Entry& each) {
            if (each.listener.HasLivingOwner())
                return false;
            dead.push_back(std::move(each));
            return true;
        });
    // Tickets only rise and are appended, so the entries stay sorted by ticket, as the binary
    // search in Remove needs.
    entries.push_back({std::move(listener), ++_lastTicket});
    return _lastTicket;
}
void ListenerList::Remove(const AnyDelegate& listener) {
    std::shared_ptr<List> before;
    Entry removed;
    const std::scoped_lock lock(_mutex);
    std::vector<Entry>& entries = Changeable(before);
    // Searched from the back: of several equal listeners, the one added last goes.
    const auto last =
        std::find_if(entries.rbegin(), entries.rend(), [&](const Entry& each) { return each.listener == listener; });
    if (last == entries.rend())
        return;
    removed = std::move(*last);
    // The base of a reverse iterator lies one element further on, so the next one's base is the
    // element found.
    entries.erase(std::next(last).base());
}
void ListenerList::Remove(std::uint64_t ticket) {
    std::shared_ptr<List> before;
    Entry removed;
    const std::scoped_lock lock(_mutex);
    std::vector<Entry>& entries = Changeable(before);
    const auto own = std::lower_bound(entries.begin(), entries.end(), ticket,
                                      [](const Entry& each, std::uint64_t wanted) { return each.ticket < wanted; });
    if (own == entries.end() || own->ticket != ticket)
        return;
    removed = std::move(*own);
    entries.erase(own);
}
void ListenerList::RemoveAll() {
    std::shared_ptr<List> before;
    std::vector<Entry> removed;
    const std::scoped_lock lock(_mutex);
    Changeable(before).swap(removed);
}
/// Hundreds of coins come and go at once, so the list is only copied while somebody walks it.
std::vector<ListenerList::Entry>& ListenerList::Changeable(std::shared_ptr<List>& before) {
    // Call it with _mutex held. The list being read moves to the caller's variable unchanged, and
    // its copy takes the changes.
    if (!_list) {
        _list = std::make_shared<List>();
    } else if (_list->readers.load(std::memory_order_acquire) != 0) {
        before = std::exchange(_list, std::make_shared<List>());
        _list->entries = before->entries;
    }
    return _list->entries;
}

Subscription UntilItEnds(std::weak_ptr<ListenerList> listeners, std::uint64_t ticket) {
    const auto end = [list = std::move(listeners), ticket](void*) {
        if (const auto living = list.lock())
            living->Remove(ticket);
    };
    // A shared_ptr calls its deleter even for a null pointer, so the listener is removed when the
    // last copy of the subscription goes. The weak pointer makes that do nothing once the list
    // itself is gone.
    return Subscription(std::shared_ptr<void>(nullptr, end, Recycled<std::byte>()));
}

void WiredCalls::Add(EngineObject& target, std::string_view operation, Value constant) {
    const OperationInfo* info = target.Type().FindOperation(operation);
    if (!info)
        throw std::runtime_error(target.Type().name + " has no operation \"" + std::string(operation) + "\"");
    // The new call goes into a copy, so whoever shares the old list sees no change.
    auto calls = _calls ? std::make_shared<std::vector<Call>>(*_calls) : std::make_shared<std::vector<Call>>();
    calls->push_back({Ref<EngineObject>(target), info, std::move(constant)});
    _calls = std::move(calls);
}
void WiredCalls::Run(const Value& argument) const {
    if (!_calls)
        return;
    for (const Call& call : *_calls) {
        EngineObject* target = call.target.Get();
        // A target that has been destroyed is passed over, and a call that throws is logged, so
        // the later calls still run.
        if (!target)
            continue;
        try {
            call.operation->call(dynamic_cast<void*>(target), *call.operation,
                                 call.constant.IsNone() ? argument : call.constant);
        } catch (...) {
            LogFailure("a wired call");
        }
    }
}
WiredCalls WiredCalls::CopiedWith(const CopyMap& copies) const {
    WiredCalls result;
    if (!_calls)
        return result;
    auto calls = std::make_shared<std::vector<Call>>(*_calls);
    // Targets inside the copied tree are exchanged for their copies; others stay as they are.
    for (Call& call : *calls)
        if (EngineObject* copy = copies.CopyOf(call.target.Handle()))
            call.target = Ref<EngineObject>(copy);
    result._calls = std::move(calls);
    return result;
}
bool Owner::CanTellWhoLives() { return Application::IsMainThread(); }

// Must be called while an exception is being handled, since it takes the current one.
void LogFailure(const char* where) noexcept { LogException(std::current_exception(), where); }

}  // namespace Engine
