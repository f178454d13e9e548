/*
 * Gives placeholder symbols the art of the symbols that the room's state assigns to them. The
 * public function finds out which strips are on the reels, the next one goes through the
 * assignments of one strip set, and the last one stores a changed copy of a symbol's definition in
 * the shared bitmap repository. Each of them first asks the aspect hooks, and does nothing more if
 * a hook has handled the call.
 */
#include "v00/ui/slot/GenericSwappableSymbolUtils.h"

#include "common/utils/AspectHooks.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SwappableData.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollectionUtils.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

static constinit Log logger(GenericSwappableSymbolUtils::record);

void GenericSwappableSymbolUtils::updateSwappaleSymbolIdInRepository(Text matrixPostfix)
{
    if (notifyAspect<"GenericSwappableSymbolUtils.updateSwappaleSymbolIdInRepository">(matrixPostfix))
        return;
    auto roomState = SlotMachinePm::instance->roomState();
    auto data = roomState ? roomState->roomStateSwappableSymbolData : nullptr;
    if (!data || !data->reelStripeSwappableSymbolData)
        return;
    Text name = SlotRoomManager::instance->slotReelsManager()->getSlotReelView()->currentReelStripeName();
    if (name.isNull())
        return;

    // Other strips have their assignments stored under their own name.
    if (!ReelStripeCollectionUtils::isSwappableReelsName(name)) {
        putInRepositoryStripName(roomState, name, matrixPostfix);
        return;
    }
    // The second word of the name gives a strip set for each reel: "213" updates "Set2", "Set1"
    // and "Set3". Without an underscore the order is empty, and nothing is updated.
    auto words = name.split("_");
    Text order = words.size() > 1 ? words[1] : "";
    for (int reel = 0; reel < order.length(); ++reel)
        putInRepositoryStripName(roomState, "Set" + order.charAt(reel), matrixPostfix);
}

void GenericSwappableSymbolUtils::putInRepositoryStripName(Ref<RoomState> roomState, Text name, Text matrixPostfix)
{
    if (notifyAspect<"GenericSwappableSymbolUtils.putInRepositoryStripName">(roomState, name, matrixPostfix))
        return;
    auto ofStrips = roomState->roomStateSwappableSymbolData->getReelStripeSwappableSymbolDataForName(name);
    if (!ofStrips || !ofStrips->swappableSymbolDataList)
        return;
    // Each entry has its own try block, so one unknown symbol doesn't keep the others from being
    // updated.
    for (auto entry : ofStrips->swappableSymbolDataList) {
        // The bet is placed and the reels are spinning, so the request has to be sent, even with the old art.
        try {
            auto swappable = SymbolId::getByName(entry->swappableSymbolName + matrixPostfix);
            putInRepository(SymbolId::getByName(entry->visualSymbolName + matrixPostfix), swappable);
        } catch (const Error& error) {
            logger.error("Can't change the art of a swappable symbol of the strips {0}: {1}", name, error.message());
        }
    }
}

// Takes the symbol whose art is shown first, and the placeholder second.
void GenericSwappableSymbolUtils::putInRepository(Ref<SymbolId> symbolId, Ref<SymbolId> swappableSymbolId)
{
    if (notifyAspect<"GenericSwappableSymbolUtils.putInRepository">(symbolId, swappableSymbolId))
        return;
    auto repository = SymbolBitmapRepository::getInstance();
    // Works on a copy under the placeholder's id, so the visible symbol keeps its own definition.
    // The copy remembers which symbol it stands for.
    auto definition = repository->getSymbolDefinitionById(symbolId)->clone(swappableSymbolId);
    definition->setRepresentedSwappableSymbolId(symbolId);
    repository->putSymbolDefinition(definition);
}
