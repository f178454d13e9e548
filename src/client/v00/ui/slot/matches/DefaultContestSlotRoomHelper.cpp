/*
 * Swaps the room's reel strips for contest copies and puts the originals back afterwards. init()
 * sends each set through replaceSet(), which remembers the original, edits a clone and installs it
 * in the room; then the reel view gets the new strips. restoreUiReels() reverses this from
 * _originals. While a reel stops, its visible symbols are searched for the booster to play its
 * sound.
 */
#include "v00/ui/slot/matches/DefaultContestSlotRoomHelper.h"

#include "OrvixEnvironment.h"
#include "common/utils/CollectionUtils.h"
#include "data/slot/SymbolId.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

static constexpr int kAttempts = 40;

void DefaultContestSlotRoomHelper::init(bool shouldDrawContestReels)
{
    // Must be set first, because createContestReelStripes() ends in showStripes(), which uses it.
    _reelsManager = SlotRoomManager::instance->slotReelsManager();
    createContestReelStripes();
    if (shouldDrawContestReels)
        _reelsManager->getSlotReelView()->drawSymbolsForFirstTime();
    listenForReelStoppingBoosterSounds();
}

void DefaultContestSlotRoomHelper::createContestReelStripes()
{
    replaceSet(ReelStripeCollection::MainGame, getOriginalMainGameStripes());
    showStripes();
}

Ref<ReelStripeCollection> DefaultContestSlotRoomHelper::getOriginalMainGameStripes()
{
    return SlotRoomManager::instance->getReelStripes(ReelStripeCollection::MainGame);
}

void DefaultContestSlotRoomHelper::replaceSet(Text name, Ref<ReelStripeCollection> original)
{
    if (!original)
        return;
    // Expects the room's own set: a second call with the contest copy would make restoreUiReels()
    // bring back that copy.
    _originals->set(name, original);
    // Rebuilt for every set, since replaceSymbol() looks up by reel number which symbols are
    // allowed.
    _originalSymbols.clear();
    for (auto strip : original->strips) {
        _originalSymbols.push_back(make<SymbolList>());
        CollectionUtils::addDistinct(_originalSymbols.back(), strip);
    }
    // The strips are edited in place, so the clone must not share them with the original.
    auto copy = original->clone();
    replaceSymbols(copy);
    SlotRoomManager::instance->setReelStripes(name, copy);
}

void DefaultContestSlotRoomHelper::replaceSymbols(Ref<ReelStripeCollection> contestReelStripes)
{
    for (int reel = 0; reel < contestReelStripes->getReelCount(); ++reel) {
        auto strip = contestReelStripes->getStrip(reel);
        for (int line = 0; strip && line < strip->size(); ++line) {
            // The booster test comes first, so a symbol that matches both tests becomes a booster.
            if (configuration->isBoosterSymbol(reel, strip[line]))
                putMatchBoosterAndAvoidStacked(strip, reel, line);
            else if (configuration->isReplaced(strip[line]))
                replaceSymbol(strip, reel, line);
        }
    }
}

void DefaultContestSlotRoomHelper::putMatchBoosterAndAvoidStacked(Ref<SymbolList> strip, int, int lineNumber)
{
    strip[lineNumber] = SymbolId::MatchBooster;
}

void DefaultContestSlotRoomHelper::replaceSymbol(Ref<SymbolList> strip, int reelNumber, int lineNumber)
{
    // Draws until the result occurs on this reel's original strip. If the reel has symbols 1 and
    // 2, a drawn 3 is rejected and a following 2 is written. After 40 misses the old symbol stays,
    // except in lab mode, which throws.
    for (int attempt = 0; attempt < kAttempts; ++attempt) {
        auto drawn = configuration->chooseReplacement();
        if (_originalSymbols.at(size_t(reelNumber))->contains(drawn)) {
            strip[lineNumber] = drawn;
            return;
        }
    }
    if (OrvixEnvironment::current->isLabMode())
        throw Error("### Could not change symbol for reel=" + Text::of(reelNumber) + " line=" + lineNumber + " after "
            + kAttempts + " attempts! - in " + SlotRoomManager::instance->roomUniqueName());
}

Ref<ReelStripeCollection> DefaultContestSlotRoomHelper::stripesToShow()
{
    return SlotRoomManager::instance->getReelStripes(ReelStripeCollection::MainGame);
}

void DefaultContestSlotRoomHelper::showStripes()
{
    if (auto stripes = stripesToShow())
        _reelsManager->getSlotReelView()->changeStrips(stripes);
}

void DefaultContestSlotRoomHelper::restoreUiReels()
{
    // Restore the sets before showStripes(), because stripesToShow() reads the room's current
    // ones.
    for (auto [name, original] : _originals)
        SlotRoomManager::instance->setReelStripes(name, original);
    showStripes();
}

void DefaultContestSlotRoomHelper::listenForReelStoppingBoosterSounds()
{
    _reelsManager->reelStopping()->add(this, &DefaultContestSlotRoomHelper::onReelStopping);
}

void DefaultContestSlotRoomHelper::onReelStopping(int reelNumber)
{
    // Returns at the first booster, so the sound plays once per reel even if several are visible.
    for (int line = 0; line < _reelsManager->getLineCount(); ++line)
        if (auto symbol = _reelsManager->getReelSymbolRL(reelNumber, line);
            symbol && symbol->symbolId == SymbolId::MatchBooster)
            return MatchSoundPlayer::play(MatchSoundRole::Booster_ReelSymbolStopSound);
}

void DefaultContestSlotRoomHelper::destroy() { endCallbacks(this); }
