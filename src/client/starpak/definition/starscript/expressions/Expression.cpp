/*
 * Defines what expressions do unless their class overrides it, and writes operators and lists of
 * expressions as text. By default, an expression is computed by its apply(), is called through its
 * value, and can't be assigned to or deleted. evaluateFor() runs a single expression with code of
 * its own.
 */
#include "starpak/definition/starscript/expressions/Expression.h"

#include "starpak/definition/starscript/expressions/Literals.h"
#include "starpak/definition/starscript/vm/Coder.h"
#include "starpak/definition/starscript/vm/Interpreter.h"

Text signOf(Operator operation)
{
    static constexpr const char* kSigns[] = {"", "+", "-", "*", "/", "%", "<", "<=", ">",
        ">=", "==", "!=", "===", "!==", "&&", "||", "&", "|", "^", "<<", ">>", ">>>", " in ", "!", "~", "+", "-",
        "typeof ", "void ", "++", "--"};
    // This checks only the number of signs. Their order has to follow the enum: Modulo is 5, and
    // kSigns[5] is "%".
    static_assert(std::size(kSigns) == size_t(Operator::Last) + 1);
    return kSigns[size_t(operation)];
}

void Expression::code(Coder& coder, int to) { coder.apply(*this, make<Expressions>(operands()), to); }

void Expression::codeUnused(Coder& coder) { code(coder, coder.temporary()); }

void Expression::codeCall(Coder& coder, const Ref<Expressions>& arguments, int to)
{
    // The function's value is taken before the arguments, which could change it.
    const int function = coder.valueBefore(this, arguments);
    coder.add(
        {.step = Interpreter::callValue, .to = to, .a = function, .more = coder.arguments(arguments), .node = this});
}

void Expression::codeStore(Coder& coder, Operator, const Ref<Expression>&, int, bool)
{
    coder.fail(toString() + " can't be assigned to");
}

void Expression::codeRemove(Coder& coder) { coder.fail(toString() + " can't be deleted"); }

Value Expression::evaluateFor(const Ref<SvmClassInstance>& object, SvmFunction* function)
{
    if (shape == Shape::Literal)
        return static_cast<Literal*>(this)->value;
    // The code is compiled at the first use and then kept. The object and the function are passed
    // to each run, so the same code serves all of them.
    if (!_alone)
        _alone = make<FunctionCode>(*this);
    return Interpreter::evaluate(_alone, object, function);
}

Text joined(const Ref<Expressions>& expressions)
{
    Text all = "";
    for (auto expression : expressions)
        all += (all.isEmpty() ? Text("") : Text(", ")) + expression->toString();
    return all;
}
