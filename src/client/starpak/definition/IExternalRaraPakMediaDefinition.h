#pragma once

#include "starpak/definition/IRaraPakMediaDefinition.h"

class RaraPak;

// An item of a package that stands for an item of another package, such as a clip or a font.
class IExternalRaraPakMediaDefinition : public virtual IRaraPakMediaDefinition {
    INTERFACE()
    virtual void initModel(Ref<RaraPak> pak) = 0;
    // Returns the path of the package that contains the other item. Null and "*" stand for any package that exports it.
    virtual Text getResourcePath() = 0;
    virtual Text getExternalLinkageName() = 0;
};
