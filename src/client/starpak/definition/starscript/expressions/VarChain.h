#pragma once

#include "starpak/definition/starscript/expressions/Expression.h"

// A step of a chain: it goes on from what the steps before it have given, or begins one.
class ChainElement : public ScriptNode {
    CLASS()
public:
    // The same as an expression.
    virtual Ref<Expression> after(Ref<Expression> before) = 0;
};

// What old packages have for names, members and calls: a.b[c](d) as a list of steps.
class VarChainExpression : public Expression {
    CLASS()
public:
    Ref<List<Ref<ChainElement>>> elements = make<List<Ref<ChainElement>>>();
    Value evaluate(FunctionInvocationContext& context) override { return whole()->evaluate(context); }
    Value call(FunctionInvocationContext& context, const Ref<Expressions>& arguments) override
    {
        return whole()->call(context, arguments);
    }
    Value store(FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld) override
    {
        return whole()->store(context, operation, operand, answerOld);
    }
    void remove(FunctionInvocationContext& context) override { whole()->remove(context); }
    Text toString() const override { return whole()->toString(); }
    UNLISTED const Ref<Expression>& whole() const;

private:
    mutable Ref<Expression> _whole;
};

class ConstructorElement : public ChainElement {
    CLASS()
public:
    Text className;
    Ref<Expressions> arguments = make<Expressions>();
    Ref<Expression> after(Ref<Expression> before) override;
};

class VarElement : public ChainElement {
    CLASS()
public:
    Text name;
    Ref<Expression> after(Ref<Expression> before) override;
};

class AssociativeGetElement : public ChainElement {
    CLASS()
public:
    Ref<Expression> key;
    Ref<Expression> after(Ref<Expression> before) override;
};

class FunctionInvocationElement : public ChainElement {
    CLASS()
public:
    Ref<Expressions> arguments = make<Expressions>();
    Ref<Expression> after(Ref<Expression> before) override;
};

class ThisDirectiveElement : public ChainElement {
    CLASS()
public:
    Ref<Expression> after(Ref<Expression> before) override;
};

class GlobalDefinitionElement : public ChainElement {
    CLASS()
public:
    Text fqdn;
    Ref<Expression> after(Ref<Expression> before) override;
};
