#pragma once

#include "starpak/definition/MediaDefinition.h"

// The base of all items that a package can export, such as clips and sounds. Code and other packages can use exported
// items by their linkage name.
class ExportedDefinition : public MediaDefinition, public virtual LinkageItem {
    CLASS()
public:
    PROPERTY Text linkageName() const override { return _linkageName; }
    PROPERTY void setLinkageName(Text name) { _linkageName = std::move(name); }
    // Returns a name for log and error messages: the linkage name or, if there is none, the id.
    Text getQualifiedName() const
    {
        return _linkageName.isEmpty() ? "{definitionId:" + Text::of(definitionId()) + "}" : _linkageName;
    }

private:
    Text _linkageName;
};
