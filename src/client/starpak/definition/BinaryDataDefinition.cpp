/*
 * Empties the buffer itself, so definitions that share it through copyFrom() lose their bytes too.
 */
#include "starpak/definition/BinaryDataDefinition.h"

void BinaryDataDefinition::clearBytes()
{
    if (_bytes)
        _bytes->clear();
    _bytes = nullptr;
}
