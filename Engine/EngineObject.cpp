/*
 * Gives each EngineObject a slot and an id in one shared table, which tells handles whether their
 * object still lives. Constructing an object enters it, and LeaveTable or the destructor clears
 * the slot for the next one.
 */
#include "Engine/EngineObject.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Types.h"

#include <algorithm>

namespace Engine {

std::int32_t* ObjectHandle::LiveIds = nullptr;

class ObjectTable {
public:
    static ObjectHandle Enter() {
        if (_free.empty()) {
            const auto first = static_cast<std::uint32_t>(_ids.size());
            _ids.resize(std::max<std::size_t>(1024, 2 * _ids.size()));
            // Pushed from high to low, because slots are taken from the back. Slot 0 is never
            // handed out: the first growth offers 1 to 1023, the second 1024 to 2047.
            for (auto slot = static_cast<std::uint32_t>(_ids.size()) - 1; slot > first; --slot)
                _free.push_back(slot);
            if (first != 0)
                _free.push_back(first);
            // Growing may move the ids, so the pointer is renewed each time.
            ObjectHandle::LiveIds = _ids.data();
        }
        const std::uint32_t slot = _free.back();
        _free.pop_back();
        // Slots are used again but the id counts on, so an old handle doesn't match the new object
        // in its slot.
        _ids[slot] = ++_lastId;
        return {slot, _lastId};
    }
    static void Leave(ObjectHandle handle) {
        // Makes a second call harmless, as when the destructor follows an earlier LeaveTable.
        if (!handle.IsAlive())
            return;
        _ids[handle.Slot()] = 0;
        _free.push_back(handle.Slot());
    }

private:
    static inline std::vector<std::int32_t> _ids;
    static inline std::vector<std::uint32_t> _free;
    static inline std::int32_t _lastId = 0;
};

EngineObject::EngineObject() : _handle(ObjectTable::Enter()) {}
EngineObject::~EngineObject() { LeaveTable(); }
void EngineObject::LeaveTable() { ObjectTable::Leave(_handle); }
const TypeInfo& EngineObject::Type() const { return _type ? *_type : Types::Of(typeid(*this)); }

void ThrowMissingReference(const std::type_info& type) {
    throw MissingReferenceException("missing reference to " + Types::Of(type).name);
}

}  // namespace Engine
