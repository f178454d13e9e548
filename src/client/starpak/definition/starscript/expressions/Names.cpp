#include "starpak/definition/starscript/expressions/Names.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/expressions/Arguments.h"
#include "starpak/definition/starscript/expressions/Operators.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "starpak/definition/starscript/vm/ValueMembers.h"

// What store() does, once it is known how the place is read and written.
template <class Read, class Write> static Value stored(
    FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld, Read read, Write write)
{
    if (operation == Operator::None) {
        write(operand->evaluate(context));
        return {};
    }
    Value old = read();
    if (operand) {
        write(combined(operation, old, operand->evaluate(context)));
        return {};
    }
    if (!old.isNumber())
        old = old.toNumber();
    const Value value = combined(operation == Operator::Increment ? Operator::Add : Operator::Subtract, old, 1);
    write(value);
    return answerOld ? old : value;
}

// ---- Plain names ----

Value VarExpression::call(FunctionInvocationContext& context, const Ref<Expressions>& arguments)
{
    auto& object = context.classInstance();
    if (!object || context.variable(name, cache))
        return Expression::call(context, arguments);
    const Arguments values(context, arguments);
    if (auto& own = object->named(name, cache.member); own.function && !own.getter) [[likely]]
        return own.function->invoke(object, nullptr, values);
    Value result = object->callMember(&context, name, cache, values);
    if (result.isUnknownMember())
        result = ValueMembers::callFunction(evaluate(context), values, name);
    return result;
}

Value VarExpression::store(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld)
{
    if (operand && operation == Operator::None)
        return replace(context, *operand);
    // Most loops count this way.
    Variable* counter = operand ? nullptr : context.ownVariable(cache);
    if (counter && counter->value.kind() == Value::Kind::Integer) {
        const int old = counter->value.toInt(), by = operation == Operator::Increment ? 1 : -1;
        if (int next; !__builtin_add_overflow(old, by, &next)) {
            new (&counter->value) Value(next);
            return answerOld ? old : next;
        }
    }
    return change(context, operation, operand, answerOld);
}

Value VarExpression::replace(FunctionInvocationContext& context, Expression& by)
{
    Value value = by.evaluate(context);
    if (Variable* variable = context.ownVariable(cache)) [[likely]]
        variable->set(std::move(value));
    else
        context.assign(name, cache, std::move(value));
    return {};
}

Value VarExpression::change(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld)
{
    return stored(
        context, operation, operand, answerOld, [&] { return evaluate(context); },
        [&](Value value) { context.assign(name, cache, std::move(value)); });
}

// ---- Members ----

Value AssociationExpression::evaluate(FunctionInvocationContext& context)
{
    const Value of = owner->evaluate(context);
    return ValueMembers::at(context, of, key->evaluate(context));
}

Value AssociationExpression::call(FunctionInvocationContext& context, const Ref<Expressions>& arguments)
{
    const Value of = owner->evaluate(context);
    const Value at = key->evaluate(context);
    const Arguments values(context, arguments);
    if (at.isText()) {
        NameCache cache;
        return ValueMembers::call(context, of, at.toText(), cache, values);
    }
    return ValueMembers::callFunction(ValueMembers::at(context, of, at), values, toString());
}

Value AssociationExpression::store(
    FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld)
{
    const Value of = owner->evaluate(context);
    const Value at = key->evaluate(context);
    return stored(
        context, operation, operand, answerOld, [&] { return ValueMembers::at(context, of, at); },
        [&](const Value& value) { ValueMembers::setAt(context, of, at, value); });
}

void AssociationExpression::remove(FunctionInvocationContext& context)
{
    const Value of = owner->evaluate(context);
    ValueMembers::removeAt(of, key->evaluate(context));
}

Value AssociationExpressionInteger::evaluate(FunctionInvocationContext& context)
{
    return ValueMembers::at(context, owner->evaluate(context), key);
}

Value AssociationExpressionInteger::store(
    FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld)
{
    const Value of = owner->evaluate(context);
    return stored(
        context, operation, operand, answerOld, [&] { return ValueMembers::at(context, of, key); },
        [&](const Value& value) { ValueMembers::setAt(context, of, key, value); });
}

void AssociationExpressionInteger::remove(FunctionInvocationContext& context)
{
    ValueMembers::removeAt(owner->evaluate(context), key);
}

// "this" needs no look at what it is; null for any other owner.
SvmClassInstance* AssociationExpressionString::thisObject(FunctionInvocationContext& context)
{
    if (!_knowsOwner) {
        _knowsOwner = true;
        auto variable = as<VarExpression>(owner);
        _isOfThis = variable && variable->name == "this";
    }
    return _isOfThis ? context.classInstance().get() : nullptr;
}

Value AssociationExpressionString::evaluate(FunctionInvocationContext& context)
{
    if (auto* object = thisObject(context))
        if (Value value = object->member(&context, name, _cache); !value.isUnknownMember())
            return value;
    const Value of = owner->evaluate(context);
    return ValueMembers::get(context, of, name, _cache);
}

Value AssociationExpressionString::call(FunctionInvocationContext& context, const Ref<Expressions>& arguments)
{
    if (auto* object = thisObject(context)) {
        const Arguments values(context, arguments);
        Value result = object->callMember(&context, name, _cache, values);
        return result.isUnknownMember() ? ValueMembers::call(context, owner->evaluate(context), name, _cache, values)
                                        : result;
    }
    const Value of = owner->evaluate(context);
    return ValueMembers::call(context, of, name, _cache, Arguments(context, arguments));
}

Value AssociationExpressionString::store(
    FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld)
{
    if (auto* object = operation == Operator::None ? thisObject(context) : nullptr) {
        const Value value = operand->evaluate(context);
        if (!object->setMember(&context, name, _cache, value))
            ValueMembers::set(context, owner->evaluate(context), name, _cache, value);
        return {};
    }
    const Value of = owner->evaluate(context);
    return stored(
        context, operation, operand, answerOld, [&] { return ValueMembers::get(context, of, name, _cache); },
        [&](const Value& value) { ValueMembers::set(context, of, name, _cache, value); });
}

void AssociationExpressionString::remove(FunctionInvocationContext& context)
{
    ValueMembers::removeAt(owner->evaluate(context), name);
}

// ---- Super ----

Value SuperLookupExpression::evaluate(FunctionInvocationContext& context)
{
    return context.classInstance()->getSuperVariable(&context, name);
}

Value SuperLookupExpression::call(FunctionInvocationContext& context, const Ref<Expressions>& arguments)
{
    return context.classInstance()->callSuper(context, name, Arguments(context, arguments));
}

Value SuperLookupExpression::store(
    FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld)
{
    return stored(
        context, operation, operand, answerOld, [&] { return evaluate(context); },
        [&](const Value& value) { context.classInstance()->setSuperVariable(&context, name, value); });
}

// ---- Classes ----

Value ClassExpression::evaluate(FunctionInvocationContext&)
{
    if (auto script = RaraUtils::getSvmClass(fqdn))
        return script;
    return RaraUtils::getDefinitionByFQDN(fqdn);
}
