#pragma once

#include "starpak/definition/starscript/expressions/Expression.h"

// A part of a VarChainExpression. It refers to the result of the parts before it, or begins the chain.
class ChainElement : public ScriptNode {
    CLASS()
public:
    // Returns the expression for the chain up to and including this part. `before` is the expression for the parts
    // before it.
    virtual Ref<Expression> after(Ref<Expression> before) = 0;
};

// An expression such as a.b[c](d), which consists of a name, members, items and calls. It is stored as a list of these
// parts. Only old packages contain it.
class VarChainExpression : public Expression {
    CLASS()
public:
    Ref<List<Ref<ChainElement>>> elements = make<List<Ref<ChainElement>>>();
    UNLISTED void code(Coder& coder, int to) override { whole()->code(coder, to); }
    UNLISTED void codeCall(Coder& coder, const Ref<Expressions>& arguments, int to) override
    {
        whole()->codeCall(coder, arguments, to);
    }
    UNLISTED void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld) override
    {
        whole()->codeStore(coder, operation, operand, to, answerOld);
    }
    UNLISTED void codeRemove(Coder& coder) override { whole()->codeRemove(coder); }
    Text toString() const override { return whole()->toString(); }
    // Returns the expression that the whole chain stands for.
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
