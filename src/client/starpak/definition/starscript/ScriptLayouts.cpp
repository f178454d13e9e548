#include "starpak/definition/starscript/ScriptLayouts.h"

#include "starpak/definition/RaraPakTagId.h"
#include "starpak/definition/starscript/vm/Coder.h"

Ref<RaraPakTagId> ScriptNode::getPakTagId()
{
    static const auto& tags = *[] {
        auto* all = new std::unordered_map<const Class*, Ref<RaraPakTagId>>;
        for (auto tag : constantsOf<RaraPakTagId>())
            all->emplace(tag->clazz().get(), tag);
        return all;
    }();
    return tags.at(&classOf());
}

void ScriptNode::readFromStream(Ref<RaraPakInputStream> stream)
{
    RecordReader reader(*stream);
    withScriptNode(*this, [&](auto& node) { ScriptLayouts::of(reader, node); });
}

// ---- The variables of a function ----

// Goes through statements and what is in them, but not into inner functions, which have their own.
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
        if constexpr (std::same_as<Node, VarInitCommand> || std::same_as<Node, ForEachCommand>)
            add(node.type ? node.name : nullptr);
        else if constexpr (std::same_as<Node, TryCommand>)
            add(node.errorName);
        else if constexpr (std::same_as<Node, DefineFunctionCommand>)
            add(node.function->name);
        else if constexpr (std::same_as<Node, SetCommand>)
            add(node.variableName());
        if constexpr (!std::same_as<Node, SvmFunction> && !std::same_as<Node, SvmClass>)
            ScriptLayouts::of(*this, node);
    }
    void add(const Text& name)
    {
        if (!name.isNull() && std::find(_names.begin(), _names.end(), name) == _names.end())
            _names.push_back(name);
    }

    std::vector<Text>& _names;
};

FunctionCode::FunctionCode(Ref<Parameters> parameters, Ref<Statements> commands)
    : parameters(std::move(parameters)), commands(std::move(commands))
{
    for (auto parameter : this->parameters) {
        parameterTypes.push_back(parameter->type.get());
        plainParameters.push_back(parameter->type->plainKinds());
        names.push_back(parameter->name);
    }
    VariableFinder find(names);
    Ref<Statements> all = this->commands;
    find("", all);
    Coder(*this).function();
}

FunctionCode::FunctionCode(Expression& expression) { Coder(*this).result(expression); }
