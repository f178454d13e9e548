#include "starpak/definition/starscript/commands/Assignments.h"

#include "starpak/definition/starscript/expressions/Arguments.h"
#include "starpak/definition/starscript/expressions/Names.h"
#include "starpak/definition/starscript/expressions/VarChain.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

Completion EvaluateExpressionCommand::execute(FunctionInvocationContext& context)
{
    expression->evaluate(context);
    return Completion::Normal;
}
Text EvaluateExpressionCommand::toString() const { return expression->toString() + ";"; }

Completion VarInitCommand::execute(FunctionInvocationContext& context)
{
    context.declare(name, *type, value ? value->evaluate(context) : type->computeInitialValue());
    return Completion::Normal;
}
Text VarInitCommand::toString() const
{
    return "var " + name + ":" + type->name() + (value ? " = " + value->toString() : Text("")) + ";";
}

Completion AssignmentCommand::execute(FunctionInvocationContext& context)
{
    target->store(context, operation, value.get(), false);
    return Completion::Normal;
}
Text AssignmentCommand::toString() const
{
    return target->toString() + " " + signOf(operation) + "= " + value->toString() + ";";
}

Text SetCommand::variableName() const
{
    auto chain = as<VarChainExpression>(target);
    auto variable = as<VarExpression>(chain ? chain->whole() : target);
    return variable ? variable->name : nullptr;
}
Completion SetCommand::execute(FunctionInvocationContext& context)
{
    if (Text name = variableName(); !name.isNull())
        context.putVarValueBC(&context, name, value->evaluate(context));
    else
        target->store(context, Operator::None, value.get(), false);
    return Completion::Normal;
}
Text SetCommand::toString() const { return target->toString() + " = " + value->toString() + ";"; }

Completion AddCommand::execute(FunctionInvocationContext& context)
{
    target->store(context, Operator::Add, value.get(), false);
    return Completion::Normal;
}
Text AddCommand::toString() const { return target->toString() + " += " + value->toString() + ";"; }

Completion DeleteCommand::execute(FunctionInvocationContext& context)
{
    target->remove(context);
    return Completion::Normal;
}
Text DeleteCommand::toString() const { return "delete " + target->toString() + ";"; }

Completion SuperConstructorCommand::execute(FunctionInvocationContext& context)
{
    context.classInstance()->callSuperConstructor(context, Arguments(context, arguments));
    return Completion::Normal;
}
Text SuperConstructorCommand::toString() const { return "super(" + joined(arguments) + ");"; }
