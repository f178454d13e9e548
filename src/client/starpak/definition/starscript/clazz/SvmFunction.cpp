/*
 * Holds script functions and compiles them for the interpreter. Compiling happens when code() is
 * first asked for: the constructor of FunctionCode lists the parameters, adds the variables found
 * in the statements, and lets Coder turn the statements into instructions. Changing the parameters
 * or the statements sets the compiled code aside, and the next request builds it anew from both.
 */
#include "starpak/definition/starscript/clazz/SvmFunction.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/ScriptLayouts.h"
#include "starpak/definition/starscript/vm/Coder.h"
#include "starpak/definition/starscript/vm/Interpreter.h"

int FunctionCode::placeOf(const Text& name) const
{
    auto at = std::find(names.begin(), names.end(), name);
    // Among equal names the first wins: with the names a, b, a, the result for "a" is 0. "this"
    // gives -1 even if it is in the list.
    return at == names.end() || name == "this" ? -1 : int(at - names.begin());
}

SvmFunction::~SvmFunction() { RaraUtils::forget(this); }

Ref<SvmFunction> SvmFunction::fromStaticInitializer(
    Ref<StaticInitializer> initializer, Text name, Ref<SvmClass> svmClass)
{
    auto function = make<SvmFunction>();
    function->name = name;
    function->isStatic = true;
    function->setSvmClass(svmClass);
    function->setCommands(initializer->commands);
    return function;
}

void SvmFunction::setParameters(Ref<FunctionCode::Parameters> parameters)
{
    _parameters = std::move(parameters);
    replaceCode();
}

void SvmFunction::setCommands(Ref<Statements> commands)
{
    _commands = std::move(commands);
    replaceCode();
}

Text SvmFunction::fqdn()
{
    // The text is kept after the first call, so name, class, propertyType and isStatic must be
    // final by then.
    if (_fqdn.isNull()) {
        const char* kind = !propertyType ? "" : propertyType == SvmPropertyType::Getter ? "(get)" : "(set)";
        _fqdn = _svmClass->className + "/" + name + kind + (isStatic ? "(static)" : "");
    }
    return _fqdn;
}

Text SvmFunction::formatNameShort() const { return _svmClass->className + "." + name; }

Text SvmFunction::formatName() const { return formatNameShort() + " (class=" + _svmClass->getQualifiedName() + ")"; }

Ref<SvmFunction> SvmFunction::clone() const
{
    auto copy = make<SvmFunction>();
    copy->name = name;
    copy->isPublic = isPublic;
    copy->isStatic = isStatic;
    copy->isOverride = isOverride;
    copy->isFinal = isFinal;
    copy->propertyType = propertyType;
    copy->returnType = returnType;
    copy->setParameters(_parameters->copy());
    copy->setCommands(_commands->copy());
    return copy;
}

// Replaces the statements instead of deleting them, because another function can use them after a hot reload.
void SvmFunction::destroy()
{
    // Both setters also set the compiled code aside, so a later call would compile and run an
    // empty function.
    setParameters(make<FunctionCode::Parameters>());
    setCommands(make<Statements>());
}

Value SvmFunction::invoke(const Ref<SvmClassInstance>& classInstance,
    const Ref<FunctionInvocationContext>& sourceContext, Values parameterValues)
{
    return Interpreter::run(this, classInstance, sourceContext, parameterValues);
}

// Searches statements and their parts for variables. Inner functions are left out because they have their own
// variables.
class VariableFinder {
public:
    explicit VariableFinder(std::vector<Text>& names) : _names(names) {}

    static constexpr bool since(int, int = 0, int = 0) { return true; }
    template <class T> void operator()(const char*, T&& field) { look(field); }
    template <class T> void operator()(const char*, fields::Optional<T> field) { look(field.value); }

private:
    template <class T> void look(const T&) {}
    template <std::derived_from<ScriptNode> Node> void look(const Ref<Node>& node)
    {
        if (node)
            withScriptNode(*node, [this](auto& known) { this->enter(known); });
    }
    template <class T> void look(const Ref<List<Ref<T>>>& nodes)
    {
        if (nodes)
            for (auto& node : nodes->items())
                look(node);
    }

    template <class Node> void enter(Node& node)
    {
        // A declaration or loop without a type adds no variable.
        if constexpr (std::same_as<Node, VarInitCommand> || std::same_as<Node, ForEachCommand>)
            add(node.type ? node.name : nullptr);
        else if constexpr (std::same_as<Node, TryCommand>)
            add(node.errorName);
        else if constexpr (std::same_as<Node, DefineFunctionCommand>)
            add(node.function->name);
        else if constexpr (std::same_as<Node, SetCommand>)
            add(node.variableName());
        // An inner function has given its name to the list above, but the search stops at its
        // body.
        if constexpr (!std::same_as<Node, SvmFunction> && !std::same_as<Node, SvmClass>)
            ScriptLayouts::of(*this, node);
    }
    void add(const Text& name)
    {
        // A variable declared twice, or named like a parameter, shares one register. Null stands
        // for a catch without a variable or a target that isn't a plain name.
        if (!name.isNull() && std::find(_names.begin(), _names.end(), name) == _names.end())
            _names.push_back(name);
    }

    std::vector<Text>& _names;
};

FunctionCode::FunctionCode(Ref<Parameters> parameters, Ref<Statements> commands)
    : parameters(std::move(parameters)), commands(std::move(commands))
{
    for (auto parameter : this->parameters) {
        // The three lists grow together, so that one index fits a parameter's type, its plain
        // kinds and its register. Parameters a and b get 0 and 1, and a variable c from the
        // statements then gets 2.
        parameterTypes.push_back(parameter->type.get());
        plainParameters.push_back(parameter->type->plainKinds());
        names.push_back(parameter->name);
    }
    VariableFinder find(names);
    Ref<Statements> all = this->commands;
    find("", all);
    Coder(*this).function();
}

// There are no names here, so placeOf() gives -1 for every variable.
FunctionCode::FunctionCode(Expression& expression) { Coder(*this).result(expression); }
