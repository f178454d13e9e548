/*
 * Brings a jackpot's zed symbol onto the reels of a slot room. First
 * createSymbolsAndAddToRepository() chooses the art, registers the definitions and fills
 * _symbolByReel; then createNewReelStripeCollection() mixes those symbols into the strips at
 * random places, so the calls must come in this order. A reel without art has a null entry and its
 * strip stays as it is. The definitions create their clips from the jackpot's pak on request.
 */
#include "v00/ui/slot/features/firejackpot/DefaultFireJackpotZedHelper.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/Room.h"
#include "data/slot/SymbolId.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

// Both the number of rows registered for a stacked symbol and the length of the stack that
// addZedSymbols() tries to place on longer strips.
static constexpr int kTallestStack = 4;

static Ref<SlotReelViewLayoutDefinition> reelLayout()
{
    return SlotRoomManager::instance->slotReelsManager()->definition();
}

static Ref<RaraPak> roomPakOf(const Ref<FireJackpot>& jackpot)
{
    return jackpot->roomPakUrl ? RaraPakLibrary::getLibrary(jackpot->roomPakUrl) : nullptr;
}

static Ref<RaraClip> clipOf(const Ref<RaraPak>& pak, const Text& linkage)
{
    if (!pak || !linkage || !pak->containsLinkageItem(linkage))
        return nullptr;
    try {
        return pak->createRaraClipInstance(linkage);
    } catch (const Error&) {
        // The name belongs to a sound or a picture, not to a clip.
        return nullptr;
    }
}

DefaultFireJackpotZedHelper::DefaultFireJackpotZedHelper(Ref<FireJackpot> jackpot)
    : _zedSymbolName(SlotRoomFireJackpotPm::getZedSymbolName(jackpot)),
      _fqdn(SlotRoomFireJackpotPm::instance->getFqdnOnRoomPakLoaded(jackpot)),
      _configuration(SlotRoomFireJackpotPm::instance->findJackpotConfigurationById(jackpot->id)),
      _pak(roomPakOf(jackpot)), _jackpot(jackpot)
{
}

bool DefaultFireJackpotZedHelper::hasStackedSymbols() { return _jackpot->hasStackedZedSymbol; }

// ---- The symbols ----

void DefaultFireJackpotZedHelper::createSymbolsAndAddToRepository(int reelCount)
{
    // Starts afresh, so that a second call doesn't append to the old entries. If there is no
    // linkage name, the list stays empty and the strips get no zed symbols.
    _symbolByReel.clear();
    if (!_fqdn)
        return;
    if (_configuration && _configuration->hasReelLinkages()) {
        // Here the reels have different art, so each needs a symbol of its own, named with the
        // reel's number at the end.
        for (int reel = 0; reel < reelCount; ++reel)
            _symbolByReel.push_back(
                addSymbolDefinition(make<SymbolId>(_zedSymbolName + reel), _configuration->getLinkageForReel(reel)));
        return;
    }
    Text linkage = findBestLinkage(reelLayout()->symbolHeight / reelLayout()->symbolWidth);
    NativeStageMessage::showNotification("FireJackpot zed linkage: " + linkage, 0x0000ff);
    // All reels share one symbol here.
    _symbolByReel.assign(size_t(reelCount), addSymbolDefinition(make<SymbolId>(_zedSymbolName), linkage));
    // The rows 0 to 3 of a stack are registered as parts of the plain symbol. Their ids aren't
    // kept, because the strips receive the plain symbol.
    for (int row = 0; hasStackedSymbols() && row < kTallestStack; ++row)
        addSymbolDefinition(
            make<SymbolId>(_zedSymbolName + ".D." + row)->setMatrixData(_zedSymbolName, 0, row), linkage);
}

// Returns null if the symbol has no art.
Ref<SymbolId> DefaultFireJackpotZedHelper::addSymbolDefinition(Ref<SymbolId> symbol, Text linkage)
{
    // The definition is registered even without art and then draws an empty clip; the null result
    // is what keeps the symbol off the strips.
    SymbolBitmapRepository::getInstance()->putSymbolDefinition(
        make<ReelSymbolDefinitionFireJackpot>(SymbolId::put(symbol), linkage, _pak, _jackpot));
    return clipOf(_pak, linkage) ? symbol : nullptr;
}

Text DefaultFireJackpotZedHelper::findBestLinkage(double symbolRatio)
{
    // An exact match needs no search, and without a pak there is nothing to search.
    if (!_pak || _pak->containsLinkageItem(_fqdn))
        return _fqdn;
    Text room = SlotRoomManager::instance->room()->serviceName, best = _fqdn, withoutBounds = "";
    double bestDistance = NaN;
    for (auto linkage : _pak->allLinkageNames()) {
        auto probe = linkage.contains(_fqdn) ? clipOf(_pak, linkage) : nullptr;
        if (!probe)
            continue;
        auto listing = probe->getClientProperty("json_roomList");
        if (auto rooms = FireJackpotConfiguration::entryOf(listing, "roomList"); !rooms.isNull()) {
            // A clip that lists this room wins at once, whatever its shape.
            if (FireJackpotConfiguration::lists(rooms, room))
                return linkage;
            // An exclusive list without this room rules the clip out; with a list that isn't
            // exclusive, it still competes by shape.
            if (FireJackpotConfiguration::entryOf(listing, "isExclusiveToList").toBoolean())
                continue;
        }
        Ref<DisplayObject> measured = probe->fish("bounds");
        if (!measured) {
            withoutBounds += linkage + "\n";
            measured = probe;
        }
        // The closest proportions win. For a symbol ratio of 1.5, a clip 100 wide and 140 high is
        // 0.1 away and beats a square one, which is 0.5 away. The distance starts as NaN so that
        // the first candidate is accepted, and on a tie the earlier one stays.
        double distance = std::abs(measured->height() / measured->width() - symbolRatio);
        if (std::isnan(bestDistance) || distance < bestDistance) {
            best = linkage;
            bestDistance = distance;
        }
    }
    if (withoutBounds && _configuration && _configuration->showZedDebugMessages())
        DebugMessagePopup::showBigPopup("Missing bounds in linkages: \n" + withoutBounds);
    return best;
}

// ---- The strips ----

void DefaultFireJackpotZedHelper::createNewReelStripeCollection(Ref<ReelStripeCollection> strips, double ratio)
{
    int reelCount = SlotRoomManager::instance->slotReelsManager()->getReelCount();
    // The smallest of the three counts keeps all the lookups in range.
    for (int reel = 0; reel < std::min({reelCount, strips->getReelCount(), int(_symbolByReel.size())}); ++reel)
        if (auto symbol = _symbolByReel[size_t(reel)])
            addZedSymbols(strips->getStrip(reel), ratio / (reelCount * reelCount), symbol);
}

void DefaultFireJackpotZedHelper::addZedSymbols(Ref<Strip> strip, double share, Ref<SymbolId> symbol)
{
    if (!strip || strip->isEmpty())
        return;
    // With a ratio of 1 and five reels the share is 1 / 25 = 0.04, so a strip of 60 symbols gets a
    // target of 2, cut down from 2.4. A strip of 20 gives 0.8, which is raised to 1. The size is
    // read before the insertions below make the strip longer.
    int target = std::max(toInt32(strip->size() * share), 1);
    int count = addSymbol(strip, symbol, 1);
    if (hasStackedSymbols() && target >= kTallestStack)
        count += addSymbol(strip, symbol, kTallestStack);
    // An attempt adds nothing when it draws an unsuitable place, so the number of tries is
    // limited; a crowded strip may stay below its target. The last stack can also go past it.
    for (int tries = 0; tries < SAFETY_COUNT; ++tries) {
        int drawn = hasStackedSymbols() ? CollectionUtils::randomIndex(std::size(STACKED_SYMBOL_LENGTHS)) : 0;
        count += addSymbol(strip, symbol, STACKED_SYMBOL_LENGTHS[drawn]);
        if (count >= target)
            break;
    }
}

int DefaultFireJackpotZedHelper::addSymbol(Ref<Strip> strip, Ref<SymbolId> symbol, int length)
{
    int place = CollectionUtils::randomIndex(strip->size());
    // Looks at the whole stretch before changing anything. In a strip of 30, a stack of 4 at place
    // 28 would reach index 30, so it is refused; stretches don't wrap round to the start.
    for (int index = place; index < place + length; ++index)
        if (index >= strip->size() || !isLegitIndex(strip, index))
            return 0;
    // Inserts without replacing, so the strip grows and the symbols from this place on move back.
    strip->items().insert(strip->items().begin() + place, size_t(length), symbol);
    return length;
}

bool DefaultFireJackpotZedHelper::isLegitIndex(Ref<Strip> strip, int index)
{
    auto symbol = strip[index];
    // Inserting in front of a symbol inside a run could split the run. In A B B C the two B are
    // refused, while A and C are accepted.
    bool isInStack =
        (index > 0 && strip[index - 1] == symbol) || (index + 1 < strip->size() && strip[index + 1] == symbol);
    return !isInStack && !symbol->isMatrixSymbol() && symbol != SymbolId::Empty
        && !symbol->symbolName.contains(SymbolId::FireJackpotZed->symbolName);
}

// ---- Drawing ----

ReelSymbolDefinitionFireJackpot::ReelSymbolDefinitionFireJackpot(
    Ref<SymbolId> symbolId, Text fqdn, Ref<RaraPak> pak, Ref<FireJackpot> jackpot)
    : _pak(pak), _jackpot(jackpot)
{
    construct(symbolId, fqdn);
}

Ref<RaraClip> ReelSymbolDefinitionFireJackpot::findClip(Ref<FireJackpot> jackpot, Text linkage)
{
    return clipOf(roomPakOf(jackpot), linkage);
}

Ref<RaraClip> ReelSymbolDefinitionFireJackpot::createClipImpl()
{
    // Without a pak from the constructor, the pak is looked up again for each clip, so one that
    // becomes available later can still be used.
    auto clip = _pak ? clipOf(_pak, fqdn) : findClip(_jackpot, fqdn);
    if (!clip)
        return GuiUtils::empty();
    // Clips are scaled unless they set this property to false. Width and height are set
    // separately, so a clip with other proportions is distorted, which is why findBestLinkage()
    // looks for the closest shape.
    if (clip->getClientProperty("shouldScaleSymbol", true).toBoolean()) {
        clip->setWidth(reelLayout()->symbolWidth);
        clip->setHeight(reelLayout()->symbolHeight);
    }
    if (clip->containsClientProperty("rewardName"))
        showAmount(clip, clip->getClientProperty("rewardName").to<Text>());
    // The "bounds" child serves for measuring in findBestLinkage() and mustn't be seen on the
    // reels.
    GuiUtils::hideObject(clip->fish("bounds"));
    return clip;
}

void ReelSymbolDefinitionFireJackpot::showAmount(Ref<RaraClip> clip, Text rewardName)
{
    auto views = SlotRoomFireJackpotPm::instance->_fireJackpotViewManager;
    auto found = views->findRewardViewByRewardProgramNameAndFireJackpotId(rewardName, _jackpot->id);
    // Another kind of reward view, or none, leaves the label as it is in the clip. The amount is
    // read once, when the clip is created.
    if (auto view = as<ProgressiveFireJackpotRewardView>(found))
        ContainerUtils::updateSmartTextField(
            clip, "jackpotRewardAmountLabel", NumberFormatUtils::formatNumber(view->lastTargetAmount()));
}
