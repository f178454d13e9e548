/*
 * Finds an alignment by comparing names in lower case; null finds none.
 */
#include "starpak/definition/text/Align.h"

Ref<Align> Align::fromString(Text text)
{
    for (auto align : constantsOf<Align>())
        if (!text.isNull() && align->name().toLower() == text.toLower())
            return align;
    return nullptr;
}
