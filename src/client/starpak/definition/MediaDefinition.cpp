/*
 * Builds the name for messages, such as "{definitionId:7}" for item 7 if its linkage name is
 * empty.
 */
#include "starpak/definition/MediaDefinition.h"

Text ExportedDefinition::getQualifiedName() const
{
    return _linkageName.isEmpty() ? "{definitionId:" + Text::of(definitionId()) + "}" : _linkageName;
}
