#pragma once

#include "starpak/definition/MediaDefinition.h"

// The base of all definitions that a package can export.
class ExportedDefinition : public MediaDefinition, public virtual LinkageItem {
    CLASS()
public:
    PROPERTY Text linkageName() const override { return _linkageName; }
    PROPERTY void setLinkageName(Text name) { _linkageName = std::move(name); }
    // Returns the linkage name or, if there is none, the id. For messages.
    Text getQualifiedName() const
    {
        return _linkageName.isEmpty() ? "{definitionId:" + Text::of(definitionId()) + "}" : _linkageName;
    }

private:
    Text _linkageName;
};
