/*
 * Parses JSON text into JSONObjects, JSONArrays and plain values in one pass. JSONDecoder::decode
 * runs a JSONParser, which holds one token at a time and asks its JSONTokenizer for the next.
 * parseValue, parseArray and parseObject call each other, and return while the last token of their
 * value is still the current one. The tokenizer only marks where a string lies, so the parser has
 * to fetch the text before it moves on. Objects and arrays come from the pool if there is one, and
 * the result then depends on the pool not being reset.
 */
#include "rpc/serialization/JSONDecoder.h"

#include <charconv>

// ---- The pool ----

JSONDecoderObjectPool::JSONDecoderObjectPool(int initial) : _initial(std::max(initial, 1))
{
    _objects.grow(_initial);
    _arrays.grow(_initial);
}

Ref<JSONDecoderObjectPool> JSONDecoderObjectPool::sharedInstance()
{
    // Never freed, so it can still be used while other static objects are destroyed at exit.
    static const auto& shared = *new Ref(make<JSONDecoderObjectPool>(20000));
    return shared;
}

// Empties the objects and arrays that were handed out, but keeps them for the next use. A value
// that was decoded with the pool loses its contents here, so it has to be read before.
void JSONDecoderObjectPool::reset()
{
    _objects.reset();
    _arrays.reset();
}

template <class T> void JSONDecoderObjectPool::Table<T>::grow(int initial)
{
    // The first call creates the initial number, and later calls add half of what is there: 20000,
    // 30000, 45000. At least one is added, because half of one rounds down to zero.
    size_t size = items.empty() ? size_t(initial) : items.size() + std::max<size_t>(items.size() / 2, 1);
    items.reserve(size);
    while (items.size() < size)
        items.push_back(make<T>());
}

template <class T> void JSONDecoderObjectPool::Table<T>::reset()
{
    for (size_t i = 0; i < used; ++i)
        items[i]->clear();
    used = 0;
}

// ---- The tokens ----

// Remembers recent texts. An answer repeats the same keys thousands of times, and this way they share their memory.
class RecentTexts {
public:
    // Each slot holds one text, and a different text with the same slot replaces it. The reference
    // is only good until then, so callers that keep the text have to copy it.
    const Text& get(std::string_view chars)
    {
        Text& text = _texts[slotOf(chars)];
        if (text != chars)
            text = chars;
        return text;
    }

private:
    // Mixes the length with at most four characters, so long texts cost no more than short ones.
    // If two texts get the same slot, only the sharing is lost, because get compares them in full.
    // An empty text has no first or last character to read, hence the fixed slot.
    static size_t slotOf(std::string_view chars)
    {
        if (chars.empty())
            return 0;
        auto at = [&](size_t i) { return size_t(uint8_t(chars[i])); };
        size_t size = chars.size();
        size_t mixed = size * 0x9E3779B1 + at(0) * 0x85EBCA77 + at(size / 2) * 0xC2B2AE3D + at(size - 1) * 0x27D4EB2F
            + at(size / 3) * 0x165667B1;
        return (mixed >> 15) % kCount;
    }
    static constexpr size_t kCount = 1024;
    std::array<Text, kCount> _texts;
};

static RecentTexts& recentTexts()
{
    static auto& texts = *new RecentTexts;
    return texts;
}

// Splits the text into tokens. The value of a string or number is only calculated when it is needed.
class JSONTokenizer {
public:
    enum Kind : char { End = 0, String = '"', Number = '0', True = 't', False = 'f', Null = 'n', NotANumber = 'N' };

    JSONTokenizer(std::string_view text, bool strict)
        : _begin(text.data()), _at(text.data()), _end(text.data() + text.size()), _strict(strict)
    {
    }

    // Returns whether only white space is left.
    bool atEnd()
    {
        while (_at < _end && (*_at == ' ' || *_at == '\n' || *_at == '\r' || *_at == '\t'))
            ++_at;
        // The start of the token, on which inner, shown and the position in error messages depend.
        _from = _at;
        return _at == _end;
    }
    // Moves to the next token, and returns its kind: one of the above, or a punctuation mark.
    char next()
    {
        if (atEnd())
            return End;
        switch (char c = *_at) {
        case '"': return takeString();
        case '{':
        case '}':
        case '[':
        case ']':
        case ':':
        case ',': ++_at; return c;
        case 't': return takeWord("true", True);
        case 'f': return takeWord("false", False);
        case 'n': return takeWord("null", Null);
        case 'N': return takeWord("NaN", NotANumber);
        // Characters that can't start a token also end up here, and takeNumber reports them as
        // unexpected. This includes a zero byte, which is therefore not mistaken for End.
        default: return takeNumber();
        }
    }

    const Text& key() const
    {
        if (!_escaped)
            return recentTexts().get(inner());
        return recentTexts().get(unescaped().view());
    }
    Text string() const
    {
        // Values of 8 bytes or more get a text of their own, and so don't displace keys from the
        // recent texts.
        return _escaped ? unescaped() : inner().size() < 8 ? recentTexts().get(inner()) : Text(inner());
    }
    double number() const { return _number; }
    // The token's characters, as written in the text.
    Text shown() const { return std::string_view(_from, size_t(_at - _from)); }

    [[noreturn]] void parseError(const Text& message) const
    {
        throw Error(message + " (at byte " + Text::of(double(_from - _begin)) + ")");
    }

private:
    std::string_view inner() const { return {_from + 1, size_t(_at - _from - 2)}; }
    static bool isDigit(char c) { return c >= '0' && c <= '9'; }

    char takeString()
    {
        _escaped = false;
        for (++_at; _at < _end; ++_at) {
            if (*_at == '"') {
                ++_at;
                return String;
            }
            if (*_at == '\\') {
                _escaped = true;
                // Skips the escaped character, so that an escaped quote doesn't end the string.
                // This also guarantees unescaped a character after each backslash.
                ++_at;
            } else if (uint8_t(*_at) < 0x20 && _strict) {
                parseError("Control characters must be escaped in a string");
            }
        }
        // A backslash at the very end of the text has moved the position beyond it.
        _at = _end;
        parseError("Unterminated string literal");
    }
    char takeWord(std::string_view word, Kind kind)
    {
        if (!std::string_view(_at, size_t(_end - _at)).starts_with(word))
            return takeNumber();
        _at += word.size();
        return kind;
    }
    char takeNumber()
    {
        const char* at = _at + (*_at == '-');
        const char* digits = at;
        int64_t whole = 0;
        // 18 digits fit an int64_t, so this can't overflow. Whole numbers up to that length are
        // finished here. With more digits, a fraction or an exponent, from_chars reads the number
        // again from its start.
        for (; at < _end && isDigit(*at) && at - digits < 18; ++at)
            whole = whole * 10 + (*at - '0');
        // Requires a digit, and allows a leading zero only on its own: 0 and -0.5 pass, 07 and a
        // lone minus don't.
        bool valid = at > digits && (*digits != '0' || at == digits + 1);
        if (!valid)
            parseError("Unexpected " + Text(std::string_view(_at, 1)) + " encountered");
        if (at == _end || !(isDigit(*at) || *at == '.' || *at == 'e' || *at == 'E')) {
            _number = *_at == '-' ? -double(whole) : double(whole);
            _at = at;
            return Number;
        }
        auto [end, error] = std::from_chars(_at, _end, _number);
        // from_chars doesn't store a result that is out of range. strtod gives infinity for 1e999
        // and practically zero for 1e-999.
        if (error == std::errc::result_out_of_range)
            _number = std::strtod(std::string(_at, end).c_str(), nullptr);
        // from_chars accepts a number that ends with its decimal point, such as "1.", but JSON
        // doesn't.
        if (!isDigit(end[-1]))
            parseError("Expecting a digit but found " + Text(std::string_view(end, end < _end ? 1 : 0)));
        _at = end;
        return Number;
    }
    Text unescaped() const;
    char16_t takeHex(const char*& at) const;

    const char *_begin, *_at, *_end;
    const char* _from = nullptr;
    bool _strict;
    bool _escaped = false;
    double _number = 0;
};

char16_t JSONTokenizer::takeHex(const char*& at) const
{
    uint16_t unit = 0;
    const char* last = inner().data() + inner().size();
    // Stops at the end of the string's contents, so that an escape with too few digits can't take
    // in the closing quote or what follows it.
    auto [end, error] = std::from_chars(at, std::min(at + 4, last), unit, 16);
    if (end != at + 4)
        parseError("A unicode escape needs four hexadecimal digits");
    at = end;
    return unit;
}

Text JSONTokenizer::unescaped() const
{
    std::string out;
    const char* at = inner().data();
    for (const char* end = at + inner().size(); at < end;) {
        if (*at != '\\') {
            out += *at++;
            continue;
        }
        // Decode consecutive \u escapes together, because two of them can form one character.
        std::u16string units;
        while (at + 1 < end && at[0] == '\\' && at[1] == 'u')
            units += takeHex(at += 2);
        if (!units.empty()) {
            out += Text::ofUtf16(units).view();
            continue;
        }
        constexpr std::string_view marks = "bfnrt\"\\/", meant = "\b\f\n\r\t\"\\/";
        // The two texts correspond by position: n is at index 2 of the marks, and index 2 of the
        // meanings is a line feed. A u doesn't get here, because the loop above has either decoded
        // it or failed.
        size_t which = marks.find(at[1]);
        if (which != std::string_view::npos)
            out += meant[which];
        else if (_strict)
            parseError("Unknown escape in a string: " + Text(std::string_view(at, 2)));
        else
            out.append(at, 2);
        at += 2;
    }
    return out;
}

// ---- The values ----

class JSONParser {
public:
    JSONParser(std::string_view text, bool strict, JSONDecoderObjectPool* pool)
        : _tokens(text, strict), _strict(strict), _pool(pool)
    {
    }

    Value parse()
    {
        _token = _tokens.next();
        Value value = parseValue();
        // If not strict, anything after the first value is ignored.
        if (_strict && !_tokens.atEnd())
            _tokens.parseError("Unexpected characters left in input stream");
        return value;
    }

private:
    // No answer is nested this deeply, and the stack can take more.
    static constexpr int kDeepest = 1000;
    // No answer has this many values. Each takes up to a hundred bytes of memory, and a server could send millions of
    // them in a few kilobytes.
    static constexpr int kMostValues = 2'000'000;

    [[noreturn]] void fail(const Text& message)
    {
        _tokens.parseError(_token == JSONTokenizer::End ? "Unexpected end of input" : message + _tokens.shown());
    }
    // Moves to the next token, and fails at the end of the text.
    void advance()
    {
        _token = _tokens.next();
        if (_token == JSONTokenizer::End)
            fail("");
    }

    Value parseValue()
    {
        // Counts objects and arrays as well as what they contain, but not keys: [1, [2]] counts as
        // four.
        if (++_count > kMostValues)
            _tokens.parseError("Too many values");
        switch (_token) {
        case '{': return parseObject();
        case '[': return parseArray();
        case JSONTokenizer::String: return _tokens.string();
        case JSONTokenizer::Number: return _tokens.number();
        case JSONTokenizer::True: return true;
        case JSONTokenizer::False: return false;
        case JSONTokenizer::Null: return nullptr;
        case JSONTokenizer::NotANumber:
            // In strict mode, NaN is refused like a token that can't start a value.
            if (!_strict)
                return NaN;
            [[fallthrough]];
        default: fail("Unexpected ");
        }
    }

    // Reads the opening bracket, and returns whether the closing bracket follows directly.
    bool isEmpty(char closing)
    {
        // Each level is a further nested call of parseValue, so this limits the use of the stack.
        // The depth is lowered after the closing bracket, so neighbours don't add up: [[], []]
        // only reaches 2.
        if (++_depth > kDeepest)
            _tokens.parseError("More than " + Text::of(kDeepest) + " levels of objects and arrays");
        advance();
        // If not strict, a lone comma counts as empty: [,] is an empty array, but [,1] fails.
        if (_token == ',' && !_strict) {
            advance();
            if (_token != closing)
                fail("Leading commas are not supported.  Expecting '" + Text::ofUnit(char16_t(closing))
                    + "' but found ");
        }
        return _token == closing;
    }
    // Returns whether the closing bracket follows after an element. Otherwise, moves to the next element.
    bool isLast(char closing)
    {
        advance();
        if (_token == closing)
            return true;
        if (_token != ',')
            fail("Expecting " + Text::ofUnit(char16_t(closing)) + " or , but found ");
        advance();
        // If not strict, a comma may precede the closing bracket: [1,] has one element. In strict
        // mode the caller's loop goes on, and fails because the bracket is neither a value nor a
        // key.
        return _token == closing && !_strict;
    }

    Value parseArray()
    {
        Ref<JSONArray> array = _pool ? _pool->newJSONArray() : make<DefaultJSONArray>();
        if (!isEmpty(']')) {
            do
                array->addItem(parseValue());
            while (!isLast(']'));
        }
        --_depth;
        return array;
    }

    Value parseObject()
    {
        auto object = _pool ? _pool->newJSONObject() : make<JSONObject>();
        if (!isEmpty('}')) {
            do {
                if (_token != JSONTokenizer::String)
                    fail("Expecting string but found ");
                // Has to be copied before the next advance, after which the tokenizer refers to
                // the colon instead.
                Text key = _tokens.key();
                advance();
                if (_token != ':')
                    fail("Expecting : but found ");
                advance();
                object->putAny(key, parseValue());
            } while (!isLast('}'));
        }
        --_depth;
        return object;
    }

    JSONTokenizer _tokens;
    bool _strict;
    JSONDecoderObjectPool* _pool;
    char _token = JSONTokenizer::End;
    int _depth = 0;
    int _count = 0;
};

void JSONDecoder::decode(const Text& jsonString, bool strict, Ref<JSONDecoderObjectPool> objectPool)
{
    // Checked before anything changes, so the previous value is kept if this fails.
    if (objectPool && !objectPool->isReset())
        throw Error("JSONDecoder Object Pool is not reset");
    // Cleared first, so that a failed parse leaves null and not the result of an earlier call.
    _value = nullptr;
    _value = JSONParser(jsonString.view(), strict, objectPool.get()).parse();
}
