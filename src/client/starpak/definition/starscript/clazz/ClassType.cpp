/*
 * Keeps one type object per name, starting with five built-in ones and adding others when
 * getClassType() first meets them. Conversions and initial values follow _holds, which stays
 * Nothing for the added types.
 */
#include "starpak/definition/starscript/clazz/ClassType.h"

Ref<HashMap> ClassType::AllClasses()
{
    static const auto& types = *[] {
        auto* all = new Ref<HashMap>(make<HashMap>());
        auto add = [&](const char* name, bool isPrimitive, Holds holds) {
            auto type = make<ClassType>(name, isPrimitive);
            type->_holds = holds;
            (*all)->put(name, type);
        };
        add("Object", false, Holds::Nothing);
        add("String", true, Holds::String);
        add("int", true, Holds::Int);
        add("Number", true, Holds::Number);
        add("Boolean", true, Holds::Boolean);
        return all;
    }();
    return types;
}

Ref<ClassType> ClassType::getClassType(Text name)
{
    if (name.isNull())
        name = "Object";
    if (auto known = AllClasses()->getValue(name).as<ClassType>())
        return known;
    auto type = make<ClassType>(name, false);
    AllClasses()->put(name, type);
    return type;
}

Value ClassType::converted(const Value& value) const
{
    switch (_holds) {
    case Holds::Int: return value.toInt();
    case Holds::Number: return value.toNumber();
    case Holds::Boolean: return value.toBoolean();
    // A null string stays null instead of becoming text.
    case Holds::String: return value.isNull() ? Value(nullptr) : Value(value.toText());
    case Holds::Nothing: break;
    }
    // Reached only by a primitive type without a kind, because castValue() returns values of other
    // types before it gets here.
    throw Error("Unknown primitive class " + _name);
}

Value ClassType::computeInitialValue() const
{
    // String starts as null although it counts as primitive.
    if (!_isPrimitive || _holds == Holds::String)
        return nullptr;
    return _holds == Holds::Boolean ? Value(false) : converted(0);
}
