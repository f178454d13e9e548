/*
 * Puts a star clip on a reel symbol whose cell has won jackpot stars and picks the clip's frame by
 * their number. The offsets are read once in the constructor, so the room's main stage must exist
 * by then. RaraJackpotSendStarsToJackpotTask later finds the star by INDICATOR_NAME and flies it
 * to the jackpot.
 */
#include "v00/ui/slot/features/starjackpot/StarsJackpotReelSymbolDecorator.h"

#include "common/gui/GuiUtils.h"
#include "data/slot/SpinResult.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/features/starjackpot/RaraJackpotSendStarsToJackpotTask.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"

static Ref<ISlotMainStage> mainStage() { return SlotRoomManager::instance->slotMainStage(); }

StarsJackpotReelSymbolDecorator::StarsJackpotReelSymbolDecorator()
{
    Value settings = mainStage()->mainRaraClip()->getClientProperty("raraJackpotConfiguration");
    indicatorDeltaX = RaraJackpotSendStarsToJackpotTask::numberOf(settings, "indicatorDeltaX");
    indicatorDeltaY = RaraJackpotSendStarsToJackpotTask::numberOf(settings, "indicatorDeltaY");
}

Ref<SpinResultFeature> StarsJackpotReelSymbolDecorator::findFeature(Ref<SpinResult> result)
{
    return result->getSpinResultFeatureByType(SpinResultFeatureType::RaraJackpot);
}

void StarsJackpotReelSymbolDecorator::addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index)
{
    auto values = as<RaraJackpotSpinResultFeature>(feature)->raraValues;
    // A cell beyond the end of the list, or with a value of 0 or less, gets no star.
    if (!values || index >= values->size() || values[index] <= 0)
        return;
    auto indicator = GuiUtils::createClip("com.orvanta.starjackpot.RaraJackpotReelSymbolIndicator");
    // The number is a frame of the label and not a text: 3 stars select "#Stars_3".
    if (auto number = indicator->fishRaraClip("valueLabel"))
        number->gotoAndStopIfExists(Text("#Stars_") + values[index]);
    indicator->setName(INDICATOR_NAME);
    auto cell = reelSymbol->definition();
    // With a symbol width of 150 and a delta of -20, the star's x is 130.
    GuiUtils::addChildAtLocation(
        reelSymbol, indicator, {cell->symbolWidth + indicatorDeltaX, cell->symbolHeight + indicatorDeltaY});
}
