/*
 * Turns texts into color numbers, with the integer fields in the record of ColorKeys as the table
 * of named colors. The same field test serves the lookup by name and the list, built once and then
 * kept, from which random colors are drawn.
 */
#include "common/utils/ColorKeys.h"

#include "common/utils/CollectionUtils.h"

static bool isColor(const Member& member)
{
    return member.kind == Member::Kind::Field && member.type->kind == Type::Kind::Integer;
}

uint32_t ColorKeys::parseColor(Text value)
{
    auto* named = record().find(value);
    if (named && isColor(*named))
        return uint32_t(record().getStatic(value).toInt());
    // Names are tried first. Both "#FF8800" and "0xFF8800" are parsed as "0xFF8800"; null, or a
    // text without either prefix, ends up as white.
    for (std::string_view prefix : {"#", "0x"})
        if (!value.isNull() && value.startsWith(prefix))
            return toUint32(wholeNumber("0x" + std::string(value.view().substr(prefix.size()))));
    return uint32_t(white);
}

int ColorKeys::randomColorKey() { return CollectionUtils::randomValue(getAll()).toInt(); }

Ref<List<int>> ColorKeys::getAll()
{
    if (!_all) {
        _all = make<List<int>>();
        for (auto& member : record().members())
            if (isColor(member))
                _all->push(record().getStatic(member.name).toInt());
    }
    return _all;
}
