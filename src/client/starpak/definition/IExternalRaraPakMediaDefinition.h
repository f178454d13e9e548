#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"

class RaraPak;

// Stands for a definition of another package.
class IExternalRaraPakMediaDefinition : public virtual IRaraPakMediaDefinition {
    INTERFACE()
    virtual void initModel(Ref<RaraPak> pak) = 0;
    // The package that has it; null or "*" when no particular one is named.
    virtual Text getResourcePath() = 0;
    virtual Text getExternalLinkageName() = 0;
};
