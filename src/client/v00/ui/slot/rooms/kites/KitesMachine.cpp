/*
 * Lets symbols two or three cells wide land across neighbouring reels, which are grouped for them.
 * Their names carry the size as ".B" or ".C", and under these names they are installed and given
 * bitmaps. When a result arrives, its symbol names tell which reels belong together; the groups go
 * to the reel view, and giants not yet in sight are taken off the strips before the base class
 * handles the result. The reels manager's own grouping joins the three middle reels. The rest
 * chooses the sounds and highlights of special stops and changes the strips for the free spins.
 */
#include "v00/ui/slot/rooms/kites/KitesMachine.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotRoomManagerBase.h"
#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SlotReelView.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"
#include "v00/ui/slot/rooms/kites/SoundManagerKites.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"

// ---- The giants ----

constexpr const char *kGiants[] = {"H1", "H2", "M1", "M2"}, *kSizes[] = {"", "", ".B", ".C"};

void KitesMatrixSymbolUtils::installSymbols(Text rootName, int reels, int lines, Ref<SymbolType> type)
{
    MatrixSymbols::install(rootName, reels, lines, type);
}

void KitesMatrixSymbolUtils::putMatrixSymbolDefinitions(
    Ref<SymbolBitmapRepository> repository, Text symbolName, int size)
{
    // The size is an index into kSizes, whose entry 0 is a mere filler. H1 of size 2 becomes
    // "H1.B", and size 1 keeps the plain name.
    if (size < 1 || size > 3)
        throw Error(Text("A kite has no size ") + size);
    MatrixSymbols::putDefinitions(repository, "com.orvanta.kites.", symbolName + kSizes[size]);
}

void SlotRoomManagerKites::initSymbols()
{
    if (notifyAspect(machine.hook("initSymbols")))
        return;
    VideoRoomManager::initSymbols();
    // A giant takes over the type of its plain symbol, which must already be known by name. The
    // loops install eight: four symbols as 2 x 2 and as 3 x 3.
    for (int size : {2, 3})
        for (Text name : kGiants)
            KitesMatrixSymbolUtils::installSymbols(name + kSizes[size], size, size, SymbolId::getByName(name)->type);
}

void SlotRoomManagerKites::putOwnDefinitions(Ref<SymbolBitmapRepository> repository)
{
    auto put = [&](const char* name, Text linkage) {
        repository->putSymbolDefinition(make<ReelSymbolDefinition>(SymbolId::getByName(name), linkage));
    };
    put("B1", machine->linkage("FreeSpins"));
    for (auto* name : {"H1", "H2", "M1", "M2", "L1", "L2", "L3", "L4", "W1"})
        KitesMatrixSymbolUtils::putMatrixSymbolDefinitions(repository, name, 1);
    for (int size : {2, 3})
        for (auto* name : kGiants)
            KitesMatrixSymbolUtils::putMatrixSymbolDefinitions(repository, name, size);
    put("SMB", "com.orvanta.matches.MatchBoosterReelSymbol");
}

// Returns 2 or 3 for a reel on which a giant's first column lands, -1 for a later column, and 1
// without giants. The digit after the size decides: a name with ".C.0" gives 3, one with ".C.1"
// gives -1. The first giant found on the reel settles it.
int SlotRoomManagerKites::calculateMatrixSize(int reelNumber, Ref<SpinResult> result)
{
    for (auto name : (*result->resultReels)[reelNumber])
        for (int size : {2, 3})
            if (size_t at = name.view().find(std::string(kSizes[size]) + "."); at != std::string_view::npos)
                return name.view().substr(at + 3).starts_with('0') ? size : -1;
    return 1;
}

std::vector<std::vector<int>> SlotRoomManagerKites::reelsInGroups(Ref<SpinResult> result)
{
    std::vector<std::vector<int>> groups;
    for (int reel = 0; reel < result->getReelCount();) {
        // The max makes a group of one out of -1, so that the loop moves on, and the min keeps the
        // group within the reels. With five reels and a 3 on reel 1, the groups are {0}, {1, 2, 3}
        // and {4}.
        int end = std::min(reel + std::max(calculateMatrixSize(reel, result), 1), result->getReelCount());
        for (auto& group = groups.emplace_back(); reel < end;)
            group.push_back(reel++);
    }
    return groups;
}

static Ref<List<Ref<ReelsGroup>>> groupsOf(const Ref<SlotReelView>& view, const std::vector<std::vector<int>>& numbers)
{
    auto groups = make<List<Ref<ReelsGroup>>>();
    for (auto& group : numbers) {
        Rest reels;
        for (int number : group)
            reels->push(view->getReel(number));
        groups->push(make<ReelsGroup>(reels));
    }
    return groups;
}

Ref<List<Ref<ReelsGroup>>> SlotRoomManagerKites::getReelGroups(Ref<RoomState> roomState)
{
    return groupsOf(
        as<SlotReelView>(slotReelsManager()->getSlotReelView()), reelsInGroups(roomState->getCurrentSpinResult()));
}

// Replaces the giants on the strip of a turning reel, except for one that has already begun to appear.
static void takeGiantsOff(const Ref<IReelView>& reel)
{
    auto strip = reel->reelStrip()->symbolsList()->copy();
    auto top = reel->topSymbol();
    for (int line = 0; line < strip->size(); ++line) {
        int linesAboveTop = (top->stripIndex - line + strip->size()) % strip->size();
        bool hasBegun = linesAboveTop > 0 && linesAboveTop <= top->symbolId->matrixY();
        if (strip[line]->getMatrixWidth() > 1 && !hasBegun)
            strip[line] =
                SymbolBridgeUtils::findNonConflictingSymbol(strip, SymbolBitmapRepository::getInstance())->symbolId;
    }
    // The strip is a copy, so the reel gets the replacements in one change, while the search above
    // already sees those made before.
    reel->changeStrip(strip);
}

void SlotRoomManagerKites::onSpinResultArrived(Ref<RoomState> roomState)
{
    if (notifyAspect(machine.hook("onSpinResultArrived"), roomState))
        return;
    // The groups take their reels from the view by the result's numbers, so both must have the
    // same count.
    if (roomState->getCurrentSpinResult()->getReelCount() == slotReelsManager()->getReelCount()) {
        auto groups = getReelGroups(roomState);
        as<SlotReelView>(slotReelsManager()->getSlotReelView())->setReelGroups(groups);
        // While its neighbours stop, a reel would show slices of the giants that fly by.
        for (auto group : groups)
            for (auto reel : group->getAllReels())
                turn([&] { takeGiantsOff(reel); });
    }
    // Comes last, so that groups and strips are ready when the base class acts on the result.
    VideoRoomManager::onSpinResultArrived(roomState);
}

void SlotRoomManagerKites::destroyRoom()
{
    if (notifyAspect(machine.hook("destroyRoom")))
        return;
    machineRoom = DestroyUtils::destroy(machineRoom);
    SlotRoomManagerBase::destroyRoom();
}

// ---- The reels ----

Ref<List<Ref<ReelsGroup>>> ReelsManagerKites::getOverriddenReelGroups(Ref<SlotReelView> srv)
{
    if (auto replaced = notifyAspect<Ref<List<Ref<ReelsGroup>>>>(machine.hook("getOverriddenReelGroups"), srv))
        return *replaced;
    return groupsOf(srv, {{0}, {1, 2, 3}, {4}});
}

// The last result may have parted the reels in the middle, and would cut the giants that fly by on their strips.
void ReelsManagerKites::beforeSpin() { applyOnSRVAfterInit(slotReelView()); }

Ref<ReelStoppingActions> ReelsManagerKites::specialStop(int reelNumber)
{
    // Reels 1 to 3 form one group, so reel 3 stands for them and reels 1 and 2 get nothing. Reel 4
    // must be special itself, and unless reel 0 is special too, there are no actions at all.
    const char* sound = reelNumber == 0       ? "StoppingSpecialReelDo"
        : reelNumber == 3                     ? "StoppingReel"
        : reelNumber == 4 && isSpecialReel(4) ? "StoppingSpecialReelMi"
                                              : nullptr;
    if (!sound || !isSpecialReel(0))
        return nullptr;
    auto actions = make<ReelStoppingActions>(reelNumber, sound);
    actions->stopAnimationSymbolLocations = specialCells(reelNumber);
    if (reelNumber == 3)
        actions->anticipationHighlightSymbolLocations = specialCellsLeftOf(3);
    return actions;
}

bool ReelsManagerKites::hasAnticipation() { return ReelsManagerUtils::hasSymbolStartsWithOnReel(_spinResult, 0, "B1"); }

// ---- The free spins ----

void FreeSpinsHandlerKites::prepareGameForFreeSpins(bool onIntroduction)
{
    if (notifyAspect(machine.hook("prepareGameForFreeSpins"), onIntroduction))
        return;
    // The sound is stopped whether or not this is the introduction, before the base class prepares
    // the game.
    soundManager->stopSpinSound();
    VideoFreeSpinsHandler::prepareGameForFreeSpins(onIntroduction);
}

void FreeSpinsHandlerKites::changeReelStripesToFreeSpins(bool)
{
    if (!notifyAspect(machine.hook("changeReelStripesToFreeSpins")))
        changeToMixedStrips(true);
}
