/*
 * Compiles reading, calling, assigning and deleting for whatever a script refers to by a name or
 * key. A name that the coder knows as a variable is used in its register, and other names are
 * looked up by instructions that carry the node. Other assignments go through coder.store(), which
 * gets one function that adds the reading of the old value and one that adds the writing of the
 * new value. Owners and keys are computed before operands and arguments, and only once.
 */
#include "starpak/definition/starscript/expressions/Names.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/vm/Coder.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

// ---- Plain names ----

void VarExpression::code(Coder& coder, int to)
{
    if (int place = coder.variable(name); place != Coder::NOWHERE)
        coder.move(to, place);
    else
        coder.add({.step = isThis() ? Interpreter::readThis : Interpreter::readName, .to = to, .node = this});
}

void VarExpression::codeCall(Coder& coder, const Ref<Expressions>& arguments, int to)
{
    // The value is in a register already or is the object itself, so no function has to be found
    // by name and the general call is enough.
    if (isThis() || coder.variable(name) != Coder::NOWHERE)
        return Expression::codeCall(coder, arguments, to);
    // The function is looked up first if the arguments could change the variable.
    int function = Coder::NOWHERE;
    // callName finds the function itself, so `function` stays NOWHERE if the arguments are quiet.
    auto* step = Interpreter::callName;
    if (!coder.areQuiet(arguments)) {
        function = coder.temporary();
        step = Interpreter::callFound;
        coder.add({.step = Interpreter::readVariable, .to = function, .node = this});
    }
    coder.add({.step = step, .to = to, .a = function, .more = coder.arguments(arguments), .node = this});
}

void VarExpression::codeStore(Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld)
{
    const int place = coder.variable(name);
    if (place == Coder::NOWHERE)
        return coder.store(
            operation, operand, to, answerOld,
            [&](int old) { coder.add({.step = Interpreter::readName, .to = old, .node = this}); },
            [&](int value) { coder.add({.step = Interpreter::writeName, .a = value, .node = this}); });
    // The variable changes in its own register, and `a` names the register for the answer. If i is
    // 4, i++ leaves 5 in i and answers 4, while ++i answers 5.
    if (!operand)
        return coder.add({.step = Interpreter::increment,
            .operation = operation == Operator::Increment ? Operator::Add : Operator::Subtract,
            .when = answerOld,
            .to = place,
            .a = to});
    if (operation == Operator::None) {
        const int from = coder.valueOf(operand);
        // For a = a, both registers are the same and there is nothing to do.
        return from == place ? void() : coder.add({.step = Interpreter::set, .to = place, .a = from});
    }
    // The old value is taken before the operand runs. If a is 1, a += ++a adds 1 and 2 and stores
    // 3.
    const int old = coder.valueBefore(this, operand), changed = coder.temporary();
    coder.combine(operation, changed, old, coder.valueOf(operand));
    coder.add({.step = Interpreter::set, .to = place, .a = changed});
}

// ---- Members ----

static void codeStoreAt(
    Coder& coder, int owner, int key, Operator operation, const Ref<Expression>& operand, int to, bool answerOld)
{
    // In setAt, `to` names the register of the owner, not a target for a result. The new value is
    // in `a`.
    coder.store(
        operation, operand, to, answerOld,
        [&](int old) { coder.add({.step = Interpreter::getAt, .to = old, .a = owner, .b = key}); },
        [&](int value) { coder.add({.step = Interpreter::setAt, .to = owner, .a = value, .b = key}); });
}

void AssociationExpression::code(Coder& coder, int to)
{
    // The owner goes first, because computing the key could change a variable that the owner is
    // read from.
    const int of = coder.valueBefore(owner, key), at = coder.valueOf(key);
    coder.add({.step = Interpreter::getAt, .to = to, .a = of, .b = at});
}

void AssociationExpression::codeCall(Coder& coder, const Ref<Expressions>& arguments, int to)
{
    // Both get registers of their own, because the arguments run between them and the call.
    const int of = coder.temporary(), at = coder.temporary();
    coder.put(owner, of);
    coder.put(key, at);
    coder.add(
        {.step = Interpreter::callAt, .to = to, .a = of, .b = at, .more = coder.arguments(arguments), .node = this});
}

void AssociationExpression::codeStore(
    Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld)
{
    // For list[i++] += 2, the item is read and written through the same two registers, so i grows
    // only once.
    const int of = coder.temporary(), at = coder.temporary();
    coder.put(owner, of);
    coder.put(key, at);
    codeStoreAt(coder, of, at, operation, operand, to, answerOld);
}

void AssociationExpression::codeRemove(Coder& coder)
{
    const int of = coder.valueBefore(owner, key), at = coder.valueOf(key);
    coder.add({.step = Interpreter::removeAt, .a = of, .b = at});
}

void AssociationExpressionInteger::code(Coder& coder, int to)
{
    coder.add({.step = Interpreter::getAt, .to = to, .a = coder.valueOf(owner), .b = coder.constant(key)});
}

void AssociationExpressionInteger::codeStore(
    Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld)
{
    // The key is a constant, so only the owner has to be protected from the operand.
    const int of = coder.valueBefore(owner, operand);
    codeStoreAt(coder, of, coder.constant(key), operation, operand, to, answerOld);
}

void AssociationExpressionInteger::codeRemove(Coder& coder)
{
    coder.add({.step = Interpreter::removeAt, .a = coder.valueOf(owner), .b = coder.constant(key)});
}

bool AssociationExpressionString::isOfThis() const
{
    auto variable = as<VarExpression>(owner);
    return variable && variable->isThis();
}

void AssociationExpressionString::code(Coder& coder, int to)
{
    // For this.name, the instruction gets no owner register, as the object is the one for which
    // the code runs.
    if (isOfThis())
        coder.add({.step = Interpreter::getOwn, .to = to, .node = this});
    else
        coder.add({.step = Interpreter::getMember, .to = to, .a = coder.valueOf(owner), .node = this});
}

void AssociationExpressionString::codeCall(Coder& coder, const Ref<Expressions>& arguments, int to)
{
    const bool own = isOfThis();
    const int of = own ? Coder::NOWHERE : coder.valueBefore(owner, arguments);
    const auto step = own ? Interpreter::callOwn : Interpreter::callMember;
    coder.add({.step = step, .to = to, .a = of, .more = coder.arguments(arguments), .node = this});
}

void AssociationExpressionString::codeStore(
    Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld)
{
    // For this.name, `of` is NOWHERE in both instructions. Otherwise, setMember finds the owner in
    // `to` and the new value in `a`.
    const bool own = isOfThis();
    const int of = own ? Coder::NOWHERE : coder.valueBefore(owner, operand);
    coder.store(
        operation, operand, to, answerOld,
        [&](int old) {
            coder.add({.step = own ? Interpreter::getOwn : Interpreter::getMember, .to = old, .a = of, .node = this});
        },
        [&](int value) {
            coder.add({.step = own ? Interpreter::setOwn : Interpreter::setMember, .to = of, .a = value, .node = this});
        });
}

void AssociationExpressionString::codeRemove(Coder& coder)
{
    // The name serves as a key, so delete owner.name adds the same instruction as delete
    // owner["name"], even if the owner is "this".
    coder.add({.step = Interpreter::removeAt, .a = coder.valueOf(owner), .b = coder.constant(name)});
}

// ---- Super ----

Value SuperLookupExpression::apply(FunctionInvocationContext& context, Values)
{
    return context.classInstance()->getSuperVariable(&context, name);
}

void SuperLookupExpression::codeCall(Coder& coder, const Ref<Expressions>& arguments, int to)
{
    coder.add({.step = Interpreter::callSuper, .to = to, .more = coder.arguments(arguments), .node = this});
}

void SuperLookupExpression::codeStore(
    Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld)
{
    // The old value is read with the inherited code(), which runs apply(). Only the writing has an
    // instruction of its own.
    coder.store(
        operation, operand, to, answerOld, [&](int old) { code(coder, old); },
        [&](int value) { coder.add({.step = Interpreter::setSuper, .a = value, .node = this}); });
}

// ---- Classes ----

Value ClassExpression::apply(FunctionInvocationContext&, Values)
{
    if (auto script = RaraUtils::getSvmClass(fqdn))
        return script;
    return RaraUtils::getDefinitionByFQDN(fqdn);
}
