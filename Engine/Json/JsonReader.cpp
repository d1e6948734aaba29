/*
 * Parses JSON text by recursive descent and reports a failure with its line and column. The
 * Reader's one piece of moving state is `_at`: Peek and IsNext look ahead without changing it,
 * while Take and the functions that read values advance it. ReadValue picks one of these by the
 * next token, and objects and lists call it again for what they hold. What doesn't parse throws a
 * Failure with a byte offset, which ReadJson catches and Describe turns into a JsonError.
 */
#include "Engine/Json/CharacterSet.h"
#include "Engine/Json/Json.h"
#include "Engine/Json/Levels.h"
#include "Engine/Numbers.h"

#include <algorithm>
#include <array>
#include <charconv>

namespace Engine {
namespace {

// Units from 0xD800 to 0xDBFF are first halves, those from 0xDC00 to 0xDFFF second ones; neither
// is a character alone.
constexpr bool IsHalfOfPair(std::uint32_t unit) { return unit >= 0xD800 && unit < 0xE000; }

// The first byte tells the length, later ones carry six bits each: 0xE9 becomes C3 A9. Halves of
// pairs are not refused here, which AppendUnit relies on to keep a lone one.
void AppendUtf8(std::string& text, std::uint32_t code) {
    const auto add = [&](std::uint32_t byte) { text += static_cast<char>(byte); };
    if (code < 0x80) {
        add(code);
    } else if (code < 0x800) {
        add(0xC0 | code >> 6);
        add(0x80 | (code & 0x3F));
    } else if (code < 0x10000) {
        add(0xE0 | code >> 12);
        add(0x80 | (code >> 6 & 0x3F));
        add(0x80 | (code & 0x3F));
    } else {
        add(0xF0 | code >> 18);
        add(0x80 | (code >> 12 & 0x3F));
        add(0x80 | (code >> 6 & 0x3F));
        add(0x80 | (code & 0x3F));
    }
}

/// The first half of a pair that a text ends with, or 0. It lies there as three bytes of its own.
std::uint32_t OpenFirstHalf(std::string_view text) {
    if (text.size() < 3)
        return 0;
    const auto byte = [&](std::size_t back) {
        return static_cast<std::uint32_t>(static_cast<unsigned char>(text[text.size() - back]));
    };
    // First halves are encoded as ED, then A0 to AF, then any following byte. ED A0 BD gives
    // 0xD000 | 0x800 | 0x3D, which is 0xD83D.
    return byte(3) == 0xED && byte(2) >= 0xA0 && byte(2) < 0xB0 ? 0xD000 | (byte(2) & 0x3F) << 6 | (byte(1) & 0x3F) : 0;
}

/// Appends one 16-bit unit. Two halves that meet become one character; a lone half is kept.
void AppendUnit(std::string& text, std::uint32_t unit) {
    // Only a second half looks back for a partner. With 0xD83D stored and 0xDE00 arriving, the
    // three bytes are cut off and 0x10000 + 0xF400 + 0x200 = 0x1F600 is appended in their place.
    const std::uint32_t first = unit >= 0xDC00 && unit < 0xE000 ? OpenFirstHalf(text) : 0;
    if (first) {
        text.resize(text.size() - 3);
        unit = 0x10000 + ((first - 0xD800) << 10) + (unit - 0xDC00);
    }
    AppendUtf8(text, unit);
}

/// The length of the character that begins here, or 0 when it is broken.
std::size_t CharacterLength(std::string_view text) {
    // Past the end this gives 0, which is no following byte, so a character cut off by the end of
    // the text counts as broken.
    const auto byte = [&](std::size_t i) -> std::uint32_t {
        return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u;
    };
    const auto follows = [&](std::size_t i) { return (byte(i) & 0xC0) == 0x80; };
    const std::uint32_t first = byte(0);
    if (first < 0x80)
        return 1;
    // C0 and C1 are left out because they could only begin a needlessly long form of an ASCII
    // character.
    if (first >= 0xC2 && first < 0xE0)
        return follows(1) ? 2 : 0;
    if (first >= 0xE0 && first < 0xF0) {
        // A character has one valid encoding: E0 80 80 would be a long form of 0. Halves of pairs
        // are refused as well, so they can get into a text by an escape only.
        const bool isTooLong = first == 0xE0 && byte(1) < 0xA0;
        const bool isHalf = first == 0xED && byte(1) >= 0xA0;
        return follows(1) && follows(2) && !isTooLong && !isHalf ? 3 : 0;
    }
    if (first >= 0xF0 && first < 0xF5) {
        const bool isTooLong = first == 0xF0 && byte(1) < 0x90;
        const bool isTooHigh = first == 0xF4 && byte(1) >= 0x90;
        return follows(1) && follows(2) && follows(3) && !isTooLong && !isTooHigh ? 4 : 0;
    }
    return 0;
}

constexpr CharacterSet blanks([](unsigned char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; });
constexpr CharacterSet decimals([](unsigned char c) { return c >= '0' && c <= '9'; });
// Wide enough for hexadecimal numbers and for broken ones: `1-2` or `12ab` is taken as one run and
// judged as a whole afterwards.
constexpr CharacterSet ofNumbers([](unsigned char c) {
    return std::string_view("+-.0123456789abcdefABCDEFxX").find(static_cast<char>(c)) != std::string_view::npos;
});
// Bytes that a text can copy without a closer look. Quotes, backslashes, control characters below
// 0x20 and bytes of longer characters end such a run.
constexpr CharacterSet plain([](unsigned char c) { return c >= 0x20 && c < 0x80 && c != '"' && c != '\\'; });

// Other is punctuation that can't begin a value. None is the end of the text or a character that
// begins no token; the lenient HasNext tells the two apart.
enum class Token { None, Object, List, Text, Number, True, False, Null, Other };

// Thrown inside the Reader and caught in ReadJson. It carries a bare offset, so lines are counted
// only once something has failed.
struct Failure {
    std::string message;
    std::size_t offset;
};

class Reader {
public:
    // Strict sets both flags, LastNameWins only the first, Lenient neither. The text is a view and
    // must outlive the Reader.
    Reader(std::string_view text, JsonRules rules)
        : _text(text), _isStrict(rules != JsonRules::Lenient), _refusesRepeats(rules == JsonRules::Strict) {}

    Value ReadDocument() {
        // A byte order mark is skipped under the two standard rules. The lenient reader doesn't
        // know it and finds no value there.
        if (_isStrict && _text.starts_with("\xEF\xBB\xBF"))
            _at = 3;
        Value value = ReadValue(0);
        if (_isStrict && AfterBlanks() < _text.size())
            FailHere("nothing more may follow here");
        return value;
    }

private:
    std::size_t AfterBlanks() const { return blanks.EndOfRun(_text, _at); }
    bool Has(std::size_t at, std::string_view word) const { return _text.substr(at).starts_with(word); }

    /// The next token. It is not consumed, nor are the blanks before it.
    Token Peek() const {
        const std::size_t at = AfterBlanks();
        if (at == _text.size())
            return Token::None;
        switch (const char c = _text[at]) {
            case '{':
                return Token::Object;
            case '[':
                return Token::List;
            case '}':
            case ']':
            case ':':
            case ',':
                return Token::Other;
            case '"':
                return Token::Text;
            // Only the beginning of a word is compared. Of `trueish` four letters are taken, and
            // whoever reads on meets `ish`.
            case 't':
                return Has(at, "true") ? Token::True : Token::None;
            case 'f':
                return Has(at, "false") ? Token::False : Token::None;
            case 'n':
                return Has(at, "null") ? Token::Null : Token::None;
            default:
                return c == '-' || (c >= '0' && c <= '9') ? Token::Number : Token::None;
        }
    }
    bool IsNext(char c) const {
        const std::size_t at = AfterBlanks();
        return at < _text.size() && _text[at] == c;
    }
    void Take(std::size_t length = 1) { _at = AfterBlanks() + length; }

    [[noreturn]] void FailAt(std::size_t offset, std::string message) { throw Failure{std::move(message), offset}; }
    /// People are shown the character that is wrong. Stored places of the lenient reader count from the last
    /// token.
    [[noreturn]] void FailHere(std::string message) {
        const std::size_t at = AfterBlanks();
        if (at == _text.size())
            message += ", but the text ends";
        FailAt(_isStrict ? at : _at, std::move(message));
    }

    // The level is the number of objects and lists around this value, 0 for the outermost. Peek
    // has consumed nothing, so each branch takes its own token.
    Value ReadValue(int level) {
        switch (Peek()) {
            case Token::Object:
                return ReadObject(level + 1);
            case Token::List:
                return ReadList(level + 1);
            case Token::Text:
                return ReadText();
            case Token::Number:
                return ReadNumber();
            case Token::True:
                Take(4);
                return true;
            case Token::False:
                Take(5);
                return false;
            case Token::Null:
                Take(4);
                return {};
            default:
                FailHere("expected a value");
        }
    }

    Value ReadObject(int level) {
        CheckLevel(level);
        Take();
        // The offset of the opening brace, which Take has just passed.
        const std::size_t start = _at - 1;
        std::shared_ptr<JsonDict> object;
        while (HasNext('}', object != nullptr, "expected ',' or '}'")) {
            if (_isStrict && !IsNext('"'))
                FailHere("expected a name in quotes");
            // Remembered because a repeated name is noticed only after its value has been read,
            // when `_at` is far beyond it.
            const std::size_t nameAt = AfterBlanks();
            std::string name = ReadText();
            if (!IsNext(':'))
                FailHere("expected ':' after the name");
            Take();
            Value value = ReadValue(level);
            // The first member creates the object and can't repeat a name, so the check begins
            // with the second.
            if (!object)
                object = std::make_shared<JsonDict>();
            else if (_refusesRepeats && object->Contains(name))
                FailAt(nameAt, "the name \"" + name + "\" stands twice in this object");
            object->Set(std::move(name), std::move(value));
        }
        // Empty objects share one instance, so no start is recorded for them: it would show in all
        // the others.
        if (!object)
            return JsonDict::SharedEmpty();
        object->SetStart(start);
        return object;
    }

    Value ReadList(int level) {
        CheckLevel(level);
        Take();
        std::shared_ptr<JsonList> list;
        while (HasNext(']', list != nullptr, "expected ',' or ']'")) {
            Value element = ReadValue(level);
            if (!list)
                list = std::make_shared<JsonList>(4);
            list->Add(std::move(element));
        }
        return list ? list : JsonList::SharedEmpty();
    }

    // Called before the bracket is consumed, so the strict error points at it. As nested values
    // are read by recursion, this limit also bounds the depth of the call stack.
    void CheckLevel(int level) {
        if (level > MostJsonLevels)
            FailHere("more than " + std::to_string(MostJsonLevels) + " levels of objects and lists");
    }

    /// Goes on to the next member or element. False after the closing bracket, which is consumed.
    bool HasNext(char close, bool hasOne, const char* expected) {
        if (_isStrict) {
            if (IsNext(close))
                return Take(), false;
            // Before the first element no comma is asked for. One that stands there, as in `[,1]`,
            // fails when the element itself is read.
            if (!hasOne)
                return true;
            if (!IsNext(','))
                FailHere(expected);
            Take();
            if (IsNext(close))
                FailHere("no ',' may stand before the end");
            return true;
        }
        // Commas separate nothing here, they are just skipped: `[,1,,2 3]` has three elements.
        while (IsNext(','))
            Take();
        if (Peek() == Token::None)
            FailHere(expected);
        if (!IsNext(close))
            return true;
        Take();
        return false;
    }

    std::string ReadText() {
        const std::size_t start = AfterBlanks();
        _at = start + std::max<std::size_t>(1, CharacterLength(_text.substr(start)));  // lenient: any quote will do
        std::string text(TakePlain());                                                 // mostly that is all
        // Each round deals with the one byte that stopped the plain run, then copies the next run
        // in bulk.
        for (;; text += TakePlain()) {
            // A strict error points at the opening quote, since the end of the text says little
            // about which text was left open.
            if (_at == _text.size())
                FailAt(_isStrict ? start : _at, "this text has no closing quote");
            const char c = _text[_at];
            if (c == '"') {
                ++_at;
                return text;
            }
            if (c == '\\') {
                ReadEscape(text);
            } else if (static_cast<unsigned char>(c) < 0x20) {
                if (_isStrict)
                    FailAt(_at, "a line break or control character must be written as an escape");
                text += c;
                ++_at;
            } else {
                // Here the byte is 0x80 or more, as TakePlain and the branches above have dealt
                // with the rest. Broken UTF-8 is refused under lenient rules, too.
                const std::size_t length = CharacterLength(_text.substr(_at));
                if (length == 0)
                    FailAt(_at, "this is not valid UTF-8");
                text.append(_text, _at, length);
                _at += length;
            }
        }
    }
    std::string_view TakePlain() {
        const std::size_t first = _at;
        _at = plain.EndOfRun(_text, _at);
        return _text.substr(first, _at - first);
    }

    void ReadEscape(std::string& text) {
        const std::size_t start = _at++;
        if (_at == _text.size())
            FailAt(_at, "this text has no closing quote");
        // Two lists in step: `n` is at index 5 of the letters, and index 5 of the meanings is the
        // line break.
        constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        const char letter = _text[_at];
        if (const std::size_t i = letters.find(letter); i != std::string_view::npos) {
            text += meanings[i];
            ++_at;
        } else if (letter == 'u') {
            ++_at;
            const std::uint32_t unit = ReadUnit();
            // Strict rules want a first half and right after it a second one as another escape.
            // Anything else is reported at the first backslash.
            if (_isStrict && IsHalfOfPair(unit)) {
                if (unit >= 0xDC00 || !Has(_at, "\\u"))
                    FailAt(start, "half a character");
                _at += 2;
                const std::uint32_t second = ReadUnit();
                if (second < 0xDC00 || second >= 0xE000)
                    FailAt(start, "half a character");
                // The order matters: the first half is stored as three bytes, which the second
                // call finds and replaces by the whole character.
                AppendUnit(text, unit);
                AppendUnit(text, second);
                return;
            }
            // Under lenient rules a half may come here alone. If the next escape brings its
            // partner, AppendUnit still joins them.
            AppendUnit(text, unit);
        } else if (_isStrict) {
            FailAt(start, "unknown escape");
        } else {
            _at += std::max<std::size_t>(1, CharacterLength(_text.substr(_at)));  // it disappears
        }
    }
    std::uint32_t ReadUnit() {
        // Checked once in front, so the loop can take four characters without looking for the end.
        if (_text.size() - _at < 4)
            FailAt(_at, "expected four hexadecimal digits");
        std::uint32_t unit = 0;
        for (int i = 0; i < 4; ++i) {
            const char digit = _text[_at++];
            std::uint32_t value = 0;
            // Converted one digit at a time, so that the error can name the character that doesn't
            // fit.
            if (std::from_chars(&digit, &digit + 1, value, 16).ec != std::errc())
                FailAt(_at, InvalidDigit(digit));
            unit = unit << 4 | value;
        }
        return unit;
    }
    static std::string InvalidDigit(char digit) {
        // A byte from 0x80 on is only part of a character and would make the message invalid
        // UTF-8, so `?` stands for it. For `g` the text ends with `g (103)`.
        const auto code = static_cast<unsigned char>(digit);
        return "Invalid Hex char " + std::string(1, code < 0x80 ? digit : '?') + " (" + std::to_string(code) + ")";
    }

    Value ReadNumber() {
        const std::size_t start = AfterBlanks();
        _at = ofNumbers.EndOfRun(_text, start);
        const std::string_view run = _text.substr(start, _at - start);
        // At most 18 digits fit into 64 signed bits whatever they are, so the result needs no
        // check.
        if (IsShortAndWhole(run)) {  // most of them are
            std::int64_t number = 0;
            std::from_chars(run.data(), run.data() + run.size(), number);
            return number;
        }
        const std::size_t failAt = _isStrict ? start : _at;
        // This stands before the hexadecimal branch, so strict rules refuse `0x10` and lenient
        // ones read it as 16.
        if (_isStrict && !IsStandardNumber(run))
            FailAt(failAt, "this is not a number");
        if (run.size() >= 3 && (run.starts_with("0x") || run.starts_with("0X")))
            return ReadHexadecimal(run.substr(2));

        const bool isWhole = run.find_first_of(".eE") == std::string_view::npos;
        std::int64_t whole = 0;
        double number = 0.0;
        NumberFault fault = isWhole ? Engine::ReadNumber(run, whole) : Engine::ReadNumber(run, number);
        if (isWhole && fault == NumberFault::None)
            return whole;
        // Too large for a signed number: up to 18446744073709551615 it stays whole as an unsigned
        // one, beyond that, or below the signed range, it is read as a double. Lenient rules
        // report it as too large instead.
        if (isWhole && fault == NumberFault::Overflow && _isStrict) {
            std::uint64_t large = 0;
            if (std::from_chars(run.data(), run.data() + run.size(), large).ec == std::errc() && run[0] != '-')
                return large;
            fault = Engine::ReadNumber(run, number);
        }
        if (fault == NumberFault::None)
            return number;
        FailAt(failAt, fault == NumberFault::Format ? "this is not a number" : "this number is too large");
    }
    Value ReadHexadecimal(std::string_view digits) {
        std::uint64_t bits = 0;
        const char* const end = digits.data() + digits.size();
        const auto [stop, fault] = std::from_chars(digits.data(), end, bits, 16);
        // The run may hold characters such as `.` or `x` that are no digits, so the conversion
        // must reach its end. More than 16 digits are refused even if the first are zeros.
        if (stop != end || fault != std::errc() || digits.size() > 16)
            FailAt(_at, "this is not a hexadecimal number");
        // The count of digits chooses the width, not the value: 0xFFFFFFFF becomes -1 in 32 bits,
        // while 0x0FFFFFFFF has nine digits and becomes 4294967295.
        return digits.size() <= 8 ? Value(static_cast<std::int32_t>(static_cast<std::uint32_t>(bits)))
                                  : Value(static_cast<std::int64_t>(bits));
    }
    static bool IsShortAndWhole(std::string_view run) {
        // The run has at least one character, as Peek saw a digit or a minus. A lone minus and
        // numbers like `007` are left to the slower way.
        const std::size_t first = run[0] == '-';
        const std::size_t count = run.size() - first;
        return count > 0 && count <= 18 && (run[first] != '0' || count == 1) &&
               decimals.EndOfRun(run, first) == run.size();
    }
    static bool IsStandardNumber(std::string_view run) {
        std::size_t at = 0;
        const auto digits = [&] {
            const std::size_t first = at;
            at = decimals.EndOfRun(run, at);
            return at - first;
        };
        // Consumes one character if it is among these. Callers ignore the result where the
        // character is optional, as with signs.
        const auto take = [&](std::string_view any) {
            const bool is = at < run.size() && any.find(run[at]) != std::string_view::npos;
            at += is;
            return is;
        };
        take("-");
        const bool beginsWithZero = at < run.size() && run[at] == '0';
        const std::size_t whole = digits();
        // `0` and `0.5` pass, `01` and `-` don't.
        if (whole == 0 || (beginsWithZero && whole > 1))
            return false;
        if (take(".") && digits() == 0)
            return false;
        if (take("eE")) {
            take("+-");
            if (digits() == 0)
                return false;
        }
        // Whatever is left over, such as the `-2` of `1-2`, makes the run no number.
        return at == run.size();
    }

    std::string_view _text;
    bool _isStrict;
    bool _refusesRepeats;
    std::size_t _at = 0;  // after the last consumed token
};

JsonError Describe(Failure failure, std::string_view text) {
    const std::string_view before = text.substr(0, std::min(failure.offset, text.size()));
    const std::size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0
    // Bytes that continue a character are not counted, so the column is in characters. If a line
    // begins with a two-byte letter, what follows it is in column 2, not 3.
    const auto isFirstByte = [](char c) { return (static_cast<unsigned char>(c) & 0xC0) != 0x80; };
    return {std::move(failure.message), before.size(),
            static_cast<int>(std::count(before.begin(), before.end(), '\n')) + 1,
            static_cast<int>(std::count_if(before.begin() + lineStart, before.end(), isFirstByte)) + 1};
}

}  // namespace

JsonReading ReadJson(std::string_view text, JsonRules rules) {
    try {
        return {Reader(text, rules).ReadDocument(), std::nullopt};
    } catch (Failure& failure) {
        // The tree read so far is dropped, and the caller gets an empty value beside the error.
        return {{}, Describe(std::move(failure), text)};
    }
}

std::string JsonError::ToText() const {
    return "line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + message;
}

}  // namespace Engine
