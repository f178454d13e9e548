// Tests views that change when a time or an amount reaches a limit.

#include "tests/journeys/Journey.h"

#include "GameClock.h"
#include "common/gui/GuiUtils.h"
#include "data/baccarat/BaccaratGameData.h"
#include "data/bonus/ScheduledBonus.h"
#include "data/club/Club.h"
#include "data/piggyBanks/PiggyBank.h"
#include "data/prizeQuest/PrizeQuest.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/PiggyBankPm.h"
#include "pm/PrizeQuestPm.h"
#include "pm/ScheduledBonusPm.h"
#include "pm/StickerAlbumPm.h"
#include "pm/UserPm.h"
#include "pm/club/ClubPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/scheduledbonus/ScheduledBonusView.h"
#include "v00/ui/baccarat/BaccaratMainStage.h"
#include "v00/ui/baccarat/BaccaratViews.h"
#include "v00/ui/baccarat/rooms/BaccaratRoomManager.h"
#include "v00/ui/table/TableSeatView.h"

#include <set>

using Parts = std::set<std::string>;

namespace {

// Checks that views change exactly at a limit, neither a step earlier nor a step later. The tests
// that use check() bring the game to the right screen, take an object from the client's model, and
// pass rows that say how to put it near the limit and which parts are then visible. The rows write
// to the model of one running game and leave it one step past their limit, and later rows build on
// that. The daily bonus has no such row, because its test compares three days side by side.
struct LimitsJourney : Journey {
    struct Limit {
        const char* what;
        // Changes the model: to one step before the limit (-1), to the limit (0), or to one step after it (1).
        std::function<void(int step)> put;
        // The parts that are visible in each of the three cases. Buttons must also be enabled.
        std::array<Parts, 3> visible;
    };
    // Looks for the parts of all three cases at each step, not just for those expected now. A part
    // that shows up too early therefore fails like one that is missing. For the time of a gift,
    // both the label and the button are looked for at step -1, and only the label may be found.
    // Parts that the row doesn't name are not examined.
    void check(const std::vector<Limit>& limits)
    {
        for (auto& [what, put, visible] : limits)
            for (int step : {-1, 0, 1}) {
                turn([&] { put(step); });
                wait(50);
                Parts seen;
                for (auto& parts : visible)
                    for (auto& part : parts)
                        if (part.ends_with("Button") ? canTap(part) : sees(part))
                            seen.insert(part);
                // Steps -1, 0 and 1 become the indexes 0, 1 and 2.
                EXPECT_EQ(seen, visible[size_t(step + 1)]) << what << ", " << step << " from the limit";
            }
    }
    // A popup left open by the rows before could cover the button, so popups are closed first.
    void open(const std::string& button)
    {
        closePopups();
        tap(button);
        wait(1000);
    }
    // Step -1 gives a time one minute ahead, 0 the present, and 1 a minute ago. It must be called
    // inside put(), so that it is measured from the moment of the step.
    static double minutesAgo(int step) { return GameClock::instance->nowTime() - step * sample::kMinute; }
};

TEST_F(LimitsJourney, ViewsChangeExactlyAtTheirLimit)
{
    start("lobby-festival");
    for (auto* scene : {"sticker-album", "prize-quest", "piggy-bank", "clubs"})
        game.enterScene(scene);
    waitForLobby();
    auto album = StickerAlbumPm::instance->albums()->first();
    auto quest = PrizeQuestPm::instance->games()->first();
    auto bank = PiggyBankPm::instance->piggyBanks->first();
    auto gift = ScheduledBonusPm::instance->getByProgramName("gift");
    // Setting a field of the model does not by itself refresh what is shown, so the rows call
    // these helpers after each change.
    auto updateAlbum = [&] { StickerAlbumPm::instance->updateAlbum(album); };
    auto updateQuest = [&] { PrizeQuestPm::instance->updateQuest(quest); };
    auto updateGift = [&] {
        GuiUtils::getViewManager(as<RaraClip>(find("hourlyGift"))).as<ScheduledBonusView>()->updateState();
    };

    // The required level falls as the step rises: for a player at level 12 it is 13, 12 and 11.
    // The VIP row requires 2, 1 and 0, so it relies on a player at VIP level 1. Both rows end with
    // the gift unlocked, which the row about time needs.
    check({
        {"the level for a gift",
            [&](int step) { gift->minimumXpLevel = UserPm::instance->levelNumber() - step, updateGift(); },
            {Parts{}, {"hourlyGift/claimButton"}, {"hourlyGift/claimButton"}}},
        {"the VIP level for a gift", [&](int step) { gift->minimumVipLevel = 1 - step, updateGift(); },
            {Parts{}, {"hourlyGift/claimButton"}, {"hourlyGift/claimButton"}}},
        {"the time of a gift",
            [&](int step) { ScheduledBonusPm::instance->updateEarliestTimeToClaim(1, minutesAgo(step)); },
            {Parts{"hourlyGift/timeLeftLabel"}, {"hourlyGift/claimButton"}, {"hourlyGift/claimButton"}}},
    });

    open("albumSign/button");
    // Quantities run through 0, 1 and 2. The row about packs ends with two of them, so in the last
    // row only the end time can hide the button.
    check({
        {"the first copy of a sticker",
            [&](int step) { album->getSticker("Fish")->quantity = 1 + step, updateAlbum(); },
            {Parts{"sticker0/missing"}, {"sticker0/owned"}, {"sticker0/owned", "sticker0/spares"}}},
        {"the last pack", [&](int step) { album->stickerPacks->first()->quantity = 1 + step, updateAlbum(); },
            {Parts{}, {"openPackButton"}, {"openPackButton"}}},
        {"the end of an album", [&](int step) { album->endTime = minutesAgo(step), updateAlbum(); },
            {Parts{"openPackButton"}, {}, {}}},
    });
    open("questSign/button");
    check({
        {"the last move", [&](int step) { quest->movesLeft = 1 + step, updateQuest(); },
            {Parts{}, {"playButton"}, {"playButton"}}},
        {"the end of a quest", [&](int step) { quest->endTime = minutesAgo(step), updateQuest(); },
            {Parts{"playButton"}, {}, {}}},
    });
    // The row below writes to this booster, so it must exist before check() runs.
    bank->crmBooster = make<PiggyBankBooster>();
    open("piggySign/button");
    check({{"the end of a piggy bank's booster",
        [&](int step) { bank->crmBooster->expirationDate = minutesAgo(step), PiggyBankPm::instance->update(bank); },
        {Parts{"booster"}, {}, {}}}});
    open("controlPanelButton_CLUB");
    auto club = ClubPm::instance->clubs()->first();
    // With 10 members the club has room for 11, 10 and 9. One can join only while a place is free.
    check({{"the last place in a club",
        [&](int step) { club->maxPlayers = club->players->size() - step, ClubPm::instance->updateClub(club); },
        {Parts{"club0/joinButton"}, {}, {}}}});
    closePopups();
    EXPECT_FALSE(sees("albumSign") || sees("questSign")) << "both events have ended";
}

TEST_F(LimitsJourney, OnlyAPlayerWhoGetsMoreThanTheStakeIsHighlightedAtBaccarat)
{
    start();
    enter("Macau");
    waitFor("betPanel");
    auto seats = BaccaratRoomManager::instance->mainStage()->playersView();
    auto seat = seats->getAppUserView();
    auto player = as<BaccaratGamePlayerData>(seat->player());
    // A single bet of 100 makes the stake known. The winnings are then 99, 100 and 101, and
    // getting just the stake back is not highlighted.
    player->bets = make<List<Ref<BaccaratBet>>>(std::vector{make<BaccaratBet>("Player", 100)});
    check({{"the stake", [&](int step) { player->winAmount = 100 + step, seats->highlightWinners(true); },
        {Parts{}, {}, {seat->clip()->name().str() + "/highlight"}}}});
}

TEST_F(LimitsJourney, TheDailyBonusMarksTodayBetweenThePastAndTheFuture)
{
    start("daily-bonus");
    waitFor("day3");
    for (auto [day, label] : {std::pair{"day1", "#Past"}, {"day2", "#Today"}, {"day3", "#Future"}})
        EXPECT_EQ(as<RaraClip>(find(day))->currentLabel(), label) << day;
}

} // namespace
