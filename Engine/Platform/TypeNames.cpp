/*
 * Makes readable type names from the mangled ones of the C++ ABI, falling back to the raw name
 * when demangling fails.
 */
#include "Engine/Platform/TypeNames.h"

#include "Engine/Text.h"

#include <cxxabi.h>
#include <cstdlib>
#include <memory>

namespace Engine {

std::string FullNameOf(std::type_index type) {
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           &std::free);
    return Replaced(name ? name.get() : type.name(), "::", ".");
}

std::string ShortNameOf(const std::type_info& type) {
    const std::string name = FullNameOf(type);
    const std::size_t arguments = name.find('<');  // whose own names hold dots, too
    // "A.List<B.C>" gives "List<B.C>", as the search runs back from the '<'. Without a dot, npos +
    // 1 is 0 and the whole name stays.
    return name.substr(name.rfind('.', arguments) + 1);
}

}  // namespace Engine
