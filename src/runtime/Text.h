#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

class Value;

// A text in UTF-8 that can't be changed. A text can be null, which isn't the same as an empty text. Positions and
// lengths count UTF-16 units, because the game's content does so.
class Text {
public:
    constexpr Text() = default;
    constexpr Text(std::nullptr_t) {}
    Text(const char* chars);
    Text(std::string_view chars);
    Text(const std::string& chars) : Text(std::string_view(chars)) {}
    Text(const Text& other) : _body(other._body) { hold(); }
    Text(Text&& other) noexcept : _body(std::exchange(other._body, nullptr)) {}
    ~Text() { drop(); }
    Text& operator=(const Text& other) noexcept
    {
        other.hold();
        drop();
        _body = other._body;
        return *this;
    }
    Text& operator=(Text&& other) noexcept
    {
        std::swap(_body, other._body);
        return *this;
    }

    static Text of(bool value) { return value ? "true" : "false"; }
    static Text of(int32_t value);
    static Text of(uint32_t value) { return of(double(value)); }
    static Text of(double value);
    static Text ofUtf16(std::u16string_view units);
    static Text ofUnit(char16_t unit) { return ofUtf16({&unit, 1}); }

    bool isNull() const { return !_body; }
    // Returns true if the text is null or has no characters.
    bool isEmpty() const { return !_body || _body->size == 0; }
    explicit operator bool() const { return !isEmpty(); }

    // Returns the text's bytes in UTF-8. Throws a NullError if the text is null.
    std::string_view view() const
    {
        if (!_body) [[unlikely]]
            raiseNull();
        return {_body->chars(), _body->size};
    }
    // Returns the text's bytes in UTF-8, or "" if the text is null.
    std::string_view orEmpty() const { return _body ? view() : std::string_view(); }
    std::string str() const { return std::string(view()); }
    const char* chars() const { return view().data(); }
    std::u16string utf16() const;

    int length() const;
    // Returns the UTF-16 unit at this position, or -1 if it is outside the text.
    int unitAt(int position) const;
    Text charAt(int position) const;
    // Returns the text between two positions, without the character at the second one. Negative positions count as 0.
    // The order of the positions doesn't matter.
    Text substring(int from, int to = 0x7fffffff) const;
    // Returns `count` characters of the text, beginning at `from`. A negative position is counted from the end.
    Text substr(int from, int count = 0x7fffffff) const;
    int indexOf(const Text& part, int from = 0) const;
    int lastIndexOf(const Text& part, int from = 0x7fffffff) const;
    bool contains(const Text& part) const { return view().find(part.view()) != std::string_view::npos; }
    bool startsWith(std::string_view start) const { return view().substr(0, start.size()) == start; }
    bool endsWith(std::string_view end) const;
    // replace() replaces the first occurrence of the part, replaceAll() every one.
    Text replace(const Text& part, const Text& by) const;
    Text replaceAll(const Text& part, const Text& by) const;
    std::vector<Text> split(const Text& separator) const;
    // Removes white space at both ends.
    Text trim() const;
    Text toUpper() const;
    Text toLower() const;

    uint32_t hash() const
    {
        if (!_body)
            return 0;
        return _body->hash ? _body->hash : (_body->hash = hashOf(view()));
    }
    static constexpr uint32_t hashOf(std::string_view chars)
    {
        uint32_t hash = 2166136261u;
        for (char c : chars)
            hash = (hash ^ uint8_t(c)) * 16777619u;
        return hash ? hash : 1;
    }

    friend bool operator==(const Text& a, const Text& b)
    {
        return a._body == b._body || (a._body && b._body && a.view() == b.view());
    }
    friend bool operator==(const Text& a, const char* b) { return b ? a._body && a.view() == b : a.isNull(); }
    friend bool operator==(const Text& a, std::string_view b) { return a._body && a.view() == b; }
    friend bool operator==(const Text& a, std::nullptr_t) { return a.isNull(); }
    friend bool operator<(const Text& a, const Text& b) { return a.orEmpty() < b.orEmpty(); }

    // These operators join a text with another value. Null is written as "null".
    friend Text operator+(const Text& a, const Text& b) { return join(a.shown(), b.shown()); }
    friend Text operator+(const Text& a, const char* b) { return join(a.shown(), b); }
    friend Text operator+(const char* a, const Text& b) { return join(a, b.shown()); }
    template <class T>
        requires std::is_arithmetic_v<T>
    friend Text operator+(const Text& a, T b)
    {
        return join(a.shown(), of(b).view());
    }
    friend Text operator+(const Text& a, const Value& b);
    template <class T> Text& operator+=(const T& other) { return *this = *this + other; }

private:
    struct Body {
        uint32_t count;
        uint32_t size;
        mutable uint32_t hash;
        bool ascii;
        char* chars() { return reinterpret_cast<char*>(this + 1); }
        const char* chars() const { return reinterpret_cast<const char*>(this + 1); }
    };

    static Body* make(size_t size);
    static Text join(std::string_view a, std::string_view b);
    std::string_view shown() const { return _body ? view() : "null"; }
    [[noreturn]] static void raiseNull();

    void hold() const
    {
        if (_body)
            ++_body->count;
    }
    void drop()
    {
        if (_body && --_body->count == 0)
            ::operator delete(_body);
    }

    Body* _body = nullptr;
};

template <> struct std::hash<Text> {
    size_t operator()(const Text& text) const { return text.hash(); }
};
