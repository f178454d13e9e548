#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

class RaraPakMediaType;

// A clip, picture, text, sound or other item in a package. Other items of the package refer to it by its id.
class IRaraPakMediaDefinition : public virtual IRaraPakSerializationObject {
    INTERFACE()
    virtual int definitionId() const = 0;
    virtual Ref<RaraPakMediaType> mediaType() const = 0;
    virtual void destroy() = 0;
};
