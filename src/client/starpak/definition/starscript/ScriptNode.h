#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

#include <span>

class FunctionInvocationContext;

// A piece of a script as packages store it: a class member, a statement or an expression. Its fields stand in
// ScriptLayouts.h, which reads them. Several functions may share one.
class ScriptNode : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    virtual void destroy() {}

    // What a statement or expression does or gives, once the expressions in it have their values.
    UNLISTED virtual Value apply(FunctionInvocationContext& context, std::span<const Value> operands);
};
