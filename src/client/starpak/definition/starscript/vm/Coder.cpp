/*
 * Translates a tree of statements and expressions into a flat list of instructions that work on
 * numbered registers. Named variables have the lowest numbers, temporary values follow, and
 * constants come last. The nodes of the tree call back into the coder to add their instructions,
 * while scopes free the temporaries again. The number of registers is known only at the end, so
 * finish() has to run after everything else has been added.
 */
#include "starpak/definition/starscript/vm/Coder.h"

#include "starpak/definition/starscript/expressions/Literals.h"
#include "starpak/definition/starscript/expressions/Names.h"
#include "starpak/definition/starscript/expressions/Operators.h"

Coder::Coder(FunctionCode& code) : _code(code), _declared(code.names.size()), _used(int(code.names.size()))
{
    // Parameters have the first places among the names and hold a value from the start. Other
    // names count as declared only after declare().
    std::fill_n(_declared.begin(), code.parameterTypes.size(), true);
    _code.registerCount = _used;
}

void Coder::function()
{
    statements(_code.commands);
    // Reached only if no statement has returned before, so such a function returns null.
    add({.step = Interpreter::giveBack, .a = constant(nullptr)});
    finish();
}

void Coder::result(Expression& expression)
{
    add({.step = Interpreter::giveBack, .a = valueOf(&expression)});
    finish();
}

void Coder::finish()
{
    // Constants were numbered -1, -2 and so on, and ~ turns these into 0, 1 and so on. With a
    // registerCount of 5, they get the registers 5 and 6. Other places aren't negative and stay as
    // they are.
    auto settle = [this](int& place) {
        if (place < 0 && place != NOWHERE)
            place = _code.registerCount + ~place;
    };
    for (auto& instruction : _code.instructions) {
        settle(instruction.to);
        settle(instruction.a);
        settle(instruction.b);
    }
    for (int& place : _code.arguments)
        settle(place);
}

// ---- Values ----

int Coder::constant(Value value)
{
    _code.constants.push_back(std::move(value));
    return -int(_code.constants.size());
}

int Coder::temporaries(int count)
{
    const int first = _used;
    _used += count;
    // Scopes lower _used again, so registerCount keeps the highest number that was in use at the
    // same time.
    _code.registerCount = std::max(_code.registerCount, _used);
    return first;
}

void Coder::put(const Ref<Expression>& expression, int to)
{
    if (!expression)
        return add({.step = Interpreter::failMissing});
    // Frees what the expression needs on the way. The register `to` was reserved by the caller, so
    // it stays in use.
    Scope scope(*this);
    expression->code(*this, to);
}

int Coder::valueOf(const Ref<Expression>& expression)
{
    if (expression && expression->shape == Expression::Shape::Literal)
        return constant(static_cast<Literal&>(*expression).value);
    if (expression && expression->shape == Expression::Shape::Name)
        if (int place = variable(static_cast<VarExpression&>(*expression).name); place != NOWHERE)
            return place;
    // Reserved outside the scope in put(), so the value lasts until the scope of the caller ends.
    const int to = temporary();
    put(expression, to);
    return to;
}

bool Coder::isQuiet(const Ref<Expression>& expression) const
{
    if (!expression || expression->shape == Expression::Shape::Literal)
        return true;
    // A name without a certain register has to be looked up at run time, so it isn't quiet.
    if (expression->shape == Expression::Shape::Name)
        return variable(static_cast<VarExpression&>(*expression).name) != NOWHERE;
    auto binary = as<BinaryExpression>(expression);
    return binary && isQuiet(binary->left) && isQuiet(binary->right);
}

bool Coder::areQuiet(const Ref<Expressions>& expressions) const
{
    auto& all = expressions->items();
    return std::all_of(all.begin(), all.end(), [this](auto& one) { return isQuiet(one); });
}

// In a == a++ with a = 1, the right side isn't quiet, so 1 is copied before a becomes 2. Without
// the copy, the comparison would read 2 from the register of a.
int Coder::valueBefore(const Ref<Expression>& expression, bool isNextQuiet)
{
    if (isNextQuiet)
        return valueOf(expression);
    const int to = temporary();
    put(expression, to);
    return to;
}

int Coder::valuesOf(const Ref<Expressions>& expressions)
{
    // Reserves the whole row first, so that temporaries of the single expressions can't end up
    // between the values.
    const int first = temporaries(expressions->size());
    int to = first;
    for (auto& expression : expressions->items())
        put(expression, to++);
    return first;
}

int Coder::arguments(const Ref<Expressions>& expressions)
{
    const int first = temporaries(expressions->size());
    // The layout is the number of arguments, the first reserved register, then the place of each
    // value. Two computed arguments with first = 7 give 2, 7, 7, 8.
    std::vector<int> places{expressions->size(), first};
    const bool quiet = areQuiet(expressions);
    for (auto& expression : expressions->items()) {
        places.push_back(first + int(places.size()) - 2);
        // A literal can't change, so its constant is used directly. A variable is used directly
        // only if no other argument can change it before the call.
        if (expression->shape == Expression::Shape::Literal || (quiet && expression->shape == Expression::Shape::Name))
            places.back() = valueOf(expression);
        else
            put(expression, places.back());
    }
    // Added only now because calls nested in the arguments add their own entries during put(),
    // which would otherwise split this one.
    _code.arguments.insert(_code.arguments.end(), places.begin(), places.end());
    return int(_code.arguments.size() - places.size());
}

int Coder::variable(const Text& name) const
{
    int place = _code.placeOf(name);
    if (place < 0)
        return NOWHERE;
    if (_declared[size_t(place)])
        return place;
    // The name has a register, but the variable may not be declared yet on some path, so it must
    // be looked up at run time.
    _code.asksForVariables = true;
    return NOWHERE;
}

void Coder::declare(const Text& name, Ref<ClassType> type, int value)
{
    int place = _code.placeOf(name);
    if (place < 0)
        return;
    // Set only here, so code compiled before this point doesn't treat the variable as declared.
    _declared[size_t(place)] = true;
    add({.step = Interpreter::declare, .to = place, .a = value, .node = type.get()});
}

void Coder::move(int to, int from)
{
    if (to != from)
        add({.step = Interpreter::move, .to = to, .a = from});
}

void Coder::assign(const Ref<Expression>& target, Operator operation, const Ref<Expression>& value)
{
    if (target && value)
        target->codeStore(*this, operation, value, NOWHERE, false);
    else
        add({.step = Interpreter::failMissing});
}

void Coder::apply(ScriptNode& node, const Ref<Expressions>& operands, int to)
{
    const int first = valuesOf(operands);
    add({.step = Interpreter::apply, .to = to, .a = first, .b = operands->size(), .node = &node});
}

void Coder::fail(const Text& message) { add({.step = Interpreter::fail, .a = constant(message)}); }

void Coder::combine(Operator operation, int to, int a, int b)
{
    auto step = Interpreter::combine;
    // Operators without their own step share the general one, which gets the operator from the
    // instruction.
    switch (operation) {
    case Operator::Add: step = Interpreter::add; break;
    case Operator::Subtract: step = Interpreter::subtract; break;
    case Operator::Multiply: step = Interpreter::multiply; break;
    default: break;
    }
    add({.step = step, .operation = operation, .to = to, .a = a, .b = b});
}

// ---- Statements and jumps ----

void Coder::statements(const Ref<Statements>& commands)
{
    for (auto& command : commands->items()) {
        Scope scope(*this);
        add({.step = Interpreter::beginStatement, .more = command->sourceLine, .node = command.get()});
        command->code(*this);
    }
}

void Coder::jump(Jumps& jumps, Instruction instruction)
{
    // The index is taken before the instruction is added, so it is the index of the jump itself.
    jumps.push_back(here());
    add(instruction);
}

void Coder::jumpIf(bool when, const Ref<Expression>& condition, Jumps& jumps)
{
    Scope scope(*this);
    auto binary = as<BinaryExpression>(condition);
    if (!binary)
        return jump(jumps, {.step = Interpreter::jumpIf, .when = when, .a = valueOf(condition)});
    const auto operation = binary->operation;
    if (operation == Operator::And || operation == Operator::Or) {
        // If the left side has this value, the right side is not evaluated.
        const bool decides = operation == Operator::Or;
        Jumps decided;
        // For a && b with `when` false, a false left side already jumps to the target. With `when`
        // true, a false left side jumps past the test of b instead, and only a true b reaches the
        // target.
        jumpIf(decides, binary->left, when == decides ? jumps : decided);
        jumpIf(when, binary->right, jumps);
        return aim(decided);
    }
    // Both sides are compared by the jump itself, without a register for the result. The left side
    // has to be computed first.
    const int a = valueBefore(binary->left, binary->right), b = valueOf(binary->right);
    auto* step = operation == Operator::Less ? Interpreter::jumpIfLess : Interpreter::jumpIfCombined;
    jump(jumps, {.step = step, .operation = operation, .when = when, .a = a, .b = b});
}

void Coder::jumpBackIf(const Ref<Expression>& condition, size_t to)
{
    Jumps back;
    jumpIf(true, condition, back);
    aim(back, to);
}

void Coder::aim(const Jumps& jumps, size_t to)
{
    // Distances count from the jump itself: from 10 to 14 is 4, and from 12 back to 3 is -9.
    for (size_t at : jumps)
        _code.instructions[at].more = int(to) - int(at);
}

void Coder::breakOrContinue(bool isBreak)
{
    auto* left = _breakable;
    // "continue" passes over statements that aren't loops, while "break" takes the innermost one
    // of either kind.
    while (left && !isBreak && !left->isLoop)
        left = left->outer;
    // Outside of such a statement, "break" and "continue" end the function and return null.
    if (!left)
        return add({.step = Interpreter::giveBack, .a = constant(nullptr)});
    // If the statement was begun outside the current try, a plain jump isn't enough, because the
    // try runs in its own interpreter loop, which has to be left too.
    auto step = left->tries == _tries ? Interpreter::jump : Interpreter::leave;
    jump(isBreak ? left->breaks : left->continues, {.step = step});
}
