/*
 * Turns the weighted nudge values that arrive with the login into one WeightList per symbol name.
 * The lists are built on the first request and kept, so an entry added to nudgeWeightLists after
 * that is not seen.
 */
#include "v00/ui/slot/rooms/twentynudge/extradata/TwentyNudgeLoginExtraData.h"

static Ref<WeightList> weightListOf(const Ref<List<Ref<TwentyNudgeNudgeWeight>>>& weights)
{
    auto list = make<WeightList>();
    for (int i = 0; weights && i < weights->size(); ++i)
        if (auto weight = (*weights)[i])
            list->addItem(weight);
    return list;
}

Text TwentyNudgeLoginExtraData::getNudgeIndicatorForSymbol(Text symbolName)
{
    if (!_indicators) {
        auto all = make<Map<Text, Ref<WeightList>>>();
        for (int i = 0; nudgeWeightLists && i < nudgeWeightLists->size(); ++i)
            if (auto entry = (*nudgeWeightLists)[i])
                all->set(entry->symbolName, weightListOf(entry->weights));
        // Stored only when complete; an empty map also counts as built, so missing server data is
        // not looked for again.
        _indicators = all;
    }
    auto list = _indicators->get(symbolName);
    return list ? as<TwentyNudgeNudgeWeight>(list->randomValue())->value : nullptr;
}
