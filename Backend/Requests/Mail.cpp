/*
 * Pulls the first link and picture out of a letter's body text and describes the mail records for
 * JSON. Process looks for each tag with FindTag, hands the inside of a picture tag to ReadImage,
 * and cuts out of Body what it has stored in the fields. The Describe overloads pair each field
 * with its JSON name. Link, link label and images are described fields too, so they can be filled
 * before Process runs, and then the body is left alone.
 */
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
    // In "See <link=x>More</link>" begin is 4 and close is 11, so inside is "x", label is "More"
    // and whole is "<link=x>More".
    const std::size_t begin = body.find(opening);
    const std::size_t close = body.find('>', begin);
    if (begin == body.npos || close == body.npos)
        return std::nullopt;
    // The label ends at the next "<" or, when none follows, at the end of the body.
    const std::size_t inside = begin + opening.size(), end = std::min(body.find('<', close), body.size());
    return Tag{body.substr(begin, end - begin), body.substr(inside, close - inside),
               body.substr(close + 1, end - close - 1)};
}

/// "width=64 height=32" gives "64", and leaves what follows the blank. Empty: there is no such attribute.
std::string_view TakeAttribute(std::string_view& attributes) {
    const std::string_view piece = attributes.substr(0, attributes.find(' '));
    // The last piece has no blank after it, so the step is cut to what is left. Otherwise
    // remove_prefix would run past the end.
    attributes.remove_prefix(std::min(piece.size() + 1, attributes.size()));
    // The first "=" splits name from value, so an address may hold further ones.
    const std::size_t sign = piece.find('=');
    return sign == piece.npos ? std::string_view() : piece.substr(sign + 1);
}
/// Address, width and height by their places, whatever they are called. None when one of them can't be read.
std::optional<ImageReference> ReadImage(std::string_view attributes) {
    ImageReference image;
    image.URL = TakeAttribute(attributes);
    // The order matters, since each TakeAttribute call moves on to the next piece.
    for (std::int32_t* const size : {&image.Width, &image.Height}) {
        const std::string_view text = TakeAttribute(attributes);
        const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), *size);
        // The whole value has to be a number: "64px" stops at "p" and is refused, as are an empty
        // value and one too large for 32 bits.
        if (fault != std::errc() || end != text.data() + text.size())
            return std::nullopt;
    }
    return image.URL.empty() ? std::nullopt : std::optional(image);
}

}  // namespace

void Mail::Process() {
    if (Link.empty() && LinkLabel.empty())
        if (const auto link = FindTag(Body, "<link=")) {
            Link = link->inside;
            LinkLabel = link->label;
            // FindTag stops before the closing tag, so it is added here to take the complete tag
            // out.
            Body = Engine::Replaced(Body, link->whole + "</link>", "");
        }
    if (ImageReferences.empty())
        if (const auto tag = FindTag(Body, "<img "))
            if (const auto image = ReadImage(tag->inside)) {  // else the letter stays as it is
                // Once this is filled, another call of Process leaves the pictures in the body
                // alone.
                ImageReferences.push_back(*image);
                Body = Engine::Replaced(Body, tag->whole + "</img>", "");
            }
}

void Describe(Engine::TypeBuilder<MailActor>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field<&MailActor::UID>(SerializedAsAttribute("uid")).Field<&MailActor::Name>(SerializedAsAttribute("name"));
}
void Describe(Engine::TypeBuilder<ImageReference>& type) {
    using Components::Json::SerializedAsAttribute;
    type.Field<&ImageReference::URL>(SerializedAsAttribute("url"))
        .Field<&ImageReference::Width>(SerializedAsAttribute("width"))
        .Field<&ImageReference::Height>(SerializedAsAttribute("height"));
}
void Describe(Engine::TypeBuilder<Mail>& type) {
    using Components::Json::SerializedAsAttribute;
    // The names are those of the data, not of the members: ImageReferences goes by "images".
    type.Field<&Mail::ID>(SerializedAsAttribute("id"))
        .Field<&Mail::Sent>(SerializedAsAttribute("sent"))
        .Field<&Mail::Read>(SerializedAsAttribute("read"))
        .Field<&Mail::Sender>(SerializedAsAttribute("sender"))
        .Field<&Mail::Receiver>(SerializedAsAttribute("receiver"))
        .Field<&Mail::Header>(SerializedAsAttribute("header"))
        .Field<&Mail::Body>(SerializedAsAttribute("body"))
        .Field<&Mail::Link>(SerializedAsAttribute("link"))
        .Field<&Mail::LinkLabel>(SerializedAsAttribute("linkLabel"))
        .Field<&Mail::Attachments>(SerializedAsAttribute("attachments"))
        .Field<&Mail::ImageReferences>(SerializedAsAttribute("images"));
}
static const Engine::Described<MailActor> mailActor;
static const Engine::Described<ImageReference> imageReference;
static const Engine::Described<Mail> mail;

}  // namespace QARVO::Dunrail::Meta
