/*
 * Folds the parts of a chain from left to right into one ordinary expression tree, in which the
 * expression built so far becomes the owner or the called function of the next part. So a.b(c)
 * turns into a call whose function is the member b of the variable a. The tree is built on first
 * use and then kept, so later changes to the parts have no effect.
 */
#include "starpak/definition/starscript/expressions/VarChain.h"

#include "starpak/definition/starscript/expressions/Calls.h"
#include "starpak/definition/starscript/expressions/Names.h"

const Ref<Expression>& VarChainExpression::whole() const
{
    // The first part gets null, which tells it that it begins the chain.
    if (!_whole)
        for (auto element : elements)
            _whole = element->after(_whole);
    if (!_whole)
        throw Error("A chain without elements has no value");
    return _whole;
}

static const Ref<Expression>& something(const Ref<Expression>& before)
{
    if (!before)
        throw Error("A chain can't begin with a call or a key");
    return before;
}

// The expression before a constructor is ignored.
Ref<Expression> ConstructorElement::after(Ref<Expression>)
{
    auto made = make<InstantiationExpression>();
    made->className = className;
    made->arguments = arguments;
    return made;
}

Ref<Expression> VarElement::after(Ref<Expression> before)
{
    if (!before)
        return make<VarExpression>(name);
    auto member = make<AssociationExpressionString>();
    member->owner = before;
    member->name = name;
    return member;
}

Ref<Expression> AssociativeGetElement::after(Ref<Expression> before)
{
    auto member = make<AssociationExpression>();
    member->owner = something(before);
    member->key = key;
    return member;
}

Ref<Expression> FunctionInvocationElement::after(Ref<Expression> before)
{
    auto call = make<InvocationExpression>();
    call->function = something(before);
    call->arguments = arguments;
    return call;
}

Ref<Expression> ThisDirectiveElement::after(Ref<Expression>) { return make<VarExpression>("this"); }

Ref<Expression> GlobalDefinitionElement::after(Ref<Expression>)
{
    auto found = make<ClassExpression>();
    found->fqdn = fqdn;
    return found;
}
