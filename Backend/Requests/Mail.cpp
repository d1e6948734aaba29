#include "Backend/Requests/Mail.h"

#include "Components/Json/JsonClassInfo.h"
#include "Engine/Text.h"

#include <charconv>
#include <optional>

namespace QARVO::Dunrail::Meta {

namespace {

/// "<link=" inside ">" label: the first such place of a text.
struct Tag {
    std::string whole;  // up to the end of the label
    std::string inside;
    std::string label;
};
std::optional<Tag> FindTag(const std::string& body, std::string_view opening) {
    const std::size_t begin = body.find(opening);
    const std::size_t close = body.find('>', begin);
    if (begin == body.npos || close == body.npos)
        return std::nullopt;
    const std::size_t inside = begin + opening.size(), end = std::min(body.find('<', close), body.size());
    return Tag{body.substr(begin, end - begin), body.substr(inside, close - inside),
               body.substr(close + 1, end - close - 1)};
}

/// "width=64 " gives "64 " and leaves what follows the blank.
std::string TakeAttribute(std::string_view& attributes) {
    const std::string_view piece = attributes.substr(0, attributes.find(' '));
    attributes.remove_prefix(std::min(piece.size() + 1, attributes.size()));
    const std::size_t sign = piece.find('=');
    return sign == piece.npos ? "" : std::string(piece.substr(sign + 1));
}
std::int32_t NumberOf(const std::string& text) {
    std::int32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

}  // namespace

void Mail::Process() {
    if (Link.empty() && LinkLabel.empty())
        if (const auto link = FindTag(Body, "<link=")) {
            Link = link->inside;
            LinkLabel = link->label;
            Body = Engine::Replaced(Body, link->whole + "</link>", "");
        }
    if (ImageReferences.empty())
        if (const auto image = FindTag(Body, "<img ")) {
            std::string_view attributes = image->inside;
            ImageReference& reference = ImageReferences.emplace_back();
            reference.URL = TakeAttribute(attributes);
            reference.Width = NumberOf(TakeAttribute(attributes));
            reference.Height = NumberOf(TakeAttribute(attributes));
            Body = Engine::Replaced(Body, image->whole + "</img>", "");
        }
}

void Describe(Engine::TypeBuilder<MailActor>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field("UID", &MailActor::UID, SerializedAsAttribute("uid"))
        .Field("Name", &MailActor::Name, SerializedAsAttribute("name"));
}
void Describe(Engine::TypeBuilder<ImageReference>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field("URL", &ImageReference::URL, SerializedAsAttribute("url"))
        .Field("Width", &ImageReference::Width, SerializedAsAttribute("width"))
        .Field("Height", &ImageReference::Height, SerializedAsAttribute("height"));
}
void Describe(Engine::TypeBuilder<Mail>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field("ID", &Mail::ID, SerializedAsAttribute("id"))
        .Field("Sent", &Mail::Sent, SerializedAsAttribute("sent"))
        .Field("Read", &Mail::Read, SerializedAsAttribute("read"))
        .Field("Sender", &Mail::Sender, SerializedAsAttribute("sender"))
        .Field("Receiver", &Mail::Receiver, SerializedAsAttribute("receiver"))
        .Field("Header", &Mail::Header, SerializedAsAttribute("header"))
        .Field("Body", &Mail::Body, SerializedAsAttribute("body"))
        .Field("Link", &Mail::Link, SerializedAsAttribute("link"))
        .Field("LinkLabel", &Mail::LinkLabel, SerializedAsAttribute("linkLabel"))
        .Field("Attachments", &Mail::Attachments, SerializedAsAttribute("attachments"))
        .Field("ImageReferences", &Mail::ImageReferences, SerializedAsAttribute("images"));
}
static const Engine::Described<MailActor> mailActor;
static const Engine::Described<ImageReference> imageReference;
static const Engine::Described<Mail> mail;

}  // namespace QARVO::Dunrail::Meta
