#include "starpak/definition/starscript/expressions/Expression.h"

#include "starpak/definition/starscript/expressions/Arguments.h"
#include "starpak/definition/starscript/vm/ValueMembers.h"

Text signOf(Operator operation)
{
    static constexpr const char* kSigns[] = {"", "+", "-", "*", "/", "%", "<", "<=", ">",
        ">=", "==", "!=", "===", "!==", "&&", "||", "&", "|", "^", "<<", ">>", ">>>", " in ", "!", "~", "+", "-",
        "typeof ", "void ", "++", "--"};
    static_assert(std::size(kSigns) == size_t(Operator::Last) + 1);
    return kSigns[size_t(operation)];
}

Value Expression::call(FunctionInvocationContext& context, const Ref<Expressions>& arguments)
{
    const Value function = evaluate(context);
    return ValueMembers::callFunction(function, Arguments(context, arguments), toString());
}

Value Expression::store(FunctionInvocationContext&, Operator, Expression*, bool)
{
    throw Error(toString() + " can't be assigned to");
}

void Expression::remove(FunctionInvocationContext&) { throw Error(toString() + " can't be deleted"); }

Text joined(const Ref<Expressions>& expressions)
{
    Text all = "";
    for (auto expression : expressions)
        all += (all.isEmpty() ? Text("") : Text(", ")) + expression->toString();
    return all;
}
