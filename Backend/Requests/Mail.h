#pragma once

#include "Engine/Platform/DateTime.h"
#include "GameData/Records/RewardItemData.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

struct MailActor {
    std::string UID;
    std::string Name;
};
struct ImageReference {
    std::string URL;
    std::int32_t Width = 0;  // pixels
    std::int32_t Height = 0;
};

/// A letter to the player, perhaps with something in it.
struct Mail {
    bool IsRead() const { return Read != Engine::DateTime(); }
    bool HasAttachments() const { return !Attachments.empty(); }
    bool HasLink() const { return !Link.empty() && !LinkLabel.empty(); }
    bool HasImageReferences() const { return !ImageReferences.empty(); }

    /// Takes the first link and picture out of the body, where writers put them as tags:
    /// "<link=https://a.test>More</link>" and "<img src=https://a.test/b.png width=64 height=32></img>".
    void Process();

    std::string ID;
    Engine::DateTime Sent;
    Engine::DateTime Read;  // the smallest date: not yet
    MailActor Sender;
    MailActor Receiver;
    std::string Header;  // this and the body may be keys of texts
    std::string Body;
    std::string Link;
    std::string LinkLabel;
    std::vector<Data::RewardItemData> Attachments;
    std::vector<ImageReference> ImageReferences;
};
/// By their ids.
inline bool operator<(const Mail& a, const Mail& b) { return a.ID < b.ID; }

}  // namespace QARVO::Dunrail::Meta
