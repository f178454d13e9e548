/*
 * Fills the pool, texts first, because the records read after them may refer to them.
 */
#include "starpak/definition/PakConstantPool.h"

#include "starpak/definition/RaraPakInputStream.h"

void PakConstantPool::readConstantPool(Ref<RaraPakInputStream> stream)
{
    strings->append(*stream->readStringArray());
    objects->append(*stream->readStreamers());
}
