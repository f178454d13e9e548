#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"

class RaraPak;

// Refers to a definition of another package.
class IExternalRaraPakMediaDefinition : public virtual IRaraPakMediaDefinition {
    INTERFACE()
    virtual void initModel(Ref<RaraPak> pak) = 0;
    // Returns the path of the other package. Null and "*" stand for any package that exports the definition.
    virtual Text getResourcePath() = 0;
    virtual Text getExternalLinkageName() = 0;
};
