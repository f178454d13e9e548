/*
 * Makes the clip for one winning number. A script hook is asked first, and the room's factory
 * function is used if the hook gives no clip.
 */
#include "v00/ui/roulette/controls/RouletteResultHistoryEntryFactory.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "starpak/ui/RaraClip.h"

void RouletteResultHistoryEntryFactory::destroy()
{
    instance = nullptr;
    _factory = nullptr;
}

Ref<RaraClip> RouletteResultHistoryEntryFactory::create(int winningNumber)
{
    // The hook can answer in two ways: by returning a clip, which wins, or by filling in "view".
    auto entry =
        make<Record>(std::initializer_list<Record::Entry>{{"winningNumber", winningNumber}, {"view", nullptr}});
    if (auto replaced = notifyAspect<"RouletteResultHistoryEntryFactory.create", Ref<RaraClip>>(entry))
        return *replaced;
    auto view = entry->get("view").as<RaraClip>();
    return view ? view : _factory->create(winningNumber);
}

Ref<RaraClip> AmericanRouletteSymbolFactory::create(int winningNumber)
{
    auto symbol = GuiUtils::createClip("com.orvanta.roulette.atlantic.NumberSymbol");
    // Number 37, for example, selects the label "#37".
    symbol->gotoAndStopIfExists(Text("#") + winningNumber);
    return symbol;
}
