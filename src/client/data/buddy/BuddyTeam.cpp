/*
 * Holds the player's team as a login delivers it and answers questions about its ladder of
 * challenges, its bets and its buddies. fromJSONObject orders the buddies and derives
 * challengeBetList and chapters from the challenges. copyTransient belongs after it, since reading
 * resets pendingEnergyRefill. From then on _challengeLevel selects the current challenge and
 * chapter and, unless a blast is active, limits the bets. The balance setters store a value and
 * then dispatch its signal, while the buddy queries search mirtaz again on each call.
 */
#include "data/buddy/BuddyTeam.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/ListSearch.h"
#include "common/utils/ScriptingUtils.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyOffers.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObject.h"
#include "starpak/utils/RaraMap.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/lazy/LazyFeature.h"
#include "v00/ui/slot/SlotMachinePm.h"

BuddyTeamChapter::BuddyTeamChapter(int minChallengeLevel, Ref<Buddy> buddy)
    : minChallengeLevel(minChallengeLevel), buddy(buddy)
{
}

void BuddyTeamUpgrades::add(Text programName)
{
    // A buddy upgraded twice before markSeen counts once, and the second time dispatches nothing.
    if (_programNames->contains(programName))
        return;
    _programNames->push(programName);
    changed->dispatch();
}

void BuddyTeamUpgrades::markSeen()
{
    _programNames->clear();
    changed->dispatch();
}

// ---- Reading ----

BuddyTeam::BuddyTeam()
    : challenges(make<List<Ref<BuddyChallenge>>>()), chapters(make<List<Ref<BuddyTeamChapter>>>()),
      mirtaz(make<Buddies>())
{
}

Ref<OrvixRPCObject> BuddyTeam::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // Other methods use mirtaz and challenges without a null check, so reading ends with a new
    // list for both.
    mirtaz = make<Buddies>(presentIn(mirtaz));
    // Sorts by level first and by the type's ordering within a level; a buddy without a type
    // counts as 0. The sort is stable, so full ties keep the order in which they were received.
    std::ranges::stable_sort(mirtaz->items(), {}, [](auto& buddy) {
        return std::pair(buddy->unlockOrDiscoverLevel, buddy->buddyType ? buddy->buddyType->ordering() : 0);
    });
    challenges = make<List<Ref<BuddyChallenge>>>(presentIn(challenges));
    // Needs both lists in place: it walks the challenges and looks up their leaders in mirtaz.
    buildLadder();
    // Reading fills only the field. Passing it through the setter also publishes the number to
    // RaraMap.
    setChallengeLevel(_challengeLevel);
    pendingEnergyRefill = false;
    return this;
}

void BuddyTeam::buildLadder()
{
    challengeBetList = make<List<double>>();
    chapters = make<List<Ref<BuddyTeamChapter>>>();
    Text leader;
    for (auto challenge : challenges) {
        // Bets are compared after conversion to whole numbers. The list keeps the order of the
        // challenges, which matters because maxBet reads its last entry when a blast adds nothing.
        if (double bet = toInt32(challenge->maxBet); !challengeBetList->contains(bet))
            challengeBetList->push(bet);
        // A chapter starts wherever the leader changes. Levels 0 to 3 led by A, A, B, A give three
        // chapters, starting at 0, 2 and 3.
        if (challenge->leader != leader) {
            leader = challenge->leader;
            chapters->push(make<BuddyTeamChapter>(challenge->levelNumber, getBuddyByProgramName(leader)));
        }
    }
}

void BuddyTeam::copyTransient(Ref<BuddyTeam> old)
{
    // Both teams share these signals afterwards. The signals this team was created with are
    // dropped, so whatever connected to them before this call hears nothing more.
    energyUpdated = old->energyUpdated;
    gemsUpdated = old->gemsUpdated;
    shieldCountUpdated = old->shieldCountUpdated;
    pendingEnergyRefill = old->pendingEnergyRefill;
    xpScoreChanged = old->xpScoreChanged;
    levelUp = old->levelUp;
    // Goes through the accessor, which creates the object if the old team has none yet, so both
    // teams hold the same one.
    _buddyTeamUpgrades = old->buddyTeamUpgrades();
    cardsAlbumFeatureUnlocked = old->cardsAlbumFeatureUnlocked;
}

// ---- Balances ----

void BuddyTeam::setEnergy(int value)
{
    // Stored before the dispatch, so that listeners already read the new balance. The signal is
    // sent even if the value stays the same.
    energy = value;
    energyUpdated->dispatch();
}

void BuddyTeam::setGems(int value)
{
    gems = value;
    gemsUpdated->dispatch();
}

void BuddyTeam::setXpScore(int score)
{
    xpScore = score;
    xpScoreChanged->dispatch();
}

void BuddyTeam::incShieldCount()
{
    ++shieldCount;
    shieldCountUpdated->dispatch();
}

void BuddyTeam::decShieldCount()
{
    --shieldCount;
    shieldCountUpdated->dispatch();
}

double BuddyTeam::coins() const { return UserPm::instance->userBalanceModel(); }

double BuddyTeam::seniorityCoinFactor() const
{
    // This is the factor of the current challenge, not the team's own coinsFactor.
    auto challenge = currentChallenge();
    return challenge ? challenge->coinsFactor : 0;
}

// ---- The ladder ----

void BuddyTeam::setChallengeLevel(int level)
{
    _challengeLevel = level;
    RaraMap::map()->put("mirtaz_current_level_number", level + 1.);
}

Ref<BuddyChallenge> BuddyTeam::currentChallenge() const
{
    // The level serves as the position in the list and isn't compared with levelNumber, so the
    // challenges must arrive in order, starting at level 0 and without gaps.
    return _challengeLevel >= 0 && _challengeLevel < challenges->size() ? challenges[_challengeLevel] : nullptr;
}

int BuddyTeam::findChapterIndexForChallengeLevel(int level) const
{
    // Searches from the last chapter back. With chapters starting at 0, 10 and 25, level 12 gives
    // index 1 and level 25 gives 2. Index 0 is the fallback, also when there are no chapters at
    // all.
    for (int index = chapters->size() - 1; index > 0; --index)
        if (chapters[index]->minChallengeLevel <= level)
            return index;
    return 0;
}

Ref<BuddyTeamChapter> BuddyTeam::chapterAt(int index) const
{
    // The upper bound covers nextChapter in the last chapter and an empty ladder. Negative indexes
    // aren't checked; the callers here don't produce them.
    return index < chapters->size() ? chapters[index] : nullptr;
}

Ref<BuddyTeamChapter> BuddyTeam::currentChapter() const { return chapterAt(currentChapterIndex()); }
Ref<BuddyTeamChapter> BuddyTeam::nextChapter() const { return chapterAt(currentChapterIndex() + 1); }

Ref<BuddyTeamChapter> BuddyTeam::getChapterByLevelNumber(int levelNumber) const
{
    return chapterAt(findChapterIndexForChallengeLevel(levelNumber));
}

bool BuddyTeam::isChapterFirstLevel(int levelNumber) const
{
    return bool(firstIn(chapters, [&](auto& chapter) { return chapter.minChallengeLevel == levelNumber; }));
}

// ---- Bets ----

int BuddyTeam::maxBet() const
{
    // maxBet and totalBetList call each other in opposite cases: during a blast maxBet reads the
    // list, otherwise the list reads maxBet. Both have to test the same condition, or the calls
    // might never end.
    if (betBlast && betBlast->isActive()) {
        auto bets = totalBetList();
        return bets->isEmpty() ? 0 : toInt32(bets->last());
    }
    auto challenge = currentChallenge();
    return challenge ? toInt32(challenge->maxBet) : 0;
}

Ref<List<double>> BuddyTeam::totalBetList() const
{
    // Works on a copy, because the next steps add or remove bets and challengeBetList must stay
    // complete.
    auto bets = challengeBetList->copy();
    // During a blast the bets of all challenges stay in, even those above the current challenge's
    // maximum. Otherwise bets of 10, 50 and 100 with a maximum of 50 leave 10 and 50.
    if (betBlast && betBlast->isActive())
        bets->append(*betBlast->getBetsForBalance(energy));
    else
        std::erase_if(bets->items(), [most = maxBet()](double bet) { return bet > most; });
    return bets;
}

bool BuddyTeam::isBetPossibleByEnergy() const { return energy >= SlotMachinePm::instance->totalBet(); }

// ---- Lucky cards ----

int BuddyTeam::firstCardPageUnlockLevel() const
{
    auto first = firstIn(challenges, [](auto& challenge) {
        return challenge.levelUpUnlockedCardsPages && !challenge.levelUpUnlockedCardsPages->isEmpty();
    });
    return first ? first->levelNumber : 0;
}

static void reportPagesNeverUnlocked(const StickerAlbum& album, const List<Text>& unlocked)
{
    Text missing = "";
    for (auto page : presentIn(album.pages))
        if (!unlocked.contains(page->programName))
            missing += missing ? ", " + page->programName : page->programName;
    // The key is put only if pages are missing, so a complete album leaves it unset.
    if (missing && ScriptingUtils::sharedHashMap()->putIfAbsent("BuddyTeam.missingStickers.alarm", "1"))
        DebugMessagePopup::showSmallPopup(
            "=Lucky Mirtaz Cards=\nThe following pages are not defined in level-ups:\n" + missing);
}

Ref<List<Ref<StickerAlbumPage>>> BuddyTeam::getCardsPages(Ref<StickerAlbum> album) const
{
    // A page that several challenges unlock keeps the place of its first one.
    auto names = make<List<Text>>();
    for (auto challenge : challenges)
        if (challenge->levelUpUnlockedCardsPages)
            for (Text page : challenge->levelUpUnlockedCardsPages)
                if (!names->contains(page))
                    names->push(page);

    // Names that the album doesn't know are left out. The album itself must not be null.
    auto pages = make<List<Ref<StickerAlbumPage>>>();
    for (Text each : names)
        if (auto page = album->getPageByProgramName(each))
            pages->push(page);
    if (ApplicationPm::instance && ApplicationPm::instance->devModeOrTestPlayer())
        reportPagesNeverUnlocked(*album, *names);
    return pages;
}

// ---- The buddies ----

Ref<Buddy> BuddyTeam::getBuddyByProgramName(Text programName) const
{
    return firstIn(mirtaz, [&](auto& buddy) { return buddy.programName == programName; });
}

Ref<Buddy> BuddyTeam::getBuddyById(Text buddyId) const
{
    return firstIn(mirtaz, [&](auto& buddy) { return buddy.id == buddyId; });
}

Ref<Buddy> BuddyTeam::leadingBuddy() const
{
    // Asks the open room for its challenge, which doesn't have to be the one at _challengeLevel.
    auto challenge = SlotRoomBuddyPm::instance ? SlotRoomBuddyPm::instance->challenge() : nullptr;
    return challenge ? getBuddyByProgramName(challenge->leader) : nullptr;
}

void BuddyTeam::updateBuddy(Ref<Buddy> buddy)
{
    // The reference is needed to replace the entry inside the list. The buddy keeps its position,
    // and an unknown id changes nothing.
    for (auto& entry : mirtaz->items())
        if (entry->id == buddy->id)
            entry = buddy;
}

void BuddyTeam::reviveBuddy(Text programName)
{
    auto buddy = getBuddyByProgramName(programName);
    if (!buddy)
        return;
    // Cleared before the dispatch, so that listeners see the buddy without its freezeData.
    buddy->freezeData = nullptr;
    BuddyTeamPm::instance->buddyUpdated->dispatch(buddy);
}

Ref<BuddyTeam::Buddies> BuddyTeam::unlockedMirtaz() const
{
    return allIn(mirtaz, [](auto& buddy) { return buddy.unlocked; });
}

int BuddyTeam::unlockedMirtazCount() const { return unlockedMirtaz()->size(); }

Ref<List<Text>> BuddyTeam::unlockedMirtazProgramNames() const
{
    auto names = make<List<Text>>();
    for (auto buddy : unlockedMirtaz())
        names->push(buddy->programName);
    return names;
}

Ref<BuddyTeam::Buddies> BuddyTeam::unlockedActiveMirtaz() const
{
    return allIn(mirtaz, [](auto& buddy) { return buddy.unlocked && buddy.isNotFrozen(); });
}

Ref<BuddyTeam::Buddies> BuddyTeam::lockedMirtaz() const
{
    return allIn(mirtaz, [](auto& buddy) { return buddy.locked(); });
}

Ref<BuddyTeam::Buddies> BuddyTeam::frozenMirtaz() const
{
    return allIn(mirtaz, [](auto& buddy) { return buddy.isFrozen(); });
}

int BuddyTeam::frozenMirtazCount() const { return frozenMirtaz()->size(); }

Ref<BuddyTeamUpgrades> BuddyTeam::buddyTeamUpgrades()
{
    if (!_buddyTeamUpgrades)
        _buddyTeamUpgrades = make<BuddyTeamUpgrades>();
    return _buddyTeamUpgrades;
}

Ref<LazyFeature> BuddyTeam::getTopBarLazyFeature() { return LazyFeature::forUrl("TopBar", topBarPakUrl()); }
