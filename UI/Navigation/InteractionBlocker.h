#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// Lies over all screens and swallows touches while its object is on.
///
/// One switch for everybody, without counting. Content stores it switched on, for it must exist to be found.
class InteractionBlocker final : public Engine::Component {
public:
    static bool IsBlocking();
    static void SetIsBlocking(bool isBlocking);

    bool ActiveState() const;
    void SetActiveState(bool isActive);

protected:
    void OnCreated() override;

private:
    bool _didGetFirstEnableRequest = false;
};

}  // namespace QARVO::Dunrail
