/*
 * Launches pieces of a currency with a configuration made in code instead of one from artists, and
 * plays a label on the target at each arrival.
 */
#include "common/gui/tomahawk/CurrencyLauncher.h"

#include "common/gui/tomahawk/CoinsLauncher.h"
#include "modules/byOstrevo/ModuleCommands.h"
#include "starpak/RaraPakLibrary.h"

void CurrencyLauncher::launchCurrency(Ref<DisplayObject> source, Text programName, int count)
{
    auto target = CurrencyLauncherTarget::find(programName);
    if (!source || !source->stage() || !target || count <= 0)
        return;
    auto configuration = make<CoinsLauncherConfiguration>();
    // One piece in each frame makes totalCoins() equal to `count`: for 5 gems, 1 * 5.
    configuration->emitter->objectsPerFrame = 1;
    configuration->emitter->frames = count;
    if (Text piece = "com.orvanta.coinslauncher." + programName; RaraPakLibrary::hasLinkage(piece))
        configuration->emitter->coin = piece;

    auto flight = make<CoinsLauncher>(source, target, configuration);
    flight->coinArrivedToTarget()->add(target, [target] { target->gotoAndPlayIfExists("#Arrived"); });
    flight->execute();
}
