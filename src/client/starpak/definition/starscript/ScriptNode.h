#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

// A piece of a script as packages store it: a class member, a statement or an expression. Its fields stand in
// ScriptLayouts.h, which reads them. Several functions may share one.
class ScriptNode : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    virtual void destroy() {}
};
