#pragma once

#include "starpak/definition/starscript/clazz/SvmClass.h"

// A variable of a running function.
struct Variable {
    Value value;
    // Null until its declaration has run: up to then the name means something else, and the value holds nothing that
    // has to be let go of.
    const ClassType* type = nullptr;

    void declare(const ClassType& declared, const Value& first)
    {
        type = &declared;
        if (declared.holds(first)) [[likely]]
            new (&value) Value(first);
        else
            value = declared.castValue(first);
    }

    template <class V> void set(V&& newValue)
    {
        if (type->holds(newValue)) [[likely]]
            value = std::forward<V>(newValue);
        else
            value = type->castValue(newValue);
    }
    void clear()
    {
        type = nullptr;
        if (value.kind() >= Value::Kind::Text)
            value = {};
    }
    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(value); }
};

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
    void putLocalVar(Text name, Ref<ClassType> varType, Value value) { declare(name, *varType, std::move(value)); }
    Value getLocalVar(Text varName);

    PROPERTY const Ref<SvmFunction>& sourceFunction() const { return *_sourceFunction; }
    PROPERTY const Ref<SvmClassInstance>& classInstance() const { return *_classInstance; }
    PROPERTY void setSourceContext(Ref<FunctionInvocationContext> context);

    // ---- For the interpreter ----

    UNLISTED void begin(const Ref<SvmFunction>& function, const Ref<SvmClassInstance>& classInstance,
        const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues);
    // Lets go of everything, for the next call.
    UNLISTED void end();
    // For an inner function, which may outlive the call.
    UNLISTED void keep();
    UNLISTED const FunctionCode& code() const { return *_code; }

    // Null when the name is no variable, or none yet.
    UNLISTED Variable* variable(const Text& name, NameCache& cache)
    {
        if (Variable* own = ownVariable(cache)) [[likely]]
            return own;
        return cache.code == _codeId && cache.place < 0 && cache.depth == 0 ? nullptr : outerVariable(name, cache);
    }
    // Only one of this function, and only if it was found before.
    UNLISTED Variable* ownVariable(const NameCache& cache)
    {
        if (cache.code != _codeId || cache.place < 0)
            return nullptr;
        Variable& own = _variables[size_t(cache.place)];
        return own.type ? &own : nullptr;
    }
    UNLISTED Value readName(const Text& name, NameCache& cache);
    UNLISTED void assign(const Text& name, NameCache& cache, Value value);
    UNLISTED void declare(const Text& name, const ClassType& type, Value value);
    // The class in which the running code is written.
    UNLISTED SvmClass* classOfCode() const;

    // What a return gives.
    Value result = nullptr;

private:
    void declareMissing(size_t from);
    Value meaningOf(const Text& name, NameCache& cache);
    Variable* outerVariable(const Text& name, NameCache& cache);
    Variable* findVariable(const Text& name, NameCache& cache);

    struct Held {
        Ref<SvmFunction> function;
        Ref<SvmClassInstance> instance;
        Ref<FunctionInvocationContext> source;
        // With variables that only this call has.
        Ref<FunctionCode> code;
        void visitReferences(ReferenceVisitor& visitor);
    };
    Held _held;
    // While a call runs, its caller holds them; a call that is kept has its own.
    const Ref<SvmFunction>* _sourceFunction = &_held.function;
    const Ref<SvmClassInstance>* _classInstance = &_held.instance;
    const Ref<FunctionInvocationContext>* _sourceContext = &_held.source;
    // The function keeps it.
    const FunctionCode* _code = nullptr;
    uint32_t _codeId = 0;
    std::vector<Variable> _variables;
};
