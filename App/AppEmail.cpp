/*
 * Collects address, subject and body lines through chained calls and hands them to the system as
 * one mailto link. Each part is escaped on its way in, so Send only has to join them.
 */
#include "App/AppEmail.h"

#include "Engine/Http/Url.h"
#include "Engine/Platform/SystemServices.h"

namespace QARVO::Dunrail {

static constexpr const char* LineEnd = "%0A";

/// A device's name may hold signs that would end the text, or add people to the mail.
static std::string Harmless(const std::string& text) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string harmless;
    for (const char character : text) {
        // Where char is signed, bytes from 128 up would be negative and fail the test below. As
        // unsigned values they pass it and stay as they are.
        const auto byte = static_cast<unsigned char>(character);
        // "a&b" becomes "a%26b": '&' is 38, which gives digits[2] and digits[6].
        if (byte > 32 && byte != 127 && std::string_view("&#%?").find(character) == std::string_view::npos)
            harmless += character;
        else
            harmless += {'%', digits[byte / 16], digits[byte % 16]};
    }
    return harmless;
}

AppEmail& AppEmail::SetAddress(const std::string& address) {
    _address = Engine::EscapedSegment(address);
    return *this;
}
AppEmail& AppEmail::SetSubject(const std::string& subject) {
    _subject = Engine::EscapedSegment(subject);
    return *this;
}
AppEmail& AppEmail::AddToBody(const std::string& text) {
    _body.push_back(Harmless(text));
    return *this;
}
AppEmail& AppEmail::AddToBody(const std::string& key, const std::string& value) {
    return AddToBody(key + ": " + value);
}
AppEmail& AppEmail::AddToBreakLineToBody() {
    // Goes past Harmless, which would turn the '%' into "%25". Send puts a line end after this
    // entry too, so one call adds two.
    _body.emplace_back(LineEnd);
    return *this;
}
void AppEmail::Send() const {
    std::string body;
    for (const std::string& entry : _body)
        body += entry + LineEnd;
    Engine::OpenLink("mailto:" + _address + "?subject=" + _subject + "&body=" + body);
}

}  // namespace QARVO::Dunrail
