#pragma once

#include "starpak/definition/starscript/clazz/ClassType.h"
#include "starpak/definition/starscript/clazz/IClassMember.h"
#include "starpak/definition/starscript/commands/Command.h"
#include "starpak/definition/starscript/vm/Instruction.h"

class SvmClass;
class SvmClassInstance;

class SvmFunctionParameter : public ScriptNode {
    CLASS()
public:
    explicit SvmFunctionParameter(
        Text name = nullptr, Ref<ClassType> type = nullptr, Ref<Expression> defaultValue = nullptr)
        : name(std::move(name)), type(type ? type : ClassType::Type_Object()), defaultValue(std::move(defaultValue))
    {
    }

    Text name;
    Ref<ClassType> type;
    Ref<Expression> defaultValue;
};

// Statements that run when their class is first used.
class StaticInitializer : public ScriptNode, public virtual IClassMember {
    CLASS()
public:
    Ref<Statements> commands = make<Statements>();
};

// What a plain function has none of.
class SvmPropertyType : public Enum {
    CLASS()
public:
    static Constant<SvmPropertyType> Getter, Setter;

    static Ref<SvmPropertyType> fromCode(int code) { return constantAt<SvmPropertyType>(code); }
};

// What a function runs, with a place for each variable. A hot reload replaces the whole of it.
class FunctionCode : public Object {
    CLASS()
public:
    using Parameters = List<Ref<SvmFunctionParameter>>;
    FunctionCode(Ref<Parameters> parameters, Ref<Statements> commands);
    // What gives the value of an expression.
    explicit FunctionCode(Expression& expression);

    // -1 for what is no variable of the function.
    int placeOf(const Text& name) const;

    const Ref<Parameters> parameters;
    const Ref<Statements> commands;
    std::vector<const ClassType*> parameterTypes;
    // What each of them takes as it is, see ClassType::plainKinds().
    std::vector<uint8_t> plainParameters;
    // The parameters first.
    std::vector<Text> names;
    std::vector<Instruction> instructions;
    std::vector<Value> constants;
    // Of each call: their number, the first of the places that are theirs, and where each is.
    std::vector<int> arguments;
    // How many places a call needs beside the constants.
    int registerCount = 0;
    // Whether it may ask for a variable before its declaration has run.
    bool asksForVariables = false;
    // Nodes remember by it where they found a name.
    const uint32_t id = newId();
    static uint32_t newId() { return ++lastId; }

private:
    static inline uint32_t lastId = 0;
};

class SvmFunction : public ScriptNode, public virtual IClassMember {
    CLASS()
public:
    SvmFunction() = default;
    ~SvmFunction() override;
    // A plain static function that runs those statements.
    static Ref<SvmFunction> fromStaticInitializer(
        Ref<StaticInitializer> initializer, Text name, Ref<SvmClass> svmClass);

    Text name;
    bool isPublic = true, isStatic = false, isOverride = false, isFinal = false;
    Ref<SvmPropertyType> propertyType;
    Text returnType;

    PROPERTY Ref<FunctionCode::Parameters> parameters() const { return _parameters; }
    PROPERTY void setParameters(Ref<FunctionCode::Parameters> parameters);
    PROPERTY Ref<Statements> commands() const { return _commands; }
    PROPERTY void setCommands(Ref<Statements> commands);
    PROPERTY const Ref<SvmClass>& svmClass() const { return _svmClass; }
    PROPERTY void setSvmClass(Ref<SvmClass> svmClass) { _svmClass = std::move(svmClass); }

    // "Fish/speed(get)"
    PROPERTY Text fqdn();
    // "Fish.speed (class=...)"
    Text formatName() const;
    Text formatNameShort() const;

    // Without a class until a class takes it.
    Ref<SvmFunction> clone() const;
    // The source context is the call in which an inner function was made.
    UNLISTED Value invoke(const Ref<SvmClassInstance>& classInstance,
        const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues);
    void destroy() override;

    UNLISTED const Ref<FunctionCode>& code()
    {
        if (!_code)
            _code = make<FunctionCode>(_parameters, _commands);
        return _code;
    }
    // Null before its first call.
    UNLISTED const FunctionCode* knownCode() const { return _code.get(); }

private:
    Ref<FunctionCode::Parameters> _parameters = make<FunctionCode::Parameters>();
    Ref<Statements> _commands = make<Statements>();
    Ref<SvmClass> _svmClass;
    // Running calls go on with the code that they have.
    void replaceCode()
    {
        if (_code)
            _oldCode.push_back(std::exchange(_code, nullptr));
    }

    Text _fqdn;
    Ref<FunctionCode> _code;
    std::vector<Ref<FunctionCode>> _oldCode;
};
