/*
 * Sets up a field of a script class and gives its starting value, taken from its own expression if
 * there is one and otherwise from its type.
 */
#include "starpak/definition/starscript/clazz/SvmField.h"

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

SvmField::SvmField(
    bool isPublic, bool isStatic, bool isConstant, Text name, Ref<ClassType> fieldType, Ref<Expression> expression)
    : isPublic(isPublic), isStatic(isStatic), isConstant(isConstant), name(std::move(name)),
      fieldType(fieldType ? fieldType : ClassType::Type_Object()), expression(std::move(expression))
{
}

Value SvmField::computeInitialValue(Ref<SvmClassInstance> object) const
{
    return expression ? expression->evaluateFor(object) : fieldType->computeInitialValue();
}

// From here on, computeInitialValue() uses the default of the type.
void SvmField::destroy() { expression = nullptr; }
