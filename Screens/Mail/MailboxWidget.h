#pragma once

#include "Engine/Cancellation.h"
#include "Engine/Component.h"
#include "Engine/Event.h"

namespace QARVO::Dunrail {

class NotificationIndicatorWidget;

/// The way to the mailbox, with the number of letters that wait. Without any it is hidden.
class MailboxWidget final : public Engine::Component {
public:
    void UpdateState();

protected:
    void OnCreated() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<MailboxWidget>& type);
    void Fetch();

    Engine::Ref<NotificationIndicatorWidget> _notification;  // set in content

    Engine::CancellationSource _cancellationToken;
    Engine::Subscription _mailUpdated;
    Engine::Subscription _merged;  // another device may have read them
};

}  // namespace QARVO::Dunrail
