/*
 * Creates the values that are written out in a script. A literal is a constant that is moved to
 * the target register, while lists and objects are built anew each time apply() runs, from
 * operands that are already computed.
 */
#include "starpak/definition/starscript/expressions/Literals.h"

#include "starpak/definition/starscript/vm/Coder.h"

Ref<ListBase> newVector(const Text& elementType)
{
    if (elementType == "int")
        return make<List<int>>();
    if (elementType == "Number")
        return make<List<double>>();
    if (elementType == "String")
        return make<List<Text>>();
    // Any other element type, such as a class, gets an ordinary list.
    return make<Array>();
}

void Literal::code(Coder& coder, int to) { coder.move(to, coder.constant(value)); }

Value VectorInitExpression::apply(FunctionInvocationContext&, Values values)
{
    auto list = newVector(elementType);
    // Writing at the index size() appends: the first value goes to 0, the second to 1.
    for (auto& value : values)
        list->setValueAt(list->size(), value);
    return list;
}

Value ArrayExpression::apply(FunctionInvocationContext&, Values values)
{
    return make<Array>(std::vector<Value>(values.begin(), values.end()));
}

std::vector<Ref<Expression>> DynamicObjectExpression::operands() const
{
    // In a damaged package, the numbers of names and values can be different.
    auto all = values->items();
    // With two names and three values, the third value is dropped, so apply() finds a name for
    // each operand.
    all.resize(size_t(names->size()));
    return all;
}

Value DynamicObjectExpression::apply(FunctionInvocationContext&, Values of)
{
    auto record = make<Record>();
    record->reserve(of.size());
    for (size_t i = 0; i < of.size(); ++i)
        record->set(names->items()[i], of[i]);
    return record;
}

Text DynamicObjectExpression::toString() const
{
    Text all = "{";
    for (int i = 0; i < names->size(); ++i)
        all += (i ? Text(", ") : Text("")) + names[i] + ": " + values[i]->toString();
    return all + "}";
}
