#pragma once

#include <memory>
#include <stdexcept>
#include <typeinfo>
#include <utility>

namespace QARVO::Dunrail {

/// Holds what is made when somebody first asks for it. Whatever its constructor makes must not ask for it
/// yet: that would go on for ever, so it fails.
template <class T>
class MadeOnce {
public:
    T& Get() {
        if (!_made) {
            if (std::exchange(_isBeingMade, true))
                throw std::logic_error(std::string(typeid(T).name()) + " is asked for while it is being made");
            try {
                _made = std::make_unique<T>();
            } catch (...) {
                _isBeingMade = false;  // the next who asks starts anew
                throw;
            }
            _isBeingMade = false;
        }
        return *_made;
    }

private:
    std::unique_ptr<T> _made;
    bool _isBeingMade = false;
};

}  // namespace QARVO::Dunrail
