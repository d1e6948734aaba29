#pragma once

#include <string>
#include <vector>

namespace QARVO::Dunrail {

/// Begins a mail in the player's own program for them. Nothing uses it yet.
class AppEmail {
public:
    AppEmail& SetAddress(const std::string& address);
    AppEmail& SetSubject(const std::string& subject);
    AppEmail& AddToBody(const std::string& text);  // a line
    AppEmail& AddToBody(const std::string& key, const std::string& value);
    AppEmail& AddToBreakLineToBody();
    void Send() const;

private:
    std::string _address;
    std::string _subject;
    std::vector<std::string> _body;
};

}  // namespace QARVO::Dunrail
