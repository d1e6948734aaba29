/*
 * Reads BSON, a binary form of JSON, into a tree of dictionaries, lists and plain values.
 * ParseFile strips the file header and passes the rest to Parse, which lets a Reader walk the
 * bytes once from front to back. Document and Element call each other through Elements for nested
 * values. Bytes is the one place that moves the position and checks it against the end, so every
 * read has to go through it. Input that can't be read ends in a FormatException, never in a
 * partial tree.
 */
#include "Profile/Migration/MombiBsonParser.h"

#include "Components/Json/JsonApi.h"
#include "Engine/Guid.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Format.h"
#include "Foundation/Text/StringUtility.h"

#include <cstring>
#include <limits>

namespace QARVO::Dunrail::Migration {
namespace {

using Engine::DateTime;
using Engine::FormatException;
using Engine::Value;

// Holds a view and not a copy, so the bytes must outlive the reader. After an exception its
// position and depth are no longer meaningful, and it must be dropped.
class Reader {
public:
    explicit Reader(std::string_view bytes) : _bytes(bytes) {}

    std::shared_ptr<Engine::JsonDict> Document() {
        const auto dict = std::make_shared<Engine::JsonDict>();
        Elements([&](std::string key, Value value) {
            // Checked before the add, so that a second value neither replaces the first nor gets
            // lost in silence.
            if (dict->Contains(key))
                throw FormatException("The key \"" + key + "\" stands twice in one document.");
            dict->Add(std::move(key), std::move(value));
        });
        return dict;
    }
    template <class T>
    T Number() {
        // Values lie at any offset, so they are copied out and not read through a cast pointer,
        // which would need alignment. The bytes are taken in the machine's own order, which must
        // be little-endian as in BSON.
        T number;
        std::memcpy(&number, Bytes(sizeof number).data(), sizeof number);
        return number;
    }
    std::string_view Bytes(std::int64_t count) {
        // Compares with what is left and adds nothing to the position, so a huge length can't
        // overflow. With 10 bytes and the position at 8, a count of 3 fails. Lengths from the file
        // may be negative, and they are caught here too.
        if (count < 0 || count > std::ssize(_bytes) - _position)
            throw FormatException(Engine::Format("{0} bytes are wanted at {1}, and the file has {2}.", count, _position,
                                                 std::ssize(_bytes)));
        const auto bytes = _bytes.substr(_position, count);
        _position += count;
        return bytes;
    }

private:
    template <class F>
    void Elements(F take) {
        constexpr int deepest = 100;
        // Each level of documents or lists costs stack, so level 101 is refused before hostile
        // nesting could use it up.
        if (++_depth > deepest)
            throw FormatException("The documents are nested too deeply.");
        const auto length = Number<std::int32_t>();  // with its own 4 bytes and the last one
        // An empty document has length 5. Read from position 0, the length leaves the position at
        // 4 and the end is 4 too, so the loop doesn't run and only the closing byte is left.
        const std::int64_t end = _position + length - 5;
        while (_position < end) {
            const auto type = Number<std::uint8_t>();
            // Type, key and value lie in this order in the bytes, hence the separate statements.
            // The key is moved away only after Element has had it for its messages.
            std::string key = Key();
            Value value = Element(type, key);
            take(std::move(key), std::move(value));
        }
        Bytes(1);
        --_depth;
    }
    std::string Key() {
        const std::size_t begin = _position, end = _bytes.find('\0', begin);
        if (end == _bytes.npos)
            throw FormatException("A key has no end.");
        std::string key(Bytes(end - begin));
        Bytes(1);
        return key;
    }

    Value Element(std::uint8_t type, const std::string& key) {
        switch (type) {
            case 0x01:
                return Number<double>();
            case 0x02:
                return Text();
            case 0x03:
                return Document();
            case 0x04: {
                const auto list = std::make_shared<Engine::JsonList>();
                // A list is stored as a document with indices for keys. They are dropped, and the
                // order of the bytes gives the order of the list.
                Elements([&](const std::string&, Value value) { list->Add(std::move(value)); });
                return list;
            }
            case 0x05:
                return Binary();
            case 0x07:
                return Hex(Bytes(12));
            case 0x08:
                return Number<std::uint8_t>() == 1;
            case 0x09:
                return Date();
            case 0x0A:
                return {};
            case 0x10:
                return Number<std::int32_t>();
            case 0x11:
                return Number<std::uint64_t>();
            case 0x12:
                return Number<std::int64_t>();
            case 0x13:
                return Hex(Bytes(16));  // a decimal, which no save of ours has
            default:
                break;
        }
        // An unknown kind has an unknown size, so it can't be skipped and reading must stop. The
        // groups differ only in their message, and the position given is the one after the key.
        const bool isDeprecated = type == 0x06 || type == 0x0C || type == 0x0E;
        const bool isUnsupported = type == 0x0B || type == 0x0D || type == 0x0F || type == 0x7F || type == 0xFF;
        throw FormatException(Engine::Format(isDeprecated ? "Deprecated element kind, key={0} kind=0x{1:X} pos=0x{2:X}"
                                             : isUnsupported ? "Unsupported element key={0} kind=0x{1:X} pos=0x{2:X}"
                                                             : "Unknown element key={0} kind=0x{1:X} pos=0x{2:X}",
                                             key, type, _position));
    }
    std::string Text() {
        // The text abc has length 4: three bytes are kept and the zero is passed over. A length of
        // 0 asks for -1 bytes, which Bytes refuses, and the wider type keeps the subtraction from
        // overflowing.
        const auto length = Number<std::int32_t>();  // with the zero at its end
        std::string text(Bytes(std::int64_t{length} - 1));
        Bytes(1);
        return text;
    }
    std::string Binary() {
        const auto length = Number<std::int32_t>();
        const auto kind = Number<std::uint8_t>();
        const std::string_view bytes = Bytes(length);
        // Kind 4 is a UUID and becomes its usual text. The bytes of all other kinds are kept as
        // digits.
        if (kind != 4)
            return Hex(bytes);
        if (bytes.size() != 16)
            throw FormatException("An id has " + std::to_string(bytes.size()) + " bytes.");
        Engine::Guid guid;  // its first three groups are little-endian
        // Each entry names the source byte for its place, so a first group stored as 33 22 11 00
        // comes out as 00 11 22 33.
        constexpr std::size_t order[] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};
        for (std::size_t i = 0; i < 16; ++i)
            guid.bytes[i] = bytes[order[i]];
        return guid.ToText();
    }
    Value Date() {
        const auto milliseconds = Number<std::int64_t>();
        constexpr std::int64_t perMillisecond = Engine::TimeSpan::TicksPerMillisecond;
        constexpr std::int64_t most = std::numeric_limits<std::int64_t>::max() / perMillisecond;
        // Clamped first, since the multiplication of an extreme count would overflow, which is
        // undefined for signed numbers. Dates before 1970 are negative and pass.
        const Engine::TimeSpan since1970{std::clamp(milliseconds, -most, most) * perMillisecond};
        return Components::Json::JsonApi::ReflectionSerializeDom(
            (DateTime::UnixEpoch() + since1970).As(Engine::DateTimeKind::Utc));
    }
    static std::string Hex(std::string_view bytes) {
        return Components::Utilities::FormatUtilities::FormatLowercaseHex(
            {reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    }

    std::string_view _bytes;
    std::int64_t _position = 0;
    int _depth = 0;
};

}  // namespace

// The tree has its own copies of all keys and texts, so the bytes may go once this returns.
std::shared_ptr<Engine::JsonDict> MombiBsonParser::Parse(std::string_view document) {
    return Reader(document).Document();
}
std::shared_ptr<Engine::JsonDict> MombiBsonParser::ParseFile(std::string_view bytes) {
    constexpr int hashSize = 20;
    Reader header(bytes);
    std::size_t length = sizeof(std::int32_t);
    // A first number of 20 announces a hash: 4 + 20 + 4 bytes are skipped, 28 in all. With any
    // other number only its own 4 are. The reads throw if the file is shorter, so the substr below
    // can't start past the end.
    if (header.Number<std::int32_t>() == hashSize) {
        header.Bytes(hashSize);
        header.Number<std::int32_t>();  // nobody reads it
        length += hashSize + sizeof(std::int32_t);
    }
    return Parse(bytes.substr(length));
}

}  // namespace QARVO::Dunrail::Migration
