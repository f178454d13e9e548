/*
 * Holds the variables of a running function and finds the values of names for it. Variables live
 * in registers, and a type beside each one tells whether it is declared: null means not yet. A
 * name is searched in the own registers, then outwards through the surrounding contexts, and then
 * among the members of the object; reading also tries the known globals. A NameCache shortens
 * repeated searches and is valid only for the code id it was filled with.
 */
#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

#include "starpak/definition/starscript/TheKnownGlobals.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "starpak/definition/starscript/vm/SvmStackTrace.h"

FunctionInvocationContext::FunctionInvocationContext(
    Ref<SvmFunction> sourceFunction, Ref<SvmClassInstance> classInstance, Ref<Array> parametersValues)
{
    keep(sourceFunction, classInstance);
    _instance = classInstance.get();
    const Values values = parametersValues ? Values(parametersValues->items()) : Values();
    if (sourceFunction)
        begin(sourceFunction.get(), _instance, nullptr, values.size(), [&](size_t i) -> auto& { return values[i]; });
}

void FunctionInvocationContext::use(const FunctionCode& code)
{
    _code = &code;
    _codeId = code.id;
    // Grows but doesn't shrink, so the context can be used again for other code. forgetVariables()
    // needs _code and enough room in _types, so it comes after both.
    _types.resize(std::max(_types.size(), code.names.size()));
    forgetVariables();
    const size_t count = size_t(code.registerCount);
    if (_registers.size() < count + code.constants.size())
        _registers.resize(count + code.constants.size());
    for (size_t i = 0; i < count; ++i)
        _registers[i] = {};
    // Constants go right behind the registerCount registers, where Coder::finish() has placed
    // them: with 5 registers, the first constant is in register 5.
    std::copy(code.constants.begin(), code.constants.end(), _registers.begin() + ptrdiff_t(count));
}

// Fills the parameters from index `from` on, which got no argument. A default value is cast to the
// type of the parameter, while a parameter without one becomes null without a cast. The types must
// have been set by use() before.
void FunctionInvocationContext::declareMissing(size_t from)
{
    for (size_t i = from; i < _code->parameterTypes.size(); ++i) {
        auto& defaultValue = _code->parameters->items()[i]->defaultValue;
        // Default values are calculated without an object, so they can't use its members.
        _registers[i] =
            defaultValue ? _types[i]->castValue(defaultValue->evaluateFor(nullptr, _function)) : Value(nullptr);
    }
}

Ref<SvmClassInstance> FunctionInvocationContext::classInstance() const { return _instance; }
void FunctionInvocationContext::keep() { keep(_function, _instance); }

void FunctionInvocationContext::leaveToOthers()
{
    // Clears temporaries and constants but keeps the named variables, which others can still read.
    // The code can't run here again before use() restores the constants.
    std::fill(_registers.begin() + ptrdiff_t(_code->names.size()), _registers.end(), Value());
    frame->context = nullptr;
}

// Drops the kept references but leaves _function and _instance unchanged.
void FunctionInvocationContext::letGo()
{
    _keeps = false;
    _keptFunction = nullptr;
    _keptInstance = nullptr;
}

void FunctionInvocationContext::forgetVariables()
{
    // Parameters count as declared at once. The null types hide the variables of an earlier use.
    const auto first = std::copy(_code->parameterTypes.begin(), _code->parameterTypes.end(), _types.begin());
    std::fill(first, _types.end(), nullptr);
}

Variable FunctionInvocationContext::outerVariable(const Text& name, NameCache& cache)
{
    // A negative place means that this code has no register for the name, so the cached outer
    // place can be tried. It counts only if the context at that depth still has the expected code
    // and the variable is declared there. Otherwise the full search runs again.
    if (cache.code == _codeId && cache.place < 0) {
        FunctionInvocationContext* context = this;
        for (uint32_t i = cache.depth; context && i > 0; --i)
            context = context->_sourceContext.get();
        if (context && context->_codeId == cache.outerCode)
            if (Variable variable = context->variableAt(cache.outerPlace); variable.type)
                return variable;
    }
    return findVariable(name, cache);
}

Variable FunctionInvocationContext::findVariable(const Text& name, NameCache& cache)
{
    cache.code = _codeId;
    cache.place = _code ? _code->placeOf(name) : -1;
    cache.depth = 0;
    // A variable that has a register here but isn't declared yet doesn't hide an outer one with
    // the same name.
    if (cache.place >= 0 && _types[size_t(cache.place)])
        return variableAt(cache.place);
    uint32_t depth = 1;
    for (auto* context = _sourceContext.get(); context; context = context->_sourceContext.get(), ++depth) {
        int place = context->_code ? context->_code->placeOf(name) : -1;
        if (place < 0)
            continue;
        // Remembers the nearest context with a register for the name, even if it isn't declared
        // there yet. If x is undeclared at depth 1 and declared at depth 2, the result comes from
        // depth 2 but the cache points to depth 1. The fast path then fails until the nearer x is
        // declared, and from then on finds the right one.
        if (cache.depth == 0) {
            cache.depth = depth;
            cache.outerCode = context->_codeId;
            cache.outerPlace = place;
        }
        if (context->_types[size_t(place)])
            return context->variableAt(place);
    }
    return {};
}

SvmClass* FunctionInvocationContext::classOfCode() const { return _function ? _function->svmClass().get() : nullptr; }

Value FunctionInvocationContext::readName(const Text& name, NameCache& cache)
{
    Variable known = variable(name, cache);
    return known ? *known.value : meaningOf(name, cache);
}

// Returns the value of a name that is not a variable.
Value FunctionInvocationContext::meaningOf(const Text& name, NameCache& cache)
{
    if (name == "this")
        return instance() ? Value(instance()->getNativeSuperClassOrInstance()) : Value(nullptr);
    // Members come before globals, so a member hides a global with the same name.
    if (instance()) {
        Value member = instance()->member(this, name, cache);
        if (!member.isUnknownMember())
            return member;
    }
    if (TheKnownGlobals::contains(name))
        return TheKnownGlobals::getValue(name);
    Text className = instance() ? instance()->svmClass()->className : Text();
    throw Error("Class " + className + " cannot recognize '" + name + "'", 1065);
}

// Sets an existing variable or else a member. An unknown name is an error here and doesn't create
// a variable.
void FunctionInvocationContext::assign(const Text& name, NameCache& cache, const Value& value)
{
    if (Variable known = variable(name, cache))
        return known.set(value);
    if (instance() && instance()->setMember(this, name, cache, value))
        return;
    auto* written = classOfCode();
    throw Error("Unknown variable to set '" + name + "' in " + (written ? written->className : Text()), 1056);
}

void FunctionInvocationContext::putLocalVar(Text name, Ref<ClassType> varType, Value value)
{
    if (int place = _code ? _code->placeOf(name) : -1; place >= 0)
        return declare(place, *varType, value);
    // The code has no register for this variable, so it is put into a surrounding context.
    auto names = make<FunctionCode::Parameters>();
    names->push(make<SvmFunctionParameter>(name, varType));
    auto around = make<FunctionInvocationContext>(nullptr, _instance);
    around->begin(make<FunctionCode>(names, make<Statements>()));
    around->declare(0, *varType, value);
    // The new context goes between this one and the previous surrounding one, so its variable is
    // found before others of that name further out.
    around->_sourceContext = _sourceContext;
    _sourceContext = around;
    // Outer contexts are now one step further away: a variable cached at depth 1 is at depth 2.
    // The new id makes caches filled for this context invalid.
    _codeId = FunctionCode::newId();
}

Value FunctionInvocationContext::getVarValue(Text varName)
{
    NameCache cache;
    return readName(varName, cache);
}

// Looks only at variables. A missing one gives the unknown member instead of an error, so callers
// can tell it from a variable that holds null.
Value FunctionInvocationContext::getLocalVar(Text varName)
{
    NameCache cache;
    Variable known = variable(varName, cache);
    return known ? *known.value : Value::unknownMember();
}

// A variable that is visible from here wins. Only otherwise does `context` search for the name,
// and it throws if it finds nothing.
void FunctionInvocationContext::putVarValue(Ref<FunctionInvocationContext> context, Text varName, Value value)
{
    NameCache cache;
    if (Variable known = variable(varName, cache))
        known.set(value);
    else
        context->assign(varName, cache, value);
}

void FunctionInvocationContext::putVarValueBC(Ref<FunctionInvocationContext> context, Text varName, Value value)
{
    int place = _code ? _code->placeOf(varName) : -1;
    NameCache cache;
    // Variables of surrounding contexts aren't considered here. If the object has no such member
    // either, a new variable is declared, so an unknown name is no error.
    if (place >= 0 && _types[size_t(place)])
        variableAt(place).set(value);
    else if (!instance() || !instance()->setMember(context.get(), varName, cache, value))
        putLocalVar(varName, ClassType::Type_Object(), value);
}
