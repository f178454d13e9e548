/*
 * Fills small clips with the buddy team's balances, level, hints and offers. Most views call
 * `start()` in their constructor; from then on the base class calls `subscribe()` when the clip
 * enters the stage, and `update()` then and whenever a followed signal fires. The views read the
 * shared `BuddyTeam::team` again at each update and keep little state of their own, such as the
 * last shield count or the progress of the room's goal. The energy view also writes to the team,
 * because it adds the refills that have become due.
 */
#include "ui/mirtaz/BuddyTeamViews.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/ModulesGuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/NumberUtils.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyOffers.h"
#include "data/buddy/BuddyTeam.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/StickerAlbumPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/common/ClipView.h"
#include "ui/common/InputDialog.h"
#include "ui/mirtaz/BuddyRoomViews.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/mirtaz/MirtazHelpers.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "ui/stickerAlbum/StickerAlbumView.h"

static Ref<BuddyTeam> team() { return BuddyTeam::team; }

// Empties the holder first, so repeated updates don't pile up photos. A container without
// "profilePhoto" is left as it is.
static void showPhoto(Ref<RaraClip> container, Text programName)
{
    if (auto holder = container->fishRaraClip("profilePhoto"))
        GuiUtils::removeAllAndSet(holder, Buddy::createProfilePhotoForBuddy(programName));
}

// ---- Energy ----

BuddyEnergyLabel::BuddyEnergyLabel(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void BuddyEnergyLabel::subscribe() { follow(team()->energyUpdated); }
void BuddyEnergyLabel::update() { writeNumber("energyLabel", team()->energy); }

BuddyEnergyView::BuddyEnergyView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }

void BuddyEnergyView::subscribe()
{
    follow(team()->energyUpdated);
    // The timer is what makes the countdown move and a due refill arrive while the energy itself
    // doesn't change.
    follow(GameTimer::instance()->application());
}

// With an interval of 300 s, a last refill at 1,000,000 and a current time of 1,700,000, two
// refills are due. The last refill moves to 1,600,000, so the 100,000 ms already waited still
// count, and 200,000 is returned.
double BuddyEnergyView::refill()
{
    auto own = team();
    double interval = own->energyRefillInterval * 1000., now = GameClock::instance->nowTime();
    if (interval <= 0 || own->pendingEnergyRefill)
        return NaN;
    // Without a start time, the whole clock value would count as waiting time. Starting now makes
    // the first refill come after one full interval.
    if (own->lastEnergyRefillTime <= 0)
        own->lastEnergyRefillTime = now;

    if (double due = std::floor((now - own->lastEnergyRefillTime) / interval); due > 0) {
        // Before the energy is changed, because that updates this view again.
        own->lastEnergyRefillTime += due * interval;
        // The time above also moves on while the energy is full, so no refills are saved up for
        // later. The sum is capped as a double, before it becomes an integer.
        if (own->energy < own->energyMaxCapacity)
            own->setEnergy(
                toInt32(std::min<double>(own->energy + due * own->energyRefillAmount, own->energyMaxCapacity)));
    }
    return own->energy < own->energyMaxCapacity ? own->lastEnergyRefillTime + interval - now : NaN;
}

void BuddyEnergyView::update()
{
    // This comes first because it may change the energy that is written below.
    double wait = refill();
    write("energyLabel", NumberFormatUtils::formatNumber(team()->energy) + "/" + team()->energyMaxCapacity);
    fill("energyBar", team()->energyMaxCapacity > 0 ? double(team()->energy) / team()->energyMaxCapacity : 1);
    show("refill", !std::isnan(wait));
    if (std::isnan(wait))
        return;
    // Rounded up, so 61,200 ms are shown as "1:02", and "0:00" doesn't appear while there is still
    // time to wait.
    int seconds = toInt32(std::ceil(wait / 1000));
    write("refillAmountLabel", Text("+") + team()->energyRefillAmount);
    write("refillTimeLabel", Text::of(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + seconds % 60);
}

// This view only has buttons and shows no data, so it doesn't call `start()`.
BuddyEnergyHookView::BuddyEnergyHookView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    ModulesGuiUtils::fishDevButton(clip, "refillEnergyButton", [] { BuddyTeamPm::instance->_devHook_refillEnergy(); });
    ModulesGuiUtils::fishDevButton(clip, "setEnergyButton", [] {
        InputDialog::showDialogNumeric("Energy", Text::of(team()->energy),
            [](Text amount) { BuddyTeamPm::instance->_devHook_setEnergy(NumberUtils::parseInt(amount, 0)); });
    });
}

// ---- Gems, shields and score ----

MirtazGemsView::MirtazGemsView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    onClick("shopButton", [] { ShopOpenerHelper::create()->openShop(); });
    start();
}

void MirtazGemsView::onChangeBalanceClicked()
{
    if (team())
        InputDialog::showDialogNumeric("Gems", Text::of(team()->gems),
            [](Text amount) { team()->setGems(NumberUtils::parseInt(amount, team()->gems)); });
}

void MirtazGemsView::subscribe() { follow(team()->gemsUpdated); }
void MirtazGemsView::update() { writeNumber("gemsLabel", team()->gems); }

void StrikeShieldView::registerMainView()
{
    ViewInitRequestCommand::register_("StrikeShieldMainView", &create<StrikeShieldView>);
}

StrikeShieldView::StrikeShieldView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void StrikeShieldView::subscribe() { follow(team()->shieldCountUpdated); }

// If 1 shield was shown and the team now has 3, "shield_1" and "shield_2" play "#Gain", "shield_0"
// stays full and the rest are empty. In the first update `_shown` is -1, so shields that the team
// already had don't play it.
void StrikeShieldView::update()
{
    int count = std::max(team()->shieldCount, 0), index = 0;
    writeNumber("shieldCountLabel", count);
    for (auto shield : view()->fishClipsByIndex("shield_")) {
        bool isNew = _shown >= 0 && index >= _shown && index < count;
        if (!isNew || !shield->gotoAndPlayIfExists("#Gain"))
            shield->gotoAndStopIfExists(index < count ? "#Full" : "#Empty");
        ++index;
    }
    _shown = count;
}

void BuddyXpScoreView::initByJP(Ref<AspectJoinPoint> point)
{
    auto topBar = point->data().as<RaraClip>();
    auto clip = topBar->fishRaraClip("buddyXpScore");
    // The progress is only set when a room is initialized. A new top bar in the same room must
    // therefore take it over from the old view.
    double fraction = instance ? instance->_fraction : 0;
    instance = clip ? make<BuddyXpScoreView>(clip) : nullptr;
    if (!instance)
        return;
    // Only hidden once its replacement is found, so a top bar without "buddyXpScore" keeps the
    // player's own display.
    ContainerUtils::hideObject(topBar, "userXp");
    instance->_fraction = fraction;
    instance->start();
}

// Leaves `start()` to `initByJP()`, which has to restore the progress before the first update.
BuddyXpScoreView::BuddyXpScoreView(Ref<RaraClip> clip) : BuddyClipView(clip) {}

void BuddyXpScoreView::initOnRoomInitialize(Ref<EnemyBuddyGoal> goal)
{
    _fraction = goal ? goal->fraction() : 0;
    fill("scoreBar", _fraction);
}

void BuddyXpScoreView::subscribe()
{
    follow(team()->xpScoreChanged);
    follow(team()->levelUp);
}

void BuddyXpScoreView::update()
{
    writeNumber("scoreLabel", team()->xpScore);
    // Levels count from zero, so level 0 is shown as 1.
    writeNumber("levelLabel", team()->challengeLevel() + 1);
    fill("scoreBar", _fraction);
}

// ---- Hints and offers ----

void NextBuddyUnlockView::register_()
{
    ViewInitRequestCommand::register_("NextBuddyUnlockView", &create<NextBuddyUnlockView>);
}

NextBuddyUnlockView::NextBuddyUnlockView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void NextBuddyUnlockView::subscribe() { follow(BuddyTeamPm::instance->buddyUpdated); }

void NextBuddyUnlockView::update()
{
    // The first locked buddy is taken as the next to join, so this depends on the order of the
    // list.
    auto locked = team()->lockedMirtaz();
    view()->setVisible(!locked->isEmpty());
    if (locked->isEmpty())
        return;
    showPhoto(view(), locked->first()->programName);
    ContainerUtils::updateSmartTextFieldWithSingleParam(
        view(), "unlockLevelLabel", locked->first()->unlockOrDiscoverLevel + 1);
}

AttackCardUpgradeHintView::AttackCardUpgradeHintView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    // Updates are skipped as long as there is no team, so the clip has to start out hidden.
    clip->setVisible(false);
    start();
}

void AttackCardUpgradeHintView::subscribe() { follow(team()->buddyTeamUpgrades()->changed); }

void AttackCardUpgradeHintView::update()
{
    int count = team()->buddyTeamUpgrades()->count();
    view()->setVisible(count > 0);
    writeNumber("amountLabel", count);
}

AttackCardsDailySaleView::AttackCardsDailySaleView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    clip->setVisible(false);
    onClick("shopButton", [] { ShopOpenerHelper::create()->openShop(); });
    start();
}

void AttackCardsDailySaleView::update()
{
    auto sale = team()->attackCardsDailySale;
    // A sale that ends at this very moment is already over.
    bool isOn = sale && sale->endTime > GameClock::instance->nowTime();
    view()->setVisible(isOn);
    if (!isOn)
        return;
    auto offered = presentIn(sale->buddies);
    size_t index = 0;
    // With three slots and two offers, "buddy_2" is hidden. Offers beyond the last slot aren't
    // shown.
    for (auto slot : view()->fishClipsByIndex("buddy_")) {
        slot->setVisible(index < offered.size());
        if (index < offered.size()) {
            showPhoto(slot, offered[index]->programName);
            ContainerUtils::updateSmartTextFieldWithSingleParam(slot, "cardsLabel", offered[index]->cards);
        }
        ++index;
    }
    countDownTo(sale->endTime);
}

SlotControlPanel_CardsStickerAlbumButton::SlotControlPanel_CardsStickerAlbumButton(Ref<RaraClip> clip)
    : BuddyClipView(clip)
{
    clip->setVisible(false);
    onClick("albumButton", [] {
        if (album())
            StickerAlbumView::showInPopup(album());
    });
    start();
}

Ref<StickerAlbum> SlotControlPanel_CardsStickerAlbumButton::album()
{
    return StickerAlbumPm::instance->getStickerAlbum(team()->cardsStickerAlbumId);
}

void SlotControlPanel_CardsStickerAlbumButton::subscribe() { follow(team()->cardsAlbumFeatureUnlocked); }

void SlotControlPanel_CardsStickerAlbumButton::update()
{
    // The level must be higher than the unlock level: if that is 4, the button is still hidden at
    // level 4 and appears at 5.
    view()->setVisible(album() && team()->challengeLevel() > team()->firstCardPageUnlockLevel());
}

// The offer is read once, here. Without `start()` there are no updates, so a later change of the
// offer doesn't reach this view.
InviteFriendIndicatorView::InviteFriendIndicatorView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    auto offer = MirtazOneLinkHelper::inviteFriend();
    clip->setVisible(bool(offer));
    if (offer)
        ContainerUtils::updateSmartTextFieldWithSingleParam(clip, "energyLabel", offer->energy);
    onClick("inviteButton", &MirtazOneLinkHelper::performInviteRequest);
}
