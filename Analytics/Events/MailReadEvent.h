/*
 * Reports a mail that was read, by its id, its header and whether it has attachments; the text of
 * the mail is not among the values.
 */
#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "Backend/Requests/Mail.h"

namespace QARVO::Dunrail::Meta {

class MailReadEvent final : public AnalyticsDataEvent {
public:
    MailReadEvent() : AnalyticsDataEvent("mail_read") {}
    MailReadEvent& Configure(const Mail& mail) {
        Clear();
        AddParameter("mail_id", mail.ID);
        AddParameter("header", mail.Header);
        AddParameter("has_attachment", mail.HasAttachments());
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
