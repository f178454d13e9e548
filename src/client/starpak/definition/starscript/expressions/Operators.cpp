/*
 * Compiles the operators of a script and calculates their results. combined() is the entry for two
 * values: two integers go to ofIntegers(), and all other pairs, or integers it can't handle, go to
 * ofAny(), which converts the values as the operator needs. The expressions && and || become
 * jumps, so that the right side can be skipped, and ++ and -- are left to the codeStore() of their
 * operand. The other operators before a value, the casts and the type tests are calculated in
 * apply().
 */
#include "starpak/definition/starscript/expressions/Operators.h"

#include "starpak/definition/starscript/vm/Coder.h"
#include "starpak/definition/starscript/vm/ValueMembers.h"

// ---- What operators make of values ----

static bool isLooselyEqual(const Value& a, const Value& b)
{
    // Null equals only null, so null == 0 is false.
    if (a.isNull() || b.isNull())
        return a.isNull() && b.isNull();
    // Only simple values of different kinds are compared as numbers, such as the integer 1 and the
    // real number 1.0.
    if (a.kind() == b.kind() || a.isObject() || b.isObject())
        return a == b;
    return a.toNumber() == b.toNumber();
}

static Value added(const Value& a, const Value& b)
{
    // One text or object is enough to join the values instead of adding them: "1" + 2 gives "12".
    bool isText = a.isText() || b.isText() || a.isObject() || b.isObject();
    return isText ? Value(a.toText() + b.toText()) : Value(a.toNumber() + b.toNumber());
}

static bool isLess(const Value& a, const Value& b)
{
    return a.isText() && b.isText() ? a.toText() < b.toText() : a.toNumber() < b.toNumber();
}
static bool isLessOrEqual(const Value& a, const Value& b)
{
    // Numbers need a real <= here. Written as !(b < a), the comparison would be true for NaN.
    return a.isText() && b.isText() ? !(b.toText() < a.toText()) : a.toNumber() <= b.toNumber();
}

static bool isIn(const Value& key, const Value& collection)
{
    if (auto map = collection.as<MapBase>())
        return map->hasKey(key);
    // Anything but a map is asked for a member with this name. A value without an object contains
    // nothing.
    auto object = collection.toObject();
    return object && object->hasReflectedProperty(key.toText());
}

static Value ofAny(Operator operation, const Value& a, const Value& b)
{
    switch (operation) {
    case Operator::Add: return added(a, b);
    case Operator::Subtract: return a.toNumber() - b.toNumber();
    case Operator::Multiply: return a.toNumber() * b.toNumber();
    case Operator::Divide: return a.toNumber() / b.toNumber();
    case Operator::Modulo: return std::fmod(a.toNumber(), b.toNumber());
    case Operator::Less: return isLess(a, b);
    case Operator::LessOrEqual: return isLessOrEqual(a, b);
    case Operator::Greater: return isLess(b, a);
    case Operator::GreaterOrEqual: return isLessOrEqual(b, a);
    case Operator::Equal: return isLooselyEqual(a, b);
    case Operator::NotEqual: return !isLooselyEqual(a, b);
    case Operator::Same: return a == b;
    case Operator::NotSame: return !(a == b);
    // Both sides are computed already at this point, so this only picks one of them.
    case Operator::And: return a.toBoolean() ? b : a;
    case Operator::Or: return a.toBoolean() ? a : b;
    case Operator::BitAnd: return a.toInt() & b.toInt();
    case Operator::BitOr: return a.toInt() | b.toInt();
    case Operator::BitXor: return a.toInt() ^ b.toInt();
    // Only the lowest 5 bits of the distance count, so 1 << 33 is the same as 1 << 1, which is 2.
    // The shift is done without a sign, because bits may leave at the top.
    case Operator::ShiftLeft: return int(uint32_t(a.toInt()) << (b.toInt() & 31));
    case Operator::ShiftRight: return a.toInt() >> (b.toInt() & 31);
    // Without a sign, zeros come in from the left: -1 >>> 28 is 15, while -1 >> 28 stays -1.
    case Operator::ShiftRightUnsigned: return uint32_t(a.toInt()) >> (b.toInt() & 31);
    case Operator::In: return isIn(a, b);
    default: throw Error("'" + signOf(operation) + "' stands between two values");
    }
}

// Calculates the result for two integers. Calls the other function if the result doesn't fit into an integer or if this
// function doesn't know the operator.
template <class Otherwise>
[[gnu::always_inline]] static inline Value ofIntegers(Operator operation, int a, int b, Otherwise otherwise)
{
    int result;
    switch (operation) {
    // 2147483647 + 1 doesn't fit, so ofAny() calculates 2147483648 with real numbers.
    case Operator::Add: return __builtin_add_overflow(a, b, &result) ? otherwise() : Value(result);
    case Operator::Subtract: return __builtin_sub_overflow(a, b, &result) ? otherwise() : Value(result);
    case Operator::Multiply: return __builtin_mul_overflow(a, b, &result) ? otherwise() : Value(result);
    case Operator::Less: return a < b;
    case Operator::LessOrEqual: return a <= b;
    case Operator::Greater: return a > b;
    case Operator::GreaterOrEqual: return a >= b;
    case Operator::Equal:
    case Operator::Same: return a == b;
    case Operator::NotEqual:
    case Operator::NotSame: return a != b;
    // Division ends here because 7 / 2 must give 3.5. So does %, for which fmod() gives NaN if the
    // right side is 0.
    default: return otherwise();
    }
}

Value combined(Operator operation, const Value& a, const Value& b)
{
    auto any = [&] { return ofAny(operation, a, b); };
    if (a.kind() == Value::Kind::Integer && b.kind() == Value::Kind::Integer)
        return ofIntegers(operation, a.toInt(), b.toInt(), any);
    return any();
}

// ---- Expressions ----

void BinaryExpression::code(Coder& coder, int to)
{
    if (operation == Operator::And || operation == Operator::Or) {
        // The result is stored separately until the end, because the right side can read the target variable.
        const int value = coder.temporary();
        coder.put(left, value);
        Coder::Jumps decided;
        // For &&, a false left side skips the right one and is the result. For ||, a true left
        // side does.
        coder.jump(decided, {.step = Interpreter::jumpIf, .when = operation == Operator::Or, .a = value});
        coder.put(right, value);
        coder.aim(decided);
        return coder.move(to, value);
    }
    const int a = coder.valueBefore(left, right), b = coder.valueOf(right);
    coder.combine(operation, to, a, b);
}

Text BinaryExpression::toString() const
{
    return "(" + left->toString() + " " + signOf(operation) + " " + right->toString() + ")";
}

static const char* typeName(const Value& value)
{
    switch (value.kind()) {
    case Value::Kind::Undefined: return "undefined";
    case Value::Kind::Boolean: return "boolean";
    case Value::Kind::Integer:
    case Value::Kind::Real: return "number";
    case Value::Kind::Text: return "string";
    // All other kinds are "object" unless the value can be called.
    default: return value.as<Callable>() ? "function" : "object";
    }
}

void UnaryExpression::code(Coder& coder, int to)
{
    if (operand && (operation == Operator::Increment || operation == Operator::Decrement))
        operand->codeStore(coder, operation, nullptr, to, false);
    else
        Expression::code(coder, to);
}

Value UnaryExpression::apply(FunctionInvocationContext&, Values operands)
{
    const Value& value = operands[0];
    switch (operation) {
    case Operator::Not: return !value.toBoolean();
    case Operator::BitNot: return ~value.toInt();
    case Operator::Plus: return value.isNumber() ? value : Value(value.toNumber());
    // Subtracting from 0 in combined() keeps integers as integers. Only -2147483648 becomes a real
    // number, because its opposite doesn't fit.
    case Operator::Negate: return combined(Operator::Subtract, 0, value.isNumber() ? value : Value(value.toNumber()));
    case Operator::TypeOf: return typeName(value);
    case Operator::Void: return {};
    default: throw Error("'" + signOf(operation) + "' can't stand before a value");
    }
}

void PostfixExpression::code(Coder& coder, int to)
{
    if (operand)
        operand->codeStore(coder, operation, nullptr, to, true);
    else
        coder.put(operand, to);
}
// If nobody needs the value of i++, no register is used for the old value.
void PostfixExpression::codeUnused(Coder& coder) { code(coder, Coder::NOWHERE); }

void ConditionalExpression::code(Coder& coder, int to)
{
    Coder::Jumps otherwiseJumps, end;
    coder.jumpIf(false, condition, otherwiseJumps);
    coder.put(value, to);
    // Without this jump, the second value would replace the first.
    coder.jump(end);
    coder.aim(otherwiseJumps);
    coder.put(otherwise, to);
    coder.aim(end);
}

Text ConditionalExpression::toString() const
{
    return "(" + condition->toString() + " ? " + value->toString() + " : " + otherwise->toString() + ")";
}

Value CastExpression::apply(FunctionInvocationContext&, Values operands)
{
    // A value of another type becomes null and causes no error.
    return ValueMembers::isOfType(operands[0], type) ? operands[0] : Value(nullptr);
}

Value InstanceOfExpression::apply(FunctionInvocationContext&, Values operands)
{
    return ValueMembers::isOfType(operands[0], type);
}
