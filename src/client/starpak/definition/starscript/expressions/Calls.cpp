#include "starpak/definition/starscript/expressions/Calls.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/expressions/Arguments.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

static Ref<ListBase> newVector(const Text& elementType)
{
    if (elementType == "int")
        return make<List<int>>();
    if (elementType == "Number")
        return make<List<double>>();
    if (elementType == "String")
        return make<List<Text>>();
    return make<Array>();
}

static Ref<Array> newArray(Values arguments)
{
    auto array = make<Array>(std::vector<Value>(arguments.begin(), arguments.end()));
    if (arguments.size() == 1 && arguments[0].isNumber()) {
        int size = arguments[0].toInt();
        if (size < 0 || size > (1 << 24))
            throw RangeError(Text("A list can't have the length ") + size, 1005);
        array->clear();
        array->resize(size);
    }
    return array;
}

Value InstantiationExpression::evaluate(FunctionInvocationContext& context)
{
    const Arguments values(context, arguments);
    if (className == "Object")
        return make<Record>();
    if (className == "Dictionary")
        return make<Dictionary>();
    if (className == "Array")
        return newArray(values);
    if (className == "Error") {
        const Values all = values;
        return make<ErrorValue>(Error(all.empty() ? "" : all[0].toText(), all.size() > 1 ? all[1].toInt() : 0));
    }
    if (className.startsWith("Vector.<"))
        return newVector(className.substring(8, className.length() - 1));
    return RaraUtils::create(className, values);
}

Value VectorInitExpression::evaluate(FunctionInvocationContext& context)
{
    auto list = newVector(elementType);
    for (auto& item : items->items())
        list->setValueAt(list->size(), item->evaluate(context));
    return list;
}

Value ArrayExpression::evaluate(FunctionInvocationContext& context)
{
    auto list = make<Array>();
    for (auto& item : items->items())
        list->push(item->evaluate(context));
    return list;
}

Value DynamicObjectExpression::evaluate(FunctionInvocationContext& context)
{
    auto record = make<Record>();
    for (int i = 0; i < names->size(); ++i)
        record->set(names[i], values[i]->evaluate(context));
    return record;
}

Text DynamicObjectExpression::toString() const
{
    Text all = "{";
    for (int i = 0; i < names->size(); ++i)
        all += (i ? Text(", ") : Text("")) + names[i] + ": " + values[i]->toString();
    return all + "}";
}

// ---- Functions in functions ----

static Value closure(const Ref<SvmFunction>& function, FunctionInvocationContext& context)
{
    Ref<SvmClass> in = context.classOfCode();
    context.keep();
    function->setSvmClass(in || !context.classInstance() ? in : context.classInstance()->svmClass());
    return make<SvmFunctionClosure>(function, context.classInstance(), &context);
}

Value InnerFunctionExpression::evaluate(FunctionInvocationContext& context) { return closure(function, context); }

Completion DefineFunctionCommand::execute(FunctionInvocationContext& context)
{
    context.declare(function->name, *ClassType::Type_Object(), closure(function, context));
    return Completion::Normal;
}
