#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

#include <span>

class FunctionInvocationContext;

// A part of a script, as it is stored in packages: a class member, a statement or an expression. ScriptLayouts.h lists
// its fields. Several functions may share the same object.
class ScriptNode : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    virtual void destroy() {}

    // Runs the statement, or returns the value of the expression. The operands are the values of the expressions that
    // it contains.
    UNLISTED virtual Value apply(FunctionInvocationContext& context, std::span<const Value> operands);
};
