#pragma once

#include "starpak/definition/LinkageItem.h"

// The base of all items in a package that have an id, such as clips, pictures, sounds and texts.
class MediaDefinition : public Object, public virtual IRaraPakMediaDefinition {
    CLASS()
public:
    PROPERTY int definitionId() const override { return _definitionId; }
    PROPERTY void setDefinitionId(int id) { _definitionId = id; }
    void destroy() override {}

private:
    int _definitionId = 0;
};
