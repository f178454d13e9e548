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

// What a name in the code was found to be, so that the next time it is known at once.
struct NameCache {
    // The code in which the name stands, and the place among its variables; -1 for what is none of those.
    uint32_t code = UINT32_MAX;
    int32_t place = -1;
    // Of a variable around an inner function: how far out, in which code, and where. 0 for what is none either.
    uint32_t depth = 0, outerCode = 0;
    int32_t outerPlace = 0;
    // A member of the object, or of its class.
    struct OfObject {
        uint32_t key = 0;
        const SvmClass::Named* named = nullptr;
    } member, staticMember;
};

// One call of a function: its variables, its object, and for an inner function the call in which it was made.
class FunctionInvocationContext : public Object {
    CLASS()
public:
    explicit FunctionInvocationContext(Ref<SvmFunction> sourceFunction = nullptr,
        Ref<SvmClassInstance> classInstance = nullptr, Ref<Array> parametersValues = nullptr);

    // Whatever the name means here: "this", a variable, a member, or a name that all scripts know.
    Value getVarValue(Text varName);
    void putVarValue(Ref<FunctionInvocationContext> context, Text varName, Value value);
    // The same for code that declares no variables: it makes one where there is nothing to set.
    void putVarValueBC(Ref<FunctionInvocationContext> context, Text varName, Value value);
    void putLocalVar(Text name, Ref<ClassType> varType, Value value);
    Value getLocalVar(Text varName);

    PROPERTY Ref<SvmFunction> sourceFunction() const { return _function; }
    PROPERTY Ref<SvmClassInstance> classInstance() const;
    PROPERTY void setSourceContext(Ref<FunctionInvocationContext> context) { _sourceContext = std::move(context); }

    // ---- For the interpreter ----

    UNLISTED SvmFunction* function() const { return _function; }
    UNLISTED SvmClassInstance* instance() const { return _instance; }

    // While the call runs, its caller must hold the function and the object. The argument at a position is asked for
    // once, in order.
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
    // The same for most calls: of the function that ran in this place before, with all its arguments, which are numbers
    // or the like. False for another call, which has to begin in the other way.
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
            // So the compiler leaves out the copying of others.
            if (value.kind() >= Value::Kind::Text)
                __builtin_unreachable();
            new (&values[i]) Value(value);
        }
        _function = function;
        _instance = instance;
        return true;
    }
    // Of an expression that stands alone, or in what a function declares.
    UNLISTED void begin(Ref<FunctionCode> code, SvmFunction* function = nullptr)
    {
        _function = function;
        _ownCode = std::move(code);
        use(*_ownCode);
    }
    // For an inner function, which may outlive the call.
    UNLISTED void keep();
    UNLISTED void keep(Ref<SvmFunction> function, Ref<SvmClassInstance> instance)
    {
        _keeps = true;
        _keptFunction = std::move(function);
        _keptInstance = std::move(instance);
    }
    // An inner function keeps it, and needs only its variables.
    UNLISTED void leaveToOthers();
    // Whether there is nothing to let go of.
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
    // Lets go of everything, for the next call.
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
    // The variables, what is computed on the way, and the constants. These stay for the next call of the function.
    UNLISTED Value* registers() { return _registers.data(); }
    UNLISTED const ClassType& typeAt(int place) const { return *_types[size_t(place)]; }
    UNLISTED Variable variableAt(int place) { return {&_registers[size_t(place)], _types[size_t(place)]}; }
    UNLISTED void declare(int place, const ClassType& type, const Value& value)
    {
        _types[size_t(place)] = &type;
        variableAt(place).set(value);
    }

    // Whether it was found before that the name is none.
    UNLISTED bool isNoVariable(const NameCache& cache) const
    {
        return cache.code == _codeId && cache.place < 0 && cache.depth == 0;
    }
    // None when the name is no variable, or none yet.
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
    // The class in which the running code is written.
    UNLISTED SvmClass* classOfCode() const;

    // What a return gives.
    Value result = nullptr;
    // While it runs: its place on the script stack, and for a call from another script where that goes on.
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
    // The function keeps it, or this call.
    const FunctionCode* _code = nullptr;
    Ref<FunctionCode> _ownCode;
    uint32_t _codeId = 0;
    std::vector<Value> _registers;
    // Of the variables; null until the declaration has run: up to then the name means something else.
    std::vector<const ClassType*> _types;
};
