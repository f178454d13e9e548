/*
 * Compiles the statements that evaluate, declare, assign and delete. Usually they hand their parts
 * to Coder while the function is compiled. SetCommand with a plain name and
 * SuperConstructorCommand instead pass themselves to coder.apply(), and their own apply() does the
 * work when the script runs, with the evaluated operands.
 */
#include "starpak/definition/starscript/commands/Assignments.h"

#include "starpak/definition/starscript/expressions/Names.h"
#include "starpak/definition/starscript/expressions/VarChain.h"
#include "starpak/definition/starscript/vm/Coder.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

void EvaluateExpressionCommand::code(Coder& coder)
{
    if (expression)
        expression->codeUnused(coder);
    else
        coder.put(expression, Coder::NOWHERE);
}
Text EvaluateExpressionCommand::toString() const { return expression->toString() + ";"; }

void VarInitCommand::code(Coder& coder)
{
    // Without a value, the default of the type is computed once, during compilation, and stored as
    // a constant.
    coder.declare(name, type, value ? coder.valueOf(value) : coder.constant(type->computeInitialValue()));
}
Text VarInitCommand::toString() const
{
    return "var " + name + ":" + type->name() + (value ? " = " + value->toString() : Text("")) + ";";
}

void AssignmentCommand::code(Coder& coder) { coder.assign(target, operation, value); }
Text AssignmentCommand::toString() const
{
    return target->toString() + " " + signOf(operation) + "= " + value->toString() + ";";
}

Text SetCommand::variableName() const
{
    auto chain = as<VarChainExpression>(target);
    // A target such as "x" gives its name, while one such as "a.b" is no single variable and gives
    // null.
    auto variable = as<VarExpression>(chain ? chain->whole() : target);
    return variable ? variable->name : nullptr;
}
void SetCommand::code(Coder& coder)
{
    Text name = variableName();
    if (name.isNull())
        coder.assign(target, Operator::None, value);
    else {
        // The variable is set by name while the code runs, so the function has to support lookups
        // by name.
        coder.askForVariables();
        coder.apply(*this, make<Expressions>(std::vector{value}));
    }
}
Value SetCommand::apply(FunctionInvocationContext& context, Values operands)
{
    // The only operand is the value, because code() passes a list of one.
    context.putVarValueBC(&context, variableName(), operands[0]);
    return {};
}
Text SetCommand::toString() const { return target->toString() + " = " + value->toString() + ";"; }

void AddCommand::code(Coder& coder) { coder.assign(target, Operator::Add, value); }
Text AddCommand::toString() const { return target->toString() + " += " + value->toString() + ";"; }

void DeleteCommand::code(Coder& coder)
{
    if (target)
        target->codeRemove(coder);
    else
        coder.put(target, Coder::NOWHERE);
}
Text DeleteCommand::toString() const { return "delete " + target->toString() + ";"; }

void SuperConstructorCommand::code(Coder& coder) { coder.apply(*this, arguments); }
Value SuperConstructorCommand::apply(FunctionInvocationContext& context, Values operands)
{
    context.classInstance()->callSuperConstructor(context, operands);
    return {};
}
Text SuperConstructorCommand::toString() const { return "super(" + joined(arguments) + ");"; }
