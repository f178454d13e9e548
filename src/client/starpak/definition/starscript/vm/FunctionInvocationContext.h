#pragma once

#include "starpak/definition/starscript/clazz/SvmClass.h"

// A variable of a running function.
struct Variable {
    Value value;
    // Null until its declaration has run: up to then the name means something else.
    const ClassType* type = nullptr;

    void set(Value newValue) { value = type->holds(newValue) ? std::move(newValue) : type->castValue(newValue); }
    void clear()
    {
        value = {};
        type = nullptr;
    }
    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(value); }
};

// What a name in the code was found to be, so that the next time it is known at once.
struct NameCache {
    // The code in which the name stands, and the code whose variable it is.
    uint32_t code = UINT32_MAX, owner = 0;
    int16_t place = -1;
    uint16_t depth = 0;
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

    PROPERTY const Ref<SvmFunction>& sourceFunction() const { return _sourceFunction; }
    PROPERTY const Ref<SvmClassInstance>& classInstance() const { return _classInstance; }
    PROPERTY void setSourceContext(Ref<FunctionInvocationContext> context) { _sourceContext = std::move(context); }

    // ---- For the interpreter ----

    UNLISTED void begin(const Ref<SvmFunction>& function, const Ref<SvmClassInstance>& classInstance,
        const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues);
    // Lets go of everything, for the next call.
    UNLISTED void end();
    UNLISTED const Ref<FunctionCode>& code() const { return _code; }

    // Null when the name is no variable, or none yet.
    UNLISTED Variable* variable(const Text& name, NameCache& cache)
    {
        if (cache.code != _codeId) [[unlikely]]
            return findVariable(name, cache);
        if (cache.place < 0)
            return nullptr;
        FunctionInvocationContext* context = this;
        for (int i = cache.depth; i > 0; --i)
            context = context->_sourceContext.get();
        if (context->_codeId == cache.owner && context->_variables[size_t(cache.place)].type) [[likely]]
            return &context->_variables[size_t(cache.place)];
        return findVariable(name, cache);
    }
    UNLISTED Value valueOf(const Text& name, NameCache& cache);
    UNLISTED void assign(const Text& name, NameCache& cache, Value value);
    UNLISTED void declare(const Text& name, const ClassType& type, Value value);
    // The class in which the running code is written.
    UNLISTED SvmClass* classOfCode() const;

    // What a return gives.
    Value result = nullptr;

private:
    Variable* findVariable(const Text& name, NameCache& cache);

    Ref<SvmFunction> _sourceFunction;
    Ref<SvmClassInstance> _classInstance;
    Ref<FunctionInvocationContext> _sourceContext;
    Ref<FunctionCode> _code;
    uint32_t _codeId = 0;
    std::vector<Variable> _variables;
};
