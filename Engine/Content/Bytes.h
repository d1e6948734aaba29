#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Engine {

/// Puts plain values one after the other into bytes that BytesReader reads in the same order.
class BytesWriter {
public:
    template <class T>
        requires std::is_trivially_copyable_v<T>
    void Add(const T& value) {
        _bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void Add(std::string_view text) {
        Add(static_cast<std::uint32_t>(text.size()));
        _bytes.append(text);
    }
    void Add(const std::string& text) { Add(std::string_view(text)); }
    template <class T>
        requires std::is_trivially_copyable_v<T>
    void Add(const std::vector<T>& list) {
        Add(static_cast<std::uint32_t>(list.size()));
        _bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
    }
    const std::string& Bytes() const { return _bytes; }

private:
    std::string _bytes;
};

/// Reads what BytesWriter wrote. Bytes that end too early throw; nothing is read past their end.
class BytesReader {
public:
    explicit BytesReader(std::string_view bytes) : _rest(bytes) {}

    template <class T>
    T Read() {
        if constexpr (std::same_as<T, std::string> || std::same_as<T, std::string_view>) {  // the latter: no copy
            return T(Take(Read<std::uint32_t>()));
        } else if constexpr (requires { typename T::value_type; }) {
            using Element = typename T::value_type;
            const std::size_t count = Read<std::uint32_t>();
            const std::string_view taken = Take(count * sizeof(Element));
            T list(count);
            if (count > 0)
                std::memcpy(list.data(), taken.data(), taken.size());
            return list;
        } else if constexpr (std::same_as<T, bool>) {
            return Read<std::uint8_t>() != 0;  // a damaged file may hold any byte
        } else {
            static_assert(std::is_trivially_copyable_v<T>);
            T value;
            std::memcpy(&value, Take(sizeof value).data(), sizeof value);
            return value;
        }
    }

private:
    std::string_view Take(std::size_t count) {
        if (count > _rest.size())
            throw std::runtime_error("the file ends too early");
        const std::string_view taken = _rest.substr(0, count);
        _rest.remove_prefix(count);
        return taken;
    }

    std::string_view _rest;
};

}  // namespace Engine
