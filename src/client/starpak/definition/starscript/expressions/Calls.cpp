/*
 * Compiles and runs calls, the creation of objects, and functions inside functions. A call is
 * compiled by the expression that stands for the function, because names, members and items need
 * different instructions. The other nodes become an instruction that runs their apply().
 */
#include "starpak/definition/starscript/expressions/Calls.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/expressions/Literals.h"
#include "starpak/definition/starscript/vm/Coder.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

void InvocationExpression::code(Coder& coder, int to)
{
    if (function)
        function->codeCall(coder, arguments, to);
    else
        coder.put(function, to);
}

static Ref<Array> newArray(Values arguments)
{
    auto array = make<Array>(std::vector<Value>(arguments.begin(), arguments.end()));
    // A single number is a length: new Array(3) makes three items, but new Array(3, 4) holds 3 and
    // 4. clear() removes the number itself before the list gets its length.
    if (arguments.size() == 1 && arguments[0].isNumber()) {
        int size = arguments[0].toInt();
        if (size < 0 || size > (1 << 24))
            throw RangeError(Text("A list can't have the length ") + size, 1005);
        array->clear();
        array->resize(size);
    }
    return array;
}

Value InstantiationExpression::apply(FunctionInvocationContext&, Values values)
{
    if (className == "Object")
        return make<Record>();
    if (className == "Dictionary")
        return make<Dictionary>();
    if (className == "Array")
        return newArray(values);
    if (className == "Error")
        return make<ErrorValue>(
            Error(values.empty() ? "" : values[0].toText(), values.size() > 1 ? values[1].toInt() : 0));
    // In "Vector.<int>", 8 characters stand before the element type and one after it, which leaves
    // "int".
    if (className.startsWith("Vector.<"))
        return newVector(className.substring(8, className.length() - 1));
    return RaraUtils::create(className, values);
}

static Value closure(const Ref<SvmFunction>& function, FunctionInvocationContext& context)
{
    // Code that belongs to no class gets the class of the object, if there is an object.
    Ref<SvmClass> in = context.classOfCode();
    function->setSvmClass(in || !context.instance() ? in : context.instance()->svmClass());
    // The closure is given a pointer to the context, so keep() comes before it.
    context.keep();
    return make<SvmFunctionClosure>(function, context.classInstance(), &context);
}

Value InnerFunctionExpression::apply(FunctionInvocationContext& context, Values) { return closure(function, context); }

void InnerFunctionExpression::code(Coder& coder, int to)
{
    coder.askForVariables();
    Expression::code(coder, to);
}

void DefineFunctionCommand::code(Coder& coder)
{
    coder.askForVariables();
    // The new function becomes a variable with the function's name, so later commands can use it
    // like any other variable.
    const int made = coder.temporary();
    coder.apply(*this, make<Expressions>(), made);
    coder.declare(function->name, ClassType::Type_Object(), made);
}

Value DefineFunctionCommand::apply(FunctionInvocationContext& context, Values) { return closure(function, context); }
