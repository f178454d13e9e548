#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// A variable, a member of the object, "this", or what all scripts know.
class VarExpression : public Expression {
    CLASS()
public:
    explicit VarExpression(Text name = nullptr) : Expression(Shape::Name), name(std::move(name)) {}
    Text name;
    NameCache cache;
    Value evaluate(FunctionInvocationContext& context) override
    {
        if (Variable* variable = context.ownVariable(cache)) [[likely]]
            return variable->value;
        return context.readName(name, cache);
    }
    Value call(FunctionInvocationContext& context, const Ref<Expressions>& arguments) override;
    Value store(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld) override;
    Text toString() const override { return name; }

private:
    Value replace(FunctionInvocationContext& context, Expression& by);
    [[gnu::noinline]] Value change(
        FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld);
};

// owner[key]
class AssociationExpression : public Expression {
    CLASS()
public:
    Ref<Expression> owner, key;
    Value evaluate(FunctionInvocationContext& context) override;
    Value call(FunctionInvocationContext& context, const Ref<Expressions>& arguments) override;
    Value store(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld) override;
    void remove(FunctionInvocationContext& context) override;
    Text toString() const override { return owner->toString() + "[" + key->toString() + "]"; }
};

// owner[3]
class AssociationExpressionInteger : public Expression {
    CLASS()
public:
    Ref<Expression> owner;
    int key = 0;
    Value evaluate(FunctionInvocationContext& context) override;
    Value store(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld) override;
    void remove(FunctionInvocationContext& context) override;
    Text toString() const override { return owner->toString() + "[" + key + "]"; }
};

// owner.name
class AssociationExpressionString : public Expression {
    CLASS()
public:
    Ref<Expression> owner;
    Text name;
    Value evaluate(FunctionInvocationContext& context) override;
    Value call(FunctionInvocationContext& context, const Ref<Expressions>& arguments) override;
    Value store(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld) override;
    void remove(FunctionInvocationContext& context) override;
    Text toString() const override { return owner->toString() + "." + name; }

private:
    SvmClassInstance* thisObject(FunctionInvocationContext& context);

    NameCache _cache;
    bool _knowsOwner = false, _isOfThis = false;
};

// super.name
class SuperLookupExpression : public Expression {
    CLASS()
public:
    Text name;
    Value evaluate(FunctionInvocationContext& context) override;
    Value call(FunctionInvocationContext& context, const Ref<Expressions>& arguments) override;
    Value store(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld) override;
    Text toString() const override { return "super." + name; }
};

// A class by its linkage name or its name in the program; a script's class comes first.
class ClassExpression : public Expression {
    CLASS()
public:
    Text fqdn;
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override { return fqdn; }
};
