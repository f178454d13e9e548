#pragma once

#include "starpak/definition/starscript/clazz/ClassType.h"
#include "starpak/definition/starscript/clazz/IClassMember.h"
#include "starpak/definition/starscript/commands/Command.h"
#include "starpak/definition/starscript/vm/Instruction.h"

class SvmClass;
class SvmClassInstance;

// A parameter of a script's function.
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

// Whether a function is a getter or a setter. For all other functions it is null.
class SvmPropertyType : public Enum {
    CLASS()
public:
    static Constant<SvmPropertyType> Getter, Setter;

    static Ref<SvmPropertyType> fromCode(int code) { return constantAt<SvmPropertyType>(code); }
};

// The instructions of a function, and its variables. Each variable has a register. A hot reload replaces the whole
// object.
class FunctionCode : public Object {
    CLASS()
public:
    using Parameters = List<Ref<SvmFunctionParameter>>;
    FunctionCode(Ref<Parameters> parameters, Ref<Statements> commands);
    // Creates code that returns the value of the expression.
    explicit FunctionCode(Expression& expression);

    // Returns the register of a variable, or -1 if the function has no such variable.
    int placeOf(const Text& name) const;

    const Ref<Parameters> parameters;
    const Ref<Statements> commands;
    std::vector<const ClassType*> parameterTypes;
    // The kinds of values that each parameter accepts without conversion, see ClassType::plainKinds().
    std::vector<uint8_t> plainParameters;
    // The names of all variables, beginning with the parameters. Their index is the register.
    std::vector<Text> names;
    std::vector<Instruction> instructions;
    std::vector<Value> constants;
    // Describes the arguments of all calls in this code. For each call, the list contains their number, the first
    // register that is reserved for them, and the register of each argument.
    std::vector<int> arguments;
    // How many registers a call needs, without those for the constants.
    int registerCount = 0;
    // Whether the code may look up variables by name while it runs, perhaps before their declaration.
    bool asksForVariables = false;
    // Identifies this code. Expressions that remember where they have found a variable also remember this id, to know
    // whether that is still true.
    const uint32_t id = newId();
    static uint32_t newId() { return ++lastId; }

private:
    static inline uint32_t lastId = 0;
};

// A function of a script.
class SvmFunction : public ScriptNode, public virtual IClassMember {
    CLASS()
public:
    SvmFunction() = default;
    ~SvmFunction() override;
    // Creates a static function without parameters that runs the statements of the initialiser.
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

    // The name in a form such as "Fish/speed(get)".
    PROPERTY Text fqdn();
    // Returns a text such as "Fish.speed (class=...)".
    Text formatName() const;
    Text formatNameShort() const;

    // Returns a copy of the function. The copy has no class until it is added to one.
    Ref<SvmFunction> clone() const;
    // Calls the function. sourceContext is the call in which an inner function was created, and null for all other
    // functions.
    UNLISTED Value invoke(const Ref<SvmClassInstance>& classInstance,
        const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues);
    void destroy() override;

    UNLISTED const Ref<FunctionCode>& code()
    {
        if (!_code)
            _code = make<FunctionCode>(_parameters, _commands);
        return _code;
    }
    // Returns the compiled code, or null if the function hasn't been called yet.
    UNLISTED const FunctionCode* knownCode() const { return _code.get(); }

private:
    Ref<FunctionCode::Parameters> _parameters = make<FunctionCode::Parameters>();
    Ref<Statements> _commands = make<Statements>();
    Ref<SvmClass> _svmClass;
    // Discards the compiled code, so that the next call creates it again. Calls that are already running continue with
    // the old code.
    void replaceCode()
    {
        if (_code)
            _oldCode.push_back(std::exchange(_code, nullptr));
    }

    Text _fqdn;
    Ref<FunctionCode> _code;
    std::vector<Ref<FunctionCode>> _oldCode;
};
