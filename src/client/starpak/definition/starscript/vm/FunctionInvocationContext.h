#pragma once

#include "starpak/definition/starscript/clazz/SvmClass.h"

// A variable of a running function.
struct Variable {
    Value* value = nullptr;
    const ClassType* type = nullptr;

    explicit operator bool() const { return value; }
    void set(const Value& newValue) const
    {
        if (type->holds(newValue)) [[likely]]
            *value = newValue;
        else
            *value = type->castValue(newValue);
    }
};

class SvmStackFrame;

// Remembers what a name in the code refers to, so that it needn't be looked up again.
struct NameCache {
    // The id of the code that contains the name, and the register of the variable with this name. The register is -1 if
    // the code has no such variable.
    uint32_t code = UINT32_MAX;
    int32_t place = -1;
    // If an inner function uses a variable of an outer one: how many functions further out the variable is, the id of
    // the code there, and the variable's register. Otherwise `depth` is 0.
    uint32_t depth = 0, outerCode = 0;
    int32_t outerPlace = 0;
    // What the name refers to if it is a member of the object or of its class.
    struct OfObject {
        uint32_t key = 0;
        const SvmClass::Named* named = nullptr;
    } member, staticMember;
};

// One call of a function, with its variables and its object. For an inner function, it also contains the call in which
// the function was created.
class FunctionInvocationContext : public Object {
    CLASS()
public:
    explicit FunctionInvocationContext(Ref<SvmFunction> sourceFunction = nullptr,
        Ref<SvmClassInstance> classInstance = nullptr, Ref<Array> parametersValues = nullptr);

    // Returns what the name refers to: "this", a variable, a member, or a global name.
    Value getVarValue(Text varName);
    void putVarValue(Ref<FunctionInvocationContext> context, Text varName, Value value);
    // Sets the value that the name refers to, or creates a variable if the name is unknown. For old code that doesn't
    // declare its variables.
    void putVarValueBC(Ref<FunctionInvocationContext> context, Text varName, Value value);
    void putLocalVar(Text name, Ref<ClassType> varType, Value value);
    Value getLocalVar(Text varName);

    PROPERTY Ref<SvmFunction> sourceFunction() const { return _function; }
    PROPERTY Ref<SvmClassInstance> classInstance() const;
    PROPERTY void setSourceContext(Ref<FunctionInvocationContext> context) { _sourceContext = std::move(context); }

    // ---- For the interpreter ----

    UNLISTED SvmFunction* function() const { return _function; }
    UNLISTED SvmClassInstance* instance() const { return _instance; }

    // Starts a call. The caller must keep the function and the object alive while it runs. argumentAt is called once
    // for each argument, in order.
    template <class ArgumentAt>
    void begin(SvmFunction* function, SvmClassInstance* instance, const Ref<FunctionInvocationContext>& sourceContext,
        size_t given, ArgumentAt argumentAt)
    {
        _function = function;
        _instance = instance;
        if (sourceContext)
            _sourceContext = sourceContext;
        auto& code = *function->code().get();
        if (code.id != _codeId)
            use(code);
        auto* types = code.parameterTypes.data();
        Value* values = _registers.data();
        const size_t declared = code.parameterTypes.size(), count = std::min(given, declared);
        for (size_t i = 0; i < count; ++i) {
            if (const Value& value = argumentAt(i); types[i]->holds(value)) [[likely]]
                new (&values[i]) Value(value);
            else
                values[i] = types[i]->castValue(value);
        }
        if (count < declared)
            declareMissing(count);
    }
    // A faster way to start a call. It works if the same function has used this context before, and all arguments are
    // numbers or other simple values. Otherwise it returns false, and begin() must be called.
    UNLISTED [[gnu::always_inline]] bool beginAgain(
        SvmFunction* function, SvmClassInstance* instance, const int* places, int given, const Value* from)
    {
        const FunctionCode* code = function->knownCode();
        if (!code || code->id != _codeId || size_t(given) != code->plainParameters.size() || holders() != 1)
            return false;
        const uint8_t* plain = code->plainParameters.data();
        Value* values = _registers.data();
        for (int i = 0; i < given; ++i) {
            const Value& value = from[places[i]];
            if (!(plain[i] >> int(value.kind()) & 1))
                return false;
            // Tells the compiler that the value is a number or another simple one, which is fast to copy.
            if (value.kind() >= Value::Kind::Text)
                __builtin_unreachable();
            new (&values[i]) Value(value);
        }
        _function = function;
        _instance = instance;
        return true;
    }
    // Starts the evaluation of an expression that isn't part of a function's statements.
    UNLISTED void begin(Ref<FunctionCode> code, SvmFunction* function = nullptr)
    {
        _function = function;
        _ownCode = std::move(code);
        use(*_ownCode);
    }
    // Keeps the function and the object alive, for an inner function that may exist longer than the call.
    UNLISTED void keep();
    UNLISTED void keep(Ref<SvmFunction> function, Ref<SvmClassInstance> instance)
    {
        _keeps = true;
        _keptFunction = std::move(function);
        _keptInstance = std::move(instance);
    }
    // Ends the call, but keeps its variables, because an inner function still uses them.
    UNLISTED void leaveToOthers();
    // Returns whether the call can be ended without end(), because it holds nothing that must be released.
    UNLISTED bool holdsNothing() const
    {
        if (holders() != 1 || _keeps || _code->asksForVariables || _sourceContext)
            return false;
        const Value* values = _registers.data();
        for (int i = 0, count = _code->registerCount; i < count; ++i)
            if (values[i].kind() >= Value::Kind::Text)
                return false;
        return true;
    }
    // Releases everything, so that the next call can use this context.
    UNLISTED [[gnu::always_inline]] void end()
    {
        if (_code->asksForVariables)
            forgetVariables();
        Value* values = _registers.data();
        for (int i = 0, count = _code->registerCount; i < count; ++i)
            if (values[i].kind() >= Value::Kind::Text)
                values[i] = {};
        if (_keeps) [[unlikely]]
            letGo();
        if (_sourceContext)
            _sourceContext = nullptr;
    }
    UNLISTED const FunctionCode& code() const { return *_code; }
    // The variables, temporary values and constants. The constants stay for the next call of the function.
    UNLISTED Value* registers() { return _registers.data(); }
    UNLISTED const ClassType& typeAt(int place) const { return *_types[size_t(place)]; }
    UNLISTED Variable variableAt(int place) { return {&_registers[size_t(place)], _types[size_t(place)]}; }
    UNLISTED void declare(int place, const ClassType& type, const Value& value)
    {
        _types[size_t(place)] = &type;
        variableAt(place).set(value);
    }

    // Returns whether an earlier lookup has found that the name isn't a variable.
    UNLISTED bool isNoVariable(const NameCache& cache) const
    {
        return cache.code == _codeId && cache.place < 0 && cache.depth == 0;
    }
    // Returns the variable with this name. The result is empty if there is none, or if it isn't declared yet.
    UNLISTED Variable variable(const Text& name, NameCache& cache)
    {
        if (cache.code == _codeId) [[likely]] {
            if (cache.place >= 0 && _types[size_t(cache.place)])
                return variableAt(cache.place);
            if (cache.place < 0 && cache.depth == 0)
                return {};
        }
        return outerVariable(name, cache);
    }
    UNLISTED Value readName(const Text& name, NameCache& cache);
    UNLISTED void assign(const Text& name, NameCache& cache, const Value& value);
    // Returns the class that contains the running code.
    UNLISTED SvmClass* classOfCode() const;

    // The return value of the call.
    Value result = nullptr;
    // The call's entry and position on the script stack and, if another script has made the call, where that script
    // continues. Only set while the call runs.
    SvmStackFrame* frame = nullptr;
    int position = 0;
    FunctionInvocationContext* caller = nullptr;
    const Instruction* calledAt = nullptr;

private:
    void use(const FunctionCode& code);
    void letGo();
    void forgetVariables();
    void declareMissing(size_t from);
    Value meaningOf(const Text& name, NameCache& cache);
    Variable outerVariable(const Text& name, NameCache& cache);
    Variable findVariable(const Text& name, NameCache& cache);

    SvmFunction* _function = nullptr;
    SvmClassInstance* _instance = nullptr;
    bool _keeps = false;
    Ref<SvmFunction> _keptFunction;
    Ref<SvmClassInstance> _keptInstance;
    Ref<FunctionInvocationContext> _sourceContext;
    // The code that is running. It belongs to the function, or to _ownCode.
    const FunctionCode* _code = nullptr;
    Ref<FunctionCode> _ownCode;
    uint32_t _codeId = 0;
    std::vector<Value> _registers;
    // The types of the variables. A type is null until the declaration has run. Until then, the name may refer to
    // something else.
    std::vector<const ClassType*> _types;
};
