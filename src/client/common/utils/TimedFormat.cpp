/*
 * Collects the ids of localized texts from a countdown's pattern, and picks the format for a
 * remaining time.
 */
#include "common/utils/TimedFormat.h"

TimedFormat::TimedFormat(double minTime, Text format, Text frameLabel)
    : _minTime(minTime), _pattern(std::move(format)), _frameLabel(std::move(frameLabel))
{
    // The ids are the odd pieces: "in |soon| now" gives "soon". An unclosed "in |soon" gives an
    // empty list, not null.
    auto pieces = _pattern.split("|");
    if (pieces.size() < 2)
        return;
    _stringIds = make<List<Text>>();
    // The last piece isn't followed by "|", so it isn't an id.
    for (size_t i = 1; i + 1 < pieces.size(); i += 2)
        _stringIds->push(pieces[i]);
}

Ref<TimedFormat> TimedFormat::find(Ref<List<Ref<TimedFormat>>> formats, double time)
{
    // Goes from the largest `minTime` down. Index 0 needs no test, because it is the fallback.
    for (int i = formats->size() - 1; i > 0; --i)
        if (formats[i]->minTime() <= time)
            return formats[i];
    return formats->first();
}

bool TimedFormat::hasOneOf(std::initializer_list<const char*> places) const
{
    return std::ranges::any_of(places, [this](auto place) { return _pattern.contains(place); });
}
