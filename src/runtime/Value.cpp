/*
 * Implements the parts of Value that depend on its kind, and the conversions of errors and
 * geometry for scripts. The kind decides which member of the union may be read. Kinds from Text
 * upwards own their content, so the header calls hold() and clear() for these and copies the plain
 * kinds as bits. Points, rectangles and matrices become records of numbers, which recordOf()
 * writes and number() reads back.
 */
#include "runtime/Value.h"

#include "runtime/Callable.h"
#include "runtime/Class.h"
#include "runtime/Geometry.h"
#include "runtime/Lives.h"

class UnknownMember : public Object {
    Text toString() const override { return "I do not know"; }
};

const Value& Value::unknownMember()
{
    // Never deleted, so values that refer to it stay valid while the program exits. It is
    // recognised by its address, so there must be just one.
    static const auto& unknown = *new Value(make<UnknownMember>());
    return unknown;
}

bool Value::isUnknownObject() const { return _object == unknownMember()._object; }

Value::Value(OfObject, Object* object) : _kind(object ? Kind::Object : Kind::Null), _object(object)
{
    if (object)
        object->hold();
}

void Value::hold(const Value& other) noexcept
{
    // The copy constructor has set the kind, but no text lives in the union yet. So it is
    // constructed in place, not assigned.
    if (_kind == Kind::Text)
        new (&_text) Text(other._text);
    else
        (_object = other._object)->hold();
}

// Leaves the kind as it was, so this is for the destructor: a second call would release the
// content twice.
void Value::clear() noexcept
{
    if (_kind == Kind::Text)
        _text.~Text();
    else if (_kind == Kind::Object)
        _object->release();
}

bool Value::isSomething() const
{
    switch (_kind) {
    case Kind::Integer: return _integer != 0;
    // NaN differs from 0, so it needs a test of its own to count as false.
    case Kind::Real: return _real != 0 && !std::isnan(_real);
    case Kind::Text: return !_text.isEmpty();
    case Kind::Object: return true;
    default: return false;
    }
}

double Value::toNumber() const
{
    switch (_kind) {
    case Kind::Null: return 0;
    case Kind::Boolean: return double(_integer);
    case Kind::Integer: return double(_integer);
    case Kind::Real: return _real;
    // view() can't throw here, because a null text becomes a value of the kind Null.
    case Kind::Text: return wholeNumber(_text.view());
    default: return NaN;
    }
}

Text Value::toText() const
{
    switch (_kind) {
    case Kind::Undefined: return "undefined";
    case Kind::Null: return "null";
    case Kind::Boolean: return Text::of(_integer != 0);
    case Kind::Integer: return Text::of(int(_integer));
    case Kind::Real: return Text::of(_real);
    case Kind::Text: return _text;
    case Kind::Object: return _object->toString();
    }
    return nullptr;
}

bool operator==(const Value& a, const Value& b)
{
    // Numbers are compared across their two kinds, so 1 equals 1.0. But true doesn't equal 1, null
    // doesn't equal undefined, and NaN doesn't equal itself.
    if (a.isNumber() && b.isNumber())
        return a.toNumber() == b.toNumber();
    if (a._kind != b._kind)
        return false;
    switch (a._kind) {
    case Value::Kind::Boolean: return a._integer == b._integer;
    case Value::Kind::Text: return a._text == b._text;
    case Value::Kind::Object: return a._object == b._object || Callable::same(a._object, b._object);
    default: return true;
    }
}

size_t Value::hash() const
{
    switch (_kind) {
    case Kind::Boolean: return _integer ? 3 : 5;
    // Hashed as a double, because 1 and 1.0 are equal and must have the same hash.
    case Kind::Integer: return std::hash<double>()(double(_integer));
    case Kind::Real: return std::hash<double>()(_real);
    case Kind::Text: return _text.hash();
    case Kind::Object: return Callable::hashOf(_object);
    default: return size_t(_kind);
    }
}

void Value::visitReferences(ReferenceVisitor& visitor)
{
    // If the visitor returns true, the value becomes null, which also releases its object.
    if (_kind == Kind::Object && visitor.reference(_object))
        *this = nullptr;
}

void raiseWrongType(const Value& value, const char* wanted)
{
    // The type is part of a text like "static Ref<T> Converted<Ref<T> >::fromValue(const Value&) [with T = Room]".
    std::string_view name = wanted;
    // In the example above, the name begins 4 characters after the start of "T = " and ends before
    // the next "]" or ";", which gives "Room". Without "T = ", the message shows the whole text.
    size_t from = name.rfind("T = ");
    if (from != std::string_view::npos)
        name = name.substr(from + 4, name.find_first_of("];", from) - from - 4);
    throw TypeError(value.toText() + " is not of the type " + Text(name), 1034);
}

Value ErrorValue::getReflectedProperty(Text name)
{
    if (name == "message")
        return error.message();
    if (name == "errorID")
        return error.id();
    if (name == "stackTrace")
        return error.stackText();
    return Object::getReflectedProperty(name);
}

// A missing member counts as 0, so a record with just x = 5 becomes the point (5, 0). A member
// that holds undefined gives NaN.
static double number(const Value& value, const char* name)
{
    auto object = value.toObject();
    return object->hasReflectedProperty(name) ? object->getReflectedProperty(name).toNumber() : 0;
}

static Value recordOf(std::initializer_list<std::pair<const char*, double>> members)
{
    auto record = make<Record>();
    for (auto& [name, value] : members)
        record->set(name, value);
    return record;
}

Value Converted<Point>::toValue(const Point& p) { return recordOf({{"x", p.x}, {"y", p.y}}); }
Point Converted<Point>::fromValue(const Value& v) { return {number(v, "x"), number(v, "y")}; }

Value Converted<Rectangle>::toValue(const Rectangle& r)
{
    return recordOf({{"x", r.x}, {"y", r.y}, {"width", r.width}, {"height", r.height}});
}

Rectangle Converted<Rectangle>::fromValue(const Value& v)
{
    // Scripts pass null for "no rectangle".
    if (v.isNull())
        return {};
    return {number(v, "x"), number(v, "y"), number(v, "width"), number(v, "height")};
}

Value Converted<Matrix>::toValue(const Matrix& m)
{
    return recordOf({{"a", m.a}, {"b", m.b}, {"c", m.c}, {"d", m.d}, {"tx", m.tx}, {"ty", m.ty}});
}

Matrix Converted<Matrix>::fromValue(const Value& v)
{
    return {number(v, "a"), number(v, "b"), number(v, "c"), number(v, "d"), number(v, "tx"), number(v, "ty")};
}
