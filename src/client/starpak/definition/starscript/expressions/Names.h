#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// A name in a script: a variable, a member of the object, "this", or a global name.
class VarExpression : public Expression {
    CLASS()
public:
    explicit VarExpression(Text name = nullptr) : Expression(Shape::Name), name(std::move(name)) {}
    Text name;
    NameCache cache;
    bool isThis() const { return name == "this"; }
    UNLISTED void code(Coder& coder, int to) override;
    UNLISTED void codeCall(Coder& coder, const Ref<Expressions>& arguments, int to) override;
    UNLISTED void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld) override;
    Text toString() const override { return name; }
};

// An item of a list or map: owner[key]
class AssociationExpression : public Expression {
    CLASS()
public:
    Ref<Expression> owner, key;
    UNLISTED void code(Coder& coder, int to) override;
    UNLISTED void codeCall(Coder& coder, const Ref<Expressions>& arguments, int to) override;
    UNLISTED void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld) override;
    UNLISTED void codeRemove(Coder& coder) override;
    Text toString() const override { return owner->toString() + "[" + key->toString() + "]"; }
};

// An item with a fixed index: owner[3]
class AssociationExpressionInteger : public Expression {
    CLASS()
public:
    Ref<Expression> owner;
    int key = 0;
    UNLISTED void code(Coder& coder, int to) override;
    UNLISTED void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld) override;
    UNLISTED void codeRemove(Coder& coder) override;
    Text toString() const override { return owner->toString() + "[" + key + "]"; }
};

// A member of an object: owner.name
class AssociationExpressionString : public Expression {
    CLASS()
public:
    Ref<Expression> owner;
    Text name;
    NameCache cache;
    UNLISTED void code(Coder& coder, int to) override;
    UNLISTED void codeCall(Coder& coder, const Ref<Expressions>& arguments, int to) override;
    UNLISTED void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld) override;
    UNLISTED void codeRemove(Coder& coder) override;
    Text toString() const override { return owner->toString() + "." + name; }

private:
    bool isOfThis() const;
};

// A member of the superclass: super.name
class SuperLookupExpression : public Expression {
    CLASS()
public:
    Text name;
    UNLISTED void codeCall(Coder& coder, const Ref<Expressions>& arguments, int to) override;
    UNLISTED void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld) override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return "super." + name; }
};

// A class, by its linkage name or its name in the application. If both exist, the script's class is used.
class ClassExpression : public Expression {
    CLASS()
public:
    Text fqdn;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return fqdn; }
};
