#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>

namespace Engine {

/// Bytes that are read once, from front to back.
class Stream {
public:
    static constexpr std::size_t ChunkSize = 81'920;  // what is copied at once

    virtual ~Stream() = default;
    virtual std::size_t Read(std::span<std::byte> into) = 0;  // how many came; 0 at the end
    std::string ReadText();                                   // all that is left
};

/// Bytes or text in memory.
class MemoryStream final : public Stream {
public:
    explicit MemoryStream(std::string bytes) : _bytes(std::move(bytes)) {}
    std::size_t Read(std::span<std::byte> into) override;

private:
    std::string _bytes;
    std::size_t _position = 0;
};

}  // namespace Engine
