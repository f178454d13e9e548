#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

#include "starpak/definition/starscript/TheKnownGlobals.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

FunctionInvocationContext::FunctionInvocationContext(
    Ref<SvmFunction> sourceFunction, Ref<SvmClassInstance> classInstance, Ref<Array> parametersValues)
{
    if (sourceFunction)
        begin(sourceFunction, classInstance, nullptr, parametersValues ? Values(parametersValues->items()) : Values());
    else
        _classInstance = std::move(classInstance);
}

void FunctionInvocationContext::begin(const Ref<SvmFunction>& function, const Ref<SvmClassInstance>& classInstance,
    const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues)
{
    _sourceFunction = function;
    _classInstance = classInstance;
    _sourceContext = sourceContext;
    _code = function->code();
    _codeId = _code->id;
    if (_variables.size() < _code->names.size())
        _variables.resize(_code->names.size());
    auto& parameters = _code->parameters->items();
    for (size_t i = 0; i < parameters.size(); ++i) {
        SvmFunctionParameter& parameter = *parameters[i];
        Variable& variable = _variables[i];
        variable.type = parameter.type.get();
        if (i < parameterValues.size())
            variable.set(parameterValues[i]);
        else if (parameter.defaultValue) // In a context of its own: it can't depend on names.
            variable.set(parameter.defaultValue->evaluate(*make<FunctionInvocationContext>()));
        else
            variable.value = nullptr;
    }
}

void FunctionInvocationContext::end()
{
    for (size_t i = 0; i < _code->names.size(); ++i)
        _variables[i].clear();
    _sourceFunction = nullptr;
    _classInstance = nullptr;
    _sourceContext = nullptr;
}

Variable* FunctionInvocationContext::findVariable(const Text& name, NameCache& cache)
{
    cache.code = _codeId;
    cache.place = -1;
    uint16_t depth = 0;
    for (auto* context = this; context; context = context->_sourceContext.get(), ++depth) {
        int place = context->_code ? context->_code->placeOf(name) : -1;
        if (place < 0)
            continue;
        if (cache.place < 0) {
            cache.owner = context->_codeId;
            cache.place = int16_t(place);
            cache.depth = depth;
        }
        if (context->_variables[size_t(place)].type)
            return &context->_variables[size_t(place)];
    }
    return nullptr;
}

SvmClass* FunctionInvocationContext::classOfCode() const
{
    return _sourceFunction ? _sourceFunction->svmClass().get() : nullptr;
}

Value FunctionInvocationContext::valueOf(const Text& name, NameCache& cache)
{
    if (name == "this")
        return _classInstance ? Value(_classInstance->getNativeSuperClassOrInstance()) : Value(nullptr);
    if (_classInstance) {
        Value member = _classInstance->member(this, name, cache);
        if (!member.isUnknownMember())
            return member;
    }
    if (TheKnownGlobals::contains(name))
        return TheKnownGlobals::getValue(name);
    Text className = _classInstance ? _classInstance->svmClass()->className : Text();
    throw Error("Class " + className + " cannot recognize '" + name + "'", 1065);
}

void FunctionInvocationContext::assign(const Text& name, NameCache& cache, Value value)
{
    if (Variable* known = variable(name, cache))
        return known->set(std::move(value));
    if (_classInstance && _classInstance->setMember(this, name, cache, std::move(value)))
        return;
    auto* written = classOfCode();
    throw Error("Unknown variable to set '" + name + "' in " + (written ? written->className : Text()), 1056);
}

void FunctionInvocationContext::declare(const Text& name, const ClassType& type, Value value)
{
    int place = _code ? _code->placeOf(name) : -1;
    if (place < 0) {
        auto before = _code ? _code : make<FunctionCode>(make<FunctionCode::Parameters>(), make<Statements>());
        _code = before->with(name);
        _codeId = _code->id;
        place = int(_code->names.size()) - 1;
        _variables.resize(std::max(_variables.size(), _code->names.size()));
    }
    Variable& variable = _variables[size_t(place)];
    variable.type = &type;
    variable.set(std::move(value));
}

Value FunctionInvocationContext::getVarValue(Text varName)
{
    NameCache cache;
    Variable* known = variable(varName, cache);
    return known ? known->value : valueOf(varName, cache);
}

Value FunctionInvocationContext::getLocalVar(Text varName)
{
    NameCache cache;
    Variable* known = variable(varName, cache);
    return known ? known->value : Value::unknownMember();
}

void FunctionInvocationContext::putVarValue(Ref<FunctionInvocationContext> context, Text varName, Value value)
{
    NameCache cache;
    if (Variable* known = variable(varName, cache))
        known->set(std::move(value));
    else
        context->assign(varName, cache, std::move(value));
}

void FunctionInvocationContext::putVarValueBC(Ref<FunctionInvocationContext> context, Text varName, Value value)
{
    int place = _code ? _code->placeOf(varName) : -1;
    NameCache cache;
    if (place >= 0 && _variables[size_t(place)].type)
        _variables[size_t(place)].set(std::move(value));
    else if (!_classInstance || !_classInstance->setMember(context.get(), varName, cache, value))
        declare(varName, *ClassType::Type_Object(), std::move(value));
}
