#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

#include "starpak/definition/starscript/TheKnownGlobals.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"

FunctionInvocationContext::FunctionInvocationContext(
    Ref<SvmFunction> sourceFunction, Ref<SvmClassInstance> classInstance, Ref<Array> parametersValues)
{
    _held = {std::move(sourceFunction), std::move(classInstance), nullptr, nullptr};
    if (_held.function)
        begin(_held.function, _held.instance, _held.source,
            parametersValues ? Values(parametersValues->items()) : Values());
}

void FunctionInvocationContext::Held::visitReferences(ReferenceVisitor& visitor)
{
    visitor.visit(function);
    visitor.visit(instance);
    visitor.visit(source);
    visitor.visit(code);
}

void FunctionInvocationContext::begin(const Ref<SvmFunction>& function, const Ref<SvmClassInstance>& classInstance,
    const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues)
{
    _sourceFunction = &function;
    _classInstance = &classInstance;
    _sourceContext = &sourceContext;
    _code = function->code().get();
    _codeId = _code->id;
    if (_variables.size() < _code->names.size())
        _variables.resize(_code->names.size());
    auto& types = _code->parameterTypes;
    const size_t given = std::min(parameterValues.size(), types.size());
    for (size_t i = 0; i < given; ++i)
        _variables[i].declare(*types[i], parameterValues[i]);
    if (given < types.size())
        declareMissing(given);
}

void FunctionInvocationContext::declareMissing(size_t from)
{
    for (size_t i = from; i < _code->parameterTypes.size(); ++i) {
        auto& defaultValue = _code->parameters->items()[i]->defaultValue;
        // In a context of its own: it can't depend on names.
        const Value value = defaultValue ? defaultValue->evaluate(*make<FunctionInvocationContext>()) : Value(nullptr);
        _variables[i].type = _code->parameterTypes[i];
        _variables[i].value = defaultValue ? _variables[i].type->castValue(value) : value;
    }
}

void FunctionInvocationContext::end()
{
    for (size_t i = 0; i < _code->names.size(); ++i)
        _variables[i].clear();
    if (_sourceFunction == &_held.function || _held.code)
        _held = {};
}

void FunctionInvocationContext::keep()
{
    if (_sourceFunction != &_held.function)
        _held = {*_sourceFunction, *_classInstance, *_sourceContext, _held.code};
    _sourceFunction = &_held.function;
    _classInstance = &_held.instance;
    _sourceContext = &_held.source;
}

void FunctionInvocationContext::setSourceContext(Ref<FunctionInvocationContext> context)
{
    keep();
    _held.source = std::move(context);
}

Variable* FunctionInvocationContext::outerVariable(const Text& name, NameCache& cache)
{
    if (cache.code == _codeId && cache.place < 0) {
        FunctionInvocationContext* context = this;
        for (uint32_t i = cache.depth; i > 0; --i)
            context = context->_sourceContext->get();
        Variable& variable = context->_variables[size_t(cache.outerPlace)];
        if (context->_codeId == cache.outerCode && variable.type)
            return &variable;
    }
    return findVariable(name, cache);
}

Variable* FunctionInvocationContext::findVariable(const Text& name, NameCache& cache)
{
    cache.code = _codeId;
    cache.place = _code ? _code->placeOf(name) : -1;
    cache.depth = 0;
    if (cache.place >= 0 && _variables[size_t(cache.place)].type)
        return &_variables[size_t(cache.place)];
    uint32_t depth = 1;
    for (auto* context = _sourceContext->get(); context; context = context->_sourceContext->get(), ++depth) {
        int place = context->_code ? context->_code->placeOf(name) : -1;
        if (place < 0)
            continue;
        if (cache.depth == 0) {
            cache.depth = depth;
            cache.outerCode = context->_codeId;
            cache.outerPlace = place;
        }
        if (context->_variables[size_t(place)].type)
            return &context->_variables[size_t(place)];
    }
    return nullptr;
}

SvmClass* FunctionInvocationContext::classOfCode() const
{
    return sourceFunction() ? sourceFunction()->svmClass().get() : nullptr;
}

Value FunctionInvocationContext::readName(const Text& name, NameCache& cache)
{
    Variable* known = variable(name, cache);
    return known ? known->value : meaningOf(name, cache);
}

// Of a name that is no variable.
Value FunctionInvocationContext::meaningOf(const Text& name, NameCache& cache)
{
    if (name == "this")
        return classInstance() ? Value(classInstance()->getNativeSuperClassOrInstance()) : Value(nullptr);
    if (classInstance()) {
        Value member = classInstance()->member(this, name, cache);
        if (!member.isUnknownMember())
            return member;
    }
    if (TheKnownGlobals::contains(name))
        return TheKnownGlobals::getValue(name);
    Text className = classInstance() ? classInstance()->svmClass()->className : Text();
    throw Error("Class " + className + " cannot recognize '" + name + "'", 1065);
}

void FunctionInvocationContext::assign(const Text& name, NameCache& cache, Value value)
{
    if (Variable* known = variable(name, cache))
        return known->set(std::move(value));
    if (classInstance() && classInstance()->setMember(this, name, cache, value))
        return;
    auto* written = classOfCode();
    throw Error("Unknown variable to set '" + name + "' in " + (written ? written->className : Text()), 1056);
}

void FunctionInvocationContext::declare(const Text& name, const ClassType& type, Value value)
{
    int place = _code ? _code->placeOf(name) : -1;
    if (place < 0) {
        auto none = _code ? nullptr : make<FunctionCode>(make<FunctionCode::Parameters>(), make<Statements>());
        _held.code = (_code ? _code : none.get())->with(name);
        _code = _held.code.get();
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
    return readName(varName, cache);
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
    else if (!_classInstance || !classInstance()->setMember(context.get(), varName, cache, value))
        declare(varName, *ClassType::Type_Object(), std::move(value));
}
