/*
 * Names an item for messages; without a linkage name, item 12 becomes "{definitionId:12}".
 */
#include "starpak/definition/ExportedDefinition.h"

Text ExportedDefinition::getQualifiedName() const
{
    return _linkageName.isEmpty() ? "{definitionId:" + Text::of(definitionId()) + "}" : _linkageName;
}
