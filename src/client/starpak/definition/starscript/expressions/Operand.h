#pragma once

#include "starpak/definition/starscript/expressions/Literals.h"
#include "starpak/definition/starscript/expressions/Names.h"

// The value of an expression where it stands already, which is most of them: a variable or a literal. Null for others.
// Code that runs in between may change it.
inline const Value* standingValue(Expression& expression, FunctionInvocationContext& context)
{
    if (expression.shape == Expression::Shape::Name) {
        Variable* variable = context.ownVariable(static_cast<VarExpression&>(expression).cache);
        return variable ? &variable->value : nullptr;
    }
    return expression.shape == Expression::Shape::Literal ? &static_cast<Literal&>(expression).value : nullptr;
}
