#pragma once

#include "starpak/definition/MediaDefinition.h"

// The same for those that a package can export.
class ExportedDefinition : public MediaDefinition, public virtual LinkageItem {
    CLASS()
public:
    PROPERTY Text linkageName() const override { return _linkageName; }
    PROPERTY void setLinkageName(Text name) { _linkageName = std::move(name); }
    // How messages name it: by its linkage name, else by its id.
    Text getQualifiedName() const;

private:
    Text _linkageName;
};
