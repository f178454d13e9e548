#pragma once

#include "common/utils/HashMap.h"

// The declared type of a field, variable or parameter. There is one object for each name, which lasts as long as the
// process.
class ClassType : public Object {
    CLASS()
public:
    ClassType(Text name, bool isPrimitive) : _name(std::move(name)), _isPrimitive(isPrimitive) {}

    PROPERTY static Ref<HashMap> AllClasses();
    // Returns the type with this name, or the type "Object" if the name is null.
    static Ref<ClassType> getClassType(Text name);
    PROPERTY static Ref<ClassType> Type_Object() { return getClassType("Object"); }
    PROPERTY static Ref<ClassType> Type_String() { return getClassType("String"); }
    PROPERTY static Ref<ClassType> Type_Int() { return getClassType("int"); }
    PROPERTY static Ref<ClassType> Type_Number() { return getClassType("Number"); }
    PROPERTY static Ref<ClassType> Type_Boolean() { return getClassType("Boolean"); }

    PROPERTY Text name() const { return _name; }
    PROPERTY bool isPrimitive() const { return _isPrimitive; }

    // Converts the value to this type if it is a primitive one, such as int. Otherwise returns the value unchanged.
    Value castValue(const Value& value) const { return holds(value) ? value : converted(value); }
    UNLISTED bool holds(const Value& value) const
    {
        return !_isPrimitive || (value.kind() == Value::Kind::Integer && _holds <= Holds::Number);
    }
    // Returns the kinds of numbers and other simple values that this type accepts without conversion, with one bit for
    // each kind.
    UNLISTED uint8_t plainKinds() const
    {
        if (!_isPrimitive)
            return (1 << int(Value::Kind::Text)) - 1;
        return _holds <= Holds::Number ? 1 << int(Value::Kind::Integer) : 0;
    }
    // Returns the value with which a variable of this type starts if its declaration contains none, such as 0 or null.
    Value computeInitialValue() const;
    Text toString() const override { return _name; }

private:
    enum class Holds : uint8_t { Int, Number, Boolean, String, Nothing };

    Value converted(const Value& value) const;

    Text _name;
    bool _isPrimitive;
    // The primitive type: Int, Number or another one. Nothing for types that aren't primitive.
    Holds _holds = Holds::Nothing;
};
