#pragma once

#include "runtime/Number.h"
#include "runtime/Object.h"

#include <span>

class ListBase;
class Value;

template <class T> struct Converted;
// Lets code that converts any type to a Value and back also accept a Value itself. Must be declared before `Dynamic` is
// first used with Value, because clang remembers the result.
template <> struct Converted<Value> {
    static constexpr bool known = true;
    static const Value& toValue(const Value& value) { return value; }
    static const Value& fromValue(const Value& value) { return value; }
};

// All types that can be converted to or from a Value.
template <class T>
concept Dynamic = requires { Converted<std::remove_cvref_t<T>>::known; };

// A value of any type, as scripts, art and the server's responses use it. Lists, maps, functions and classes are
// objects.
class Value {
public:
    enum class Kind : uint8_t { Undefined, Null, Boolean, Integer, Real, Text, Object };

    Value() : _kind(Kind::Undefined), _real(0) {}
    Value(std::nullptr_t) : _kind(Kind::Null), _real(0) {}
    Value(bool value) : _kind(Kind::Boolean), _integer(value) {}
    Value(int value) : _kind(Kind::Integer), _integer(value) {}
    Value(double value) : _kind(Kind::Real), _real(value) {}
    // Creates a value from a whole number, which becomes a real one if it doesn't fit into 32 bits.
    template <std::integral T>
    Value(T value) : Value(double(int(value)) == double(value) ? Value(int(value)) : Value(double(value)))
    {
    }
    Value(float value) : Value(double(value)) {}
    Value(Text text) : _kind(text.isNull() ? Kind::Null : Kind::Text), _text(std::move(text)) {}
    Value(const char* text) : Value(Text(text)) {}
    Value(const Value& other) : _kind(other._kind), _real(0)
    {
        if (_kind < Kind::Text) [[likely]]
            copyBits(other);
        else
            hold(other);
    }
    Value(Value&& other) noexcept : _kind(std::exchange(other._kind, Kind::Undefined)), _real(0) { copyBits(other); }
    template <class T> Value(const Ref<T>& ref) : Value(OfObject(), ref.object()) {}
    // Creates a value from any other type that can be converted. Text has a constructor of its own, because its
    // conversion is declared further below, and clang would remember that there is none.
    template <class T>
        requires(!std::is_arithmetic_v<T> && !std::is_same_v<T, Text>) && Dynamic<T>
    Value(const T& value) : Value(Converted<T>::toValue(value))
    {
    }
    template <class T> Value(T*) = delete; // Say Ref<T>(pointer).
    ~Value()
    {
        if (_kind >= Kind::Text)
            clear();
    }
    Value& operator=(const Value& other) { return *this = Value(other); }
    Value& operator=(Value&& other) noexcept
    {
        const Value before = std::move(*this);
        _kind = std::exchange(other._kind, Kind::Undefined);
        copyBits(other);
        return *this;
    }

    // The result of a search for a member that doesn't exist. Null or undefined can't say this, because they can be the
    // value of an existing member.
    static const Value& unknownMember();
    bool isUnknownMember() const { return _kind == Kind::Object && isUnknownObject(); }

    Kind kind() const { return _kind; }
    bool isUndefined() const { return _kind == Kind::Undefined; }
    // Returns true for null and undefined.
    bool isNull() const { return _kind <= Kind::Null; }
    bool isNumber() const { return _kind == Kind::Integer || _kind == Kind::Real; }
    bool isText() const { return _kind == Kind::Text; }
    bool isObject() const { return _kind == Kind::Object; }

    // These functions convert the value to a boolean, a number or a text, and never fail. Null becomes 0, false or
    // "null", and undefined becomes NaN.
    bool toBoolean() const { return _kind == Kind::Boolean ? _integer != 0 : isSomething(); }
    double toNumber() const;
    int toInt() const { return _kind == Kind::Integer ? int(_integer) : toInt32(toNumber()); }
    Text toText() const;
    // Returns the object that this value holds, or null if it holds something else.
    Ref<Object> toObject() const { return _kind == Kind::Object ? _object : nullptr; }

    // Converts the value to a type of the program. Throws a TypeError if that isn't possible.
    template <Dynamic T>
        requires requires(Value value) { Converted<T>::fromValue(value); }
    T to() const
    {
        return Converted<T>::fromValue(*this);
    }
    // Returns the object if it is of this class or interface, otherwise null.
    template <class T> Ref<T> as() const { return _kind == Kind::Object ? Ref<T>(dynamic_cast<T*>(_object)) : nullptr; }

    // Numbers and texts are compared by their value, objects by their identity. Functions are equal if they call the
    // same function.
    friend bool operator==(const Value& a, const Value& b);
    size_t hash() const;

    void visitReferences(ReferenceVisitor& visitor);

private:
    struct OfObject {};
    Value(OfObject, Object* object);
    void hold(const Value& other) noexcept;
    void clear() noexcept;
    bool isUnknownObject() const;
    bool isSomething() const;
    // Copies the content of the other value byte by byte, which is possible for everything that a Value can hold.
    void copyBits(const Value& other)
    {
        static_assert(sizeof(Text) == sizeof _real && sizeof(Object*) <= sizeof _real);
        std::memcpy(static_cast<void*>(&_real), &other._real, sizeof _real);
    }

    Kind _kind;
    union {
        // The value of whole numbers and booleans. It has the full width, because copying the whole union right after a
        // narrower write is slow.
        int64_t _integer;
        double _real;
        Text _text;
        Object* _object;
    };
};

using Values = std::span<const Value>;

template <> struct std::hash<Value> {
    size_t operator()(const Value& value) const { return value.hash(); }
};

[[noreturn]] void raiseWrongType(const Value& value, const char* wanted);

// Converts a null pointer to a value. Needed for functions that return null so that the caller can clear a field with
// the result.
template <> struct Converted<std::nullptr_t> {
    static constexpr bool known = true;
    static Value toValue(std::nullptr_t) { return nullptr; }
};
template <> struct Converted<bool> {
    static constexpr bool known = true;
    static bool fromValue(const Value& value) { return value.toBoolean(); }
};
template <class T>
    requires(std::is_arithmetic_v<T>)
struct Converted<T> {
    static constexpr bool known = true;
    static T fromValue(const Value& value)
    {
        if constexpr (std::is_floating_point_v<T>)
            return T(value.toNumber());
        else if constexpr (sizeof(T) <= 4)
            return T(value.toInt());
        else
            return std::isfinite(value.toNumber()) ? T(value.toNumber()) : T(0);
    }
};
template <> struct Converted<Text> {
    static constexpr bool known = true;
    static Text fromValue(const Value& value) { return value.isNull() ? Text() : value.toText(); }
};
template <class T> struct Converted<Ref<T>> {
    static constexpr bool known = true;
    static Ref<T> fromValue(const Value& value)
    {
        if (value.isNull())
            return nullptr;
        auto ref = value.as<T>();
        if (!ref)
            raiseWrongType(value, __PRETTY_FUNCTION__);
        return ref;
    }
};

// An error as a value. Scripts can read its members message, errorID and stackTrace.
class ErrorValue final : public Object {
public:
    explicit ErrorValue(Error error, std::exception_ptr thrown = nullptr)
        : error(std::move(error)), thrown(std::move(thrown))
    {
    }
    Value getReflectedProperty(Text name) override;
    Text toString() const override { return "Error: " + error.message(); }
    void visitReferences(ReferenceVisitor&) override {}

    const Error error;
    // The original exception, which can be thrown again with its own type.
    const std::exception_ptr thrown;
};
template <> struct Converted<Error> {
    static constexpr bool known = true;
    static Value toValue(const Error& error) { return make<ErrorValue>(error); }
    static Error fromValue(const Value& value)
    {
        auto held = value.as<ErrorValue>();
        return held ? held->error : Error(value.toText());
    }
};
