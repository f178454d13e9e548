#pragma once

#include "common/utils/HashMap.h"

// The type that a field, variable or parameter is declared with. Every name has one for the whole process.
class ClassType : public Object {
    CLASS()
public:
    ClassType(Text name, bool isPrimitive) : _name(std::move(name)), _isPrimitive(isPrimitive) {}

    PROPERTY static Ref<HashMap> AllClasses();
    // "Object" without a name.
    static Ref<ClassType> getClassType(Text name);
    PROPERTY static Ref<ClassType> Type_Object() { return getClassType("Object"); }
    PROPERTY static Ref<ClassType> Type_String() { return getClassType("String"); }
    PROPERTY static Ref<ClassType> Type_Int() { return getClassType("int"); }
    PROPERTY static Ref<ClassType> Type_Number() { return getClassType("Number"); }
    PROPERTY static Ref<ClassType> Type_Boolean() { return getClassType("Boolean"); }

    PROPERTY Text name() const { return _name; }
    PROPERTY bool isPrimitive() const { return _isPrimitive; }

    // The value as this type holds it. Only the primitive ones change any.
    Value castValue(const Value& value) const { return holds(value) ? value : converted(value); }
    UNLISTED bool holds(const Value& value) const
    {
        return !_isPrimitive || (value.kind() == Value::Kind::Integer && _holds <= Holds::Number);
    }
    // Of the values that need no counting, the kinds that it holds: a bit for each.
    UNLISTED uint8_t plainKinds() const
    {
        if (!_isPrimitive)
            return (1 << int(Value::Kind::Text)) - 1;
        return _holds <= Holds::Number ? 1 << int(Value::Kind::Integer) : 0;
    }
    // Of what was declared without a value.
    Value computeInitialValue() const;
    Text toString() const override { return _name; }

private:
    enum class Holds : uint8_t { Int, Number, Boolean, String, Nothing };

    Value converted(const Value& value) const;

    Text _name;
    bool _isPrimitive;
    // Nothing for a primitive type that is not in the table.
    Holds _holds = Holds::Nothing;
};
