#pragma once

#include "starpak/definition/RecordFields.h"
#include "starpak/definition/starscript/commands/Assignments.h"
#include "starpak/definition/starscript/commands/Branches.h"
#include "starpak/definition/starscript/commands/Loops.h"
#include "starpak/definition/starscript/expressions/Calls.h"
#include "starpak/definition/starscript/expressions/Literals.h"
#include "starpak/definition/starscript/expressions/Names.h"
#include "starpak/definition/starscript/expressions/Operators.h"
#include "starpak/definition/starscript/expressions/VarChain.h"

// The layouts of the records in scripts. RecordLayouts.h contains those of all other records, and explains how fields
// are stored.
struct ScriptLayouts {
    // ---- Classes ----

    template <class Io> static void of(Io& io, SvmClass& r)
    {
        int id = r.definitionId();
        io("id", id);
        r.setDefinitionId(id);
        if (!io.since(12)) {
            io("package", r.packageName);
            io("name", r.className);
            auto fields = r.fields();
            auto functions = r.functions();
            io("fields", fields);
            io("functions", functions);
            Text unused;
            if (io.since(11))
                io("", unused);
            r.classMembers = make<List<Ref<IClassMember>>>();
            for (auto field : fields)
                r.classMembers->push(field);
            for (auto function : functions)
                r.classMembers->push(function);
            return;
        }
        io("package", fields::PoolText{r.packageName});
        io("name", fields::PoolText{r.className});
        int kind = r.classAbstraction->ordinal();
        io("kind", kind);
        r.classAbstraction = SvmClassAbstraction::valueOfId(kind);
        io("extends", fields::OptionalPoolText{r.superClassFqdn});
        io("implements", fields::optional(r.implementedClasses));
        io("members", r.classMembers);
        io("version", r.sourceCodeVersion);
        Text unused;
        io("", fields::optional(unused));
    }
    template <class Io> static void of(Io& io, SvmField& r)
    {
        if (!io.since(12)) {
            r.isPublic = true;
            if (!r.expression)
                r.expression = make<NullExpression>();
            io("name", r.name);
            io("value", r.expression);
            return;
        }
        io("public", r.isPublic);
        io("static", r.isStatic);
        io("constant", r.isConstant);
        io("name", fields::PoolText{r.name});
        type(io, r.fieldType);
        io("value", fields::optional(r.expression));
    }
    template <class Io> static void of(Io& io, SvmFunction& r)
    {
        Ref<Statements> commands = r.commands();
        if (!io.since(12)) {
            io("name", r.name);
            auto names = make<List<Text>>();
            for (auto parameter : r.parameters())
                names->push(parameter->name);
            io("parameters", names);
            auto parameters = make<FunctionCode::Parameters>();
            for (Text name : names)
                parameters->push(make<SvmFunctionParameter>(name));
            r.setParameters(parameters);
            io("commands", commands);
            r.setCommands(commands);
            return;
        }
        io("name", fields::PoolText{r.name});
        io("public", r.isPublic);
        io("static", r.isStatic);
        io("override", r.isOverride);
        io("final", r.isFinal);
        io("property", fields::byteCode(r.propertyType));
        auto parameters = r.parameters();
        io("parameters", parameters);
        r.setParameters(parameters);
        io("returns", fields::OptionalPoolText{r.returnType});
        io("commands", commands);
        r.setCommands(commands);
    }
    template <class Io> static void of(Io& io, SvmFunctionParameter& r)
    {
        io("name", fields::PoolText{r.name});
        type(io, r.type);
        io("value", fields::optional(r.defaultValue));
    }
    template <class Io> static void of(Io& io, StaticInitializer& r) { io("commands", r.commands); }
    template <class Io> static void type(Io& io, Ref<ClassType>& type)
    {
        Text name = type ? type->name() : "Object";
        io("type", fields::PoolText{name});
        type = ClassType::getClassType(name);
    }

    // ---- Statements ----

    template <class Io> static void line(Io& io, Command& r)
    {
        if (io.since(12))
            io("line", r.sourceLine);
    }
    template <class Io> static void of(Io& io, EvaluateExpressionCommand& r)
    {
        line(io, r);
        io("expression", r.expression);
    }
    template <class Io> static void of(Io& io, VarInitCommand& r)
    {
        line(io, r);
        io("name", fields::PoolText{r.name});
        type(io, r.type);
        io("value", fields::optional(r.value));
    }
    template <class Io> static void of(Io& io, AssignmentCommand& r)
    {
        line(io, r);
        io("target", r.target);
        io("operator", r.operation);
        io("value", r.value);
    }
    template <class Io> static void of(Io& io, SetCommand& r) { oldAssignment(io, r); }
    template <class Io> static void of(Io& io, AddCommand& r) { oldAssignment(io, r); }
    template <class Io, class Assignment> static void oldAssignment(Io& io, Assignment& r)
    {
        line(io, r);
        io("target", r.target);
        io("value", r.value);
    }
    template <class Io> static void of(Io& io, DeleteCommand& r)
    {
        line(io, r);
        io("target", r.target);
    }
    template <class Io> static void of(Io& io, SuperConstructorCommand& r)
    {
        line(io, r);
        io("arguments", r.arguments);
    }
    template <class Io> static void of(Io& io, WhileLoopCommand& r)
    {
        line(io, r);
        io("condition", r.condition);
        io("commands", r.commands);
    }
    template <class Io> static void of(Io& io, DoWhileCommand& r)
    {
        line(io, r);
        io("commands", r.commands);
        io("condition", r.condition);
    }
    template <class Io> static void of(Io& io, ForLoopCommand& r)
    {
        line(io, r);
        io("start", r.start);
        io("condition", fields::optional(r.condition));
        io("step", r.step);
        io("commands", r.commands);
    }
    template <class Io> static void of(Io& io, ForEachCommand& r)
    {
        line(io, r);
        io("name", fields::PoolText{r.name});
        bool declares = bool(r.type);
        io("declares", declares);
        if (declares)
            type(io, r.type);
        io("keys", r.overKeys);
        io("collection", r.collection);
        io("commands", r.commands);
    }
    template <class Io> static void of(Io& io, BreakCommand& r) { line(io, r); }
    template <class Io> static void of(Io& io, ContinueCommand& r) { line(io, r); }
    template <class Io> static void of(Io& io, SvmIfCommand& r)
    {
        line(io, r);
        io("condition", r.condition);
        io("then", r.commands);
        io("else", r.otherwise);
    }
    template <class Io> static void of(Io& io, SvmSwitchCommand& r)
    {
        line(io, r);
        io("value", r.value);
        io("cases", r.cases);
    }
    template <class Io> static void of(Io& io, SvmSwitchCase& r)
    {
        line(io, r);
        io("value", fields::optional(r.value));
        io("commands", r.commands);
    }
    template <class Io> static void of(Io& io, ReturnCommand& r)
    {
        line(io, r);
        io("value", fields::optional(r.value));
    }
    template <class Io> static void of(Io& io, ThrowCommand& r)
    {
        line(io, r);
        io("value", r.value);
    }
    template <class Io> static void of(Io& io, TryCommand& r)
    {
        line(io, r);
        io("commands", r.commands);
        io("error", fields::OptionalPoolText{r.errorName});
        io("catch", r.onError);
        io("finally", r.atEnd);
    }
    template <class Io> static void of(Io& io, DefineFunctionCommand& r)
    {
        line(io, r);
        io("function", r.function);
    }

    // ---- Expressions ----

    template <class T, class Io> static void literal(Io& io, Literal& r)
    {
        T value = r.value.to<T>();
        io("value", value);
        r.value = value;
    }
    template <class Io> static void of(Io& io, BooleanExpression& r) { literal<bool>(io, r); }
    template <class Io> static void of(Io& io, IntegerExpression& r) { literal<int>(io, r); }
    template <class Io> static void of(Io& io, DoubleExpression& r) { literal<double>(io, r); }
    template <class Io> static void of(Io&, NaNExpression&) {}
    template <class Io> static void of(Io& io, StringExpression& r)
    {
        Text value = r.value.toText();
        io("value", fields::PoolText{value});
        r.value = value;
    }
    template <class Io> static void of(Io&, NullExpression&) {}
    template <class Io> static void of(Io& io, DynamicObjectExpression& r)
    {
        io("names", r.names);
        io("values", r.values);
    }
    template <class Io> static void of(Io& io, ArrayExpression& r) { io("items", r.items); }
    template <class Io> static void of(Io& io, VectorInitExpression& r)
    {
        io("type", fields::PoolText{r.elementType});
        io("items", r.items);
    }
    template <class Io> static void of(Io& io, VarExpression& r) { io("name", fields::PoolText{r.name}); }
    template <class Io> static void of(Io& io, AssociationExpression& r)
    {
        io("owner", r.owner);
        io("key", r.key);
    }
    template <class Io> static void of(Io& io, AssociationExpressionInteger& r)
    {
        io("owner", r.owner);
        io("key", r.key);
    }
    template <class Io> static void of(Io& io, AssociationExpressionString& r)
    {
        io("owner", r.owner);
        io("name", fields::PoolText{r.name});
    }
    template <class Io> static void of(Io& io, SuperLookupExpression& r) { io("name", fields::PoolText{r.name}); }
    template <class Io> static void of(Io& io, ClassExpression& r) { io("name", fields::PoolText{r.fqdn}); }
    template <class Io> static void of(Io& io, InvocationExpression& r)
    {
        io("function", r.function);
        io("arguments", r.arguments);
    }
    template <class Io> static void of(Io& io, InstantiationExpression& r)
    {
        io("class", fields::PoolText{r.className});
        io("arguments", r.arguments);
    }
    template <class Io> static void of(Io& io, InnerFunctionExpression& r) { io("function", r.function); }
    template <class Io> static void of(Io& io, BinaryExpression& r)
    {
        io("left", r.left);
        io("operator", r.operation);
        io("right", r.right);
    }
    template <class Io> static void of(Io& io, UnaryExpression& r)
    {
        io("operator", r.operation);
        io("operand", r.operand);
    }
    template <class Io> static void of(Io& io, PostfixExpression& r)
    {
        io("operand", r.operand);
        io("operator", r.operation);
    }
    template <class Io> static void of(Io& io, ConditionalExpression& r)
    {
        io("condition", r.condition);
        io("then", r.value);
        io("else", r.otherwise);
    }
    template <class Io> static void of(Io& io, CastExpression& r)
    {
        io("value", r.value);
        io("type", fields::PoolText{r.type});
    }
    template <class Io> static void of(Io& io, InstanceOfExpression& r)
    {
        io("value", r.value);
        io("type", fields::PoolText{r.type});
    }

    // ---- The chains of old packages ----

    template <class Io> static void of(Io& io, VarChainExpression& r) { io("elements", r.elements); }
    template <class Io> static void of(Io& io, ConstructorElement& r)
    {
        io("class", fields::PoolText{r.className});
        io("arguments", r.arguments);
    }
    template <class Io> static void of(Io& io, VarElement& r) { io("name", fields::PoolText{r.name}); }
    template <class Io> static void of(Io& io, AssociativeGetElement& r) { io("key", r.key); }
    template <class Io> static void of(Io& io, FunctionInvocationElement& r) { io("arguments", r.arguments); }
    template <class Io> static void of(Io&, ThisDirectiveElement&) {}
    template <class Io> static void of(Io& io, GlobalDefinitionElement& r) { io("name", fields::PoolText{r.fqdn}); }
};

template <class... Node> struct NodeKinds {};
using ScriptNodes = NodeKinds<SvmClass, SvmField, SvmFunction, SvmFunctionParameter, StaticInitializer,
    EvaluateExpressionCommand, VarInitCommand, AssignmentCommand, SetCommand, AddCommand, DeleteCommand,
    SuperConstructorCommand, WhileLoopCommand, DoWhileCommand, ForLoopCommand, ForEachCommand, BreakCommand,
    ContinueCommand, SvmIfCommand, SvmSwitchCommand, SvmSwitchCase, ReturnCommand, ThrowCommand, TryCommand,
    DefineFunctionCommand, BooleanExpression, IntegerExpression, DoubleExpression, NaNExpression, StringExpression,
    NullExpression, DynamicObjectExpression, ArrayExpression, VectorInitExpression, VarExpression,
    AssociationExpression, AssociationExpressionInteger, AssociationExpressionString, SuperLookupExpression,
    ClassExpression, InvocationExpression, InstantiationExpression, InnerFunctionExpression, BinaryExpression,
    ComputationalExpression, UnaryExpression, PostfixExpression, ConditionalExpression, CastExpression,
    InstanceOfExpression, VarChainExpression, ConstructorElement, VarElement, AssociativeGetElement,
    FunctionInvocationElement, ThisDirectiveElement, GlobalDefinitionElement>;

// Calls the function with the object as its actual type. Returns false if the object is not part of a script.
template <class F> bool withScriptNode(Object& object, F&& function)
{
    using Calls = std::unordered_map<const Class*, void (*)(Object&, F&)>;
    static const auto& calls = *[]<class... Node>(NodeKinds<Node...>) {
        return new Calls{{&Node::record(), [](Object& node, F& f) { f(static_cast<Node&>(node)); }}...};
    }(ScriptNodes());
    auto call = calls.find(&object.classOf());
    if (call == calls.end())
        return false;
    call->second(object, function);
    return true;
}
