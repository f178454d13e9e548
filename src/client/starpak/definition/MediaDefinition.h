#pragma once

#include "starpak/definition/LinkageItem.h"

// The base of the definitions that a package is made of.
class MediaDefinition : public Object, public virtual IRaraPakMediaDefinition {
    CLASS()
public:
    PROPERTY int definitionId() const override { return _definitionId; }
    PROPERTY void setDefinitionId(int id) { _definitionId = id; }
    void destroy() override {}

private:
    int _definitionId = 0;
};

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
