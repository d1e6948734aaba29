#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// A text as one segment of a path: whatever it holds, it can't lead elsewhere. "a/b?" becomes "a%2Fb%3F".
std::string EscapedSegment(std::string_view text);

/// The address that a reference names, seen from a base: "https://a.test/x?y" and "/z" give
/// "https://a.test/z". Throws a FormatException when the base isn't absolute.
std::string ResolvedUrl(const std::string& base, const std::string& reference);

/// Whether it names a host, by http or https.
bool IsAbsoluteUrl(const std::string& url);

/// Whether nobody on the way can read what is sent there: it goes by https, or stays on this computer.
bool IsSafeForSecrets(const std::string& url);

}  // namespace Engine
