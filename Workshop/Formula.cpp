/*
 * Works out a formula while reading it, in one pass. Sum, Product and Factor stand for the levels
 * of binding, from loose to tight, and brackets lead from Factor back to Sum. They share `_text`,
 * the part not read yet, which gets shorter from the front; `_whole` stays as it was for the
 * messages.
 */
#include "Workshop/Formula.h"

#include "Engine/Math.h"
#include "Workshop/Recipe.h"

#include <charconv>
#include <cstring>
#include <vector>

namespace Workshop {

namespace {

class Reader {
public:
    Reader(std::string_view text, const Variables& variables) : _whole(text), _text(text), _variables(variables) {}

    double Whole() {
        const double value = Sum();
        // Sum stops at what it can't use, such as the bracket in "2)", so anything left over is a
        // mistake.
        if (Next() != '\0')
            Fail();
        return value;
    }

private:
    double Sum() {
        double value = Product();
        for (;;) {
            if (Take('+'))
                value += Product();
            else if (Take('-'))
                value -= Product();
            else
                return value;
        }
    }
    double Product() {
        double value = Factor();
        for (;;) {
            // Things side by side are multiplied from left to right: "1/2 x" with x = 3 gives 1.5.
            // A sign is left to Sum, so "2 -3" gives -1.
            const char next = Next();
            if (Take('*'))
                value *= Factor();
            else if (Take('/'))
                value /= Factor();
            else if (IsLetter(next) || IsDigit(next) || next == '(')
                value *= Factor();
            else
                return value;
        }
    }
    double Factor() {
        // Signs are read here too, so that "2 * -3" works.
        if (Take('-'))
            return -Factor();
        if (Take('+'))
            return Factor();
        if (Take('(')) {
            const double value = Sum();
            Expect(')');
            return value;
        }
        if (IsDigit(Next()))
            return Number();
        if (IsLetter(Next()))
            return Named(Word());
        Fail();
    }
    double Number() {
        double value = 0.0;
        // With `fixed` no exponent is read: in "2e3" the number ends at 2 and e is a name.
        const auto end =
            std::from_chars(_text.data(), _text.data() + _text.size(), value, std::chars_format::fixed).ptr;
        if (end == _text.data())
            Fail();
        _text.remove_prefix(end - _text.data());
        return value;
    }
    double Named(std::string_view word) {
        // The order decides: pi can't be replaced, and a variable called "max" hides the function.
        if (word == "pi")
            return Engine::Pi;
        if (const auto found = _variables.find(word); found != _variables.end())
            return found->second;
        std::vector<double> arguments;
        if (Take('(')) {
            do
                arguments.push_back(Sum());
            while (Take(','));
            Expect(')');
        } else if (!std::strchr("),*/", Next())) {
            // In "1.2 sin 4 pi u" this takes "4 pi u"; with u = 0.125 that is half of pi, and the
            // result 1.2. Likewise "sin x / 2" halves x, while "sin(x) / 2" halves the sine. The
            // end of the text gives no argument, since strchr finds the closing '\0' as well.
            arguments.push_back(Product());
        }
        const std::size_t count = arguments.size();
        if (word == "sin" && count == 1)
            return std::sin(arguments[0]);
        if (word == "cos" && count == 1)
            return std::cos(arguments[0]);
        if (word == "abs" && count == 1)
            return std::abs(arguments[0]);
        if (word == "sqrt" && count == 1)
            return std::sqrt(arguments[0]);
        if (word == "max" && count == 2)
            return std::max(arguments[0], arguments[1]);
        if (word == "min" && count == 2)
            return std::min(arguments[0], arguments[1]);
        if (word == "ramp" && count == 3) {
            // ramp(2, 6, 3) has t = 0.25 and gives 0.0625 * 2.5 = 0.15625. With `from` above `to`
            // it falls instead.
            const double t = std::clamp((arguments[2] - arguments[0]) / (arguments[1] - arguments[0]), 0.0, 1.0);
            return t * t * (3.0 - 2.0 * t);
        }
        throw RecipeError("in the formula \"" + std::string(_whole) + "\" nobody knows \"" + std::string(word) +
                          "\", or it takes other numbers");
    }

    std::string_view Word() {
        // Digits end a word, so "x2" means x times 2.
        std::size_t end = 0;
        while (end < _text.size() && IsLetter(_text[end]))
            ++end;
        const std::string_view word = _text.substr(0, end);
        _text.remove_prefix(end);
        return word;
    }
    char Next() {
        // Spaces are dropped for good, the character behind them stays until Take.
        while (!_text.empty() && _text.front() == ' ')
            _text.remove_prefix(1);
        return _text.empty() ? '\0' : _text.front();
    }
    bool Take(char wanted) {
        if (Next() != wanted)
            return false;
        _text.remove_prefix(1);
        return true;
    }
    void Expect(char wanted) {
        if (!Take(wanted))
            Fail();
    }
    [[noreturn]] void Fail() {
        throw RecipeError("the formula \"" + std::string(_whole) + "\" cannot be read from \"" + std::string(_text) +
                          "\" on");
    }
    static bool IsDigit(char c) { return (c >= '0' && c <= '9') || c == '.'; }
    static bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

    std::string_view _whole;
    std::string_view _text;
    const Variables& _variables;
};

}  // namespace

double Evaluate(std::string_view formula, const Variables& variables) { return Reader(formula, variables).Whole(); }

}  // namespace Workshop
