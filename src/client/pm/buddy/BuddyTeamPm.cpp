/*
 * Keeps the player's buddy teams and publishes the first one as the shared BuddyTeam::team, which
 * other code reads directly. Each application login and each change of team by a test player goes
 * through takeTeams(), which replaces the list, sets the shared values again and then informs the
 * listeners. The lookups and updates work on that list. init() must run first, because it creates
 * the signals and connects the login, the views that art requests and the script controls.
 */
#include "pm/buddy/BuddyTeamPm.h"
#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/ITask.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyTeam.h"
#include "data/club/Club.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "modules/ModuleClasses.h"
#include "platform/log/Log.h"
#include "pm/StickerAlbumPm.h"
#include "pm/UserPm.h"
#include "pm/club/ClubPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRpcTask.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/common/InputDialog.h"
#include "ui/mirtaz/BuddyClipView.h"
#include "ui/mirtaz/BuddyPopups.h"
#include "ui/mirtaz/BuddyTeamViews.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/stickerAlbum/StickerAlbumView.h"

static constinit Log logger(BuddyTeamPm::record);

// Test players enter a chapter number, starting at 1. The application restarts because the room depends on the login.
static void changeChapter(Text typed)
{
    auto team = BuddyTeam::team;
    double number = Value(typed).toNumber();
    // The negated range check also rejects NaN, for which every comparison is false. The second
    // check rejects fractions such as 2.5.
    if (!(number >= 1 && number <= team->chapters->size()) || number != std::floor(number))
        return ConfirmDialog::showOkDialog("Unknown Chapter '" + typed + "'");
    // Chapter 1 is at index 0. The server gets the lowest challenge level of the chapter, not the
    // chapter itself.
    int level = team->chapters[toInt32(number) - 1]->minChallengeLevel;
    auto request = make<GenericData>()->add("teamId", team->id)->add("level", level);
    make<OrvixRPC>("buddyFacade", "_devHook_setChallengeLevel", request, [] {
        ApplicationRestartHelper::requestRestart("The chapter was changed");
    })->call();
}

static void promptForChapter()
{
    // The index counts from 0, so a player at index 2 is offered chapter 3.
    if (auto team = BuddyTeam::team)
        InputDialog::showDialogNumeric(Text("Enter chapter (1 to ") + team->chapters->size() + ")",
            Text::of(team->currentChapterIndex() + 1), &changeChapter);
}

void BuddyTeamPm::init()
{
    // These signals are null until now, so nothing can connect to them before init().
    buddyUpdated = make<Signal<Ref<Buddy>>>();
    spinError = make<Signal<>>();
    testReplaceBuddy = make<Signal<Ref<Buddy>>>();
    buddyAccessoryUpdated = make<Signal<Ref<Buddy>>>();
    buddyCostumeSwitched = make<Signal<Ref<Buddy>>>();

    GameSignals::instance->applicationLoginResponseArrived->add(this, &BuddyTeamPm::onApplicationLoginResponse);
    // Waits for the models, because checkEdition() changes the sticker album and the club group.
    GameSignals::instance->applicationModelsInitialized->addOnce(this, &BuddyTeamPm::checkEdition);
    ApplicationRestartHelper::onNextRestart({lasting(this), &BuddyTeamPm::destroy});

    ViewInitRequestCommand::register_("BuddyView", &BuddyView::initByRaraClip);
    ViewInitRequestCommand::register_("AttackCardUpgradeHintView", &BuddyClipView::create<AttackCardUpgradeHintView>);
    ViewInitRequestCommand::register_("MirtazGemsView", &BuddyClipView::create<MirtazGemsView>);
    ViewInitRequestCommand::register_("AttackCardsDailySaleView", &BuddyClipView::create<AttackCardsDailySaleView>);
    RaraClipSharedSignal::getSignal("show_buddy_info_popup")->add(this, &BuddyTeamPm::showBuddyInfoPopup);
    instance = this;
    // The team is shared by the whole application, so it stays null until a login brings one.
    BuddyTeam::team = nullptr;

    // What is registered above applies to every edition, and what follows only to Mirtaz.
    if (!Brand::Mirtaz->isActive())
        return;
    StickerAlbumPageView::initControlsRequest()->add(this, &BuddyTeamPm::showUnlockLevel);
    SharedMap::registerInvoke("Mirtaz.BuddyTeamControl", [] { make<MirtazChangeTeamPopup>()->show(); });
    SharedMap::registerInvoke("Mirtaz.BuddyChapterControl", [] { promptForChapter(); });
}

void BuddyTeamPm::destroy()
{
    // An object that has been replaced must still lose its callbacks. It returns after that,
    // because the instance and the shared team then belong to its successor.
    endCallbacks(this);
    if (instance != this)
        return;
    instance = nullptr;
    BuddyTeam::team = nullptr;
}

// ---- The login ----

void BuddyTeamPm::onApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    takeTeams(listOf<BuddyTeam>(response->getAppendixValue("buddyTeams")));
}

void BuddyTeamPm::takeTeams(Ref<List<Ref<BuddyTeam>>> teams)
{
    // This must happen before the list is replaced, because team() reads the first entry of that
    // list. Here team() is still the old team and teams->first() the new one.
    if (team() && !teams->isEmpty())
        teams->first()->copyTransient(team());
    _buddyTeams = teams;
    // From here on, team() returns the new first team. An empty list also clears the shared team,
    // and the listeners below aren't called.
    auto current = BuddyTeam::team = team();
    if (!current)
        return;
    // Reading each team has changed the shared value, so it must be set again for the current one.
    current->setChallengeLevel(current->challengeLevel());
    logTeam();
    // Dispatched last, so that listeners already find the new team and its challenge level.
    for (auto& changed :
        {current->energyUpdated, current->gemsUpdated, current->shieldCountUpdated, current->xpScoreChanged})
        changed->dispatch();
}

void BuddyTeamPm::logTeam()
{
    // The user can be absent at this point. The log then has no player id, but the team is still
    // logged.
    auto user = UserPm::instance ? UserPm::instance->user : nullptr;
    Text properties = "";
    for (auto [key, value] : team()->properties)
        properties += "[" + key + "=" + value + "] ";
    logger.info("@! Player Id       : {0}", user ? Text::of(user->id) : Text());
    logger.info("@! Team Name       : {0}", team()->name);
    logger.info("@! Team Id         : {0}", team()->id);
    logger.info("@! Team Properties : {0}", properties);
}

void BuddyTeamPm::checkEdition()
{
    if (!Brand::Mirtaz->isActive() || !team())
        return;
    if (auto album = StickerAlbumPm::instance->getStickerAlbum(team()->cardsStickerAlbumId)) {
        // A wrong name only brings up a message. The album is used all the same.
        if (!album->programName.orEmpty().starts_with(StickerAlbum::LUCKY_MIRTAZ_CARDS))
            DebugMessagePopup::showSmallPopup(
                Text("Lucky Cards program name must start with '") + StickerAlbum::LUCKY_MIRTAZ_CARDS + "'");
        if (team()->isLuckyCardsV2())
            album->initLuckyCardsV2();
    }
    // Gives the club group the Mirtaz art for its popups and notifications. Without a club or a
    // group there is nothing to replace.
    if (auto group = ClubPm::instance ? ClubPm::instance->getClubGroup() : nullptr) {
        group->pakUrl = "gpu/brand/mirtaz/clans/clans-main-popup.starpak";
        group->prizeClaimPopupPakUrl = "gpu/brand/mirtaz/clans/clans-leaderboard-prize-claim-popup.starpak";
        group->unlockPopupPakUrl = "gpu/brand/mirtaz/clans/lucky-mirtaz-clans-feature-unlocked.starpak";
        group->notificationPakUrl = "gpu/brand/mirtaz/clans/clans-progress-notification-popup.starpak";
    }
}

// ---- Teams and buddies ----

Ref<BuddyTeam> BuddyTeamPm::team() const { return _buddyTeams->isEmpty() ? nullptr : _buddyTeams->first(); }

Ref<BuddyTeam> BuddyTeamPm::getBuddyTeamByProgramName(Text programName) const
{
    return programName.isNull() ? team() : nullptr;
}

Ref<BuddyTeam> BuddyTeamPm::getBuddyTeamById(Text teamId) const
{
    return firstIn(_buddyTeams, [&](const BuddyTeam& each) { return each.id == teamId; });
}

// Searches all teams, not only the one that the player plays with.
Ref<BuddyTeam> BuddyTeamPm::getBuddyTeamByBuddyId(Text buddyId) const
{
    return firstIn(_buddyTeams, [&](const BuddyTeam& each) { return bool(each.getBuddyById(buddyId)); });
}

// Pass null as the team's name to search the first team. With another name, no team is found and
// the result is null.
Ref<Buddy> BuddyTeamPm::getBuddyByProgramName(Text teamProgramName, Text buddyProgramName) const
{
    auto found = getBuddyTeamByProgramName(teamProgramName);
    return found ? found->getBuddyByProgramName(buddyProgramName) : nullptr;
}

// First finds the team that has the buddy and then asks that team for it, so buddies of all teams
// are found.
Ref<Buddy> BuddyTeamPm::getBuddyById(Text buddyId) const
{
    auto found = getBuddyTeamByBuddyId(buddyId);
    return found ? found->getBuddyById(buddyId) : nullptr;
}

// The signal is dispatched even if there is no team to update.
void BuddyTeamPm::updateBuddy(Ref<Buddy> buddy)
{
    if (team())
        team()->updateBuddy(buddy);
    buddyUpdated->dispatch(buddy);
}

void BuddyTeamPm::addAttackCards(Text programName, int cards, bool unlocks)
{
    auto buddy = Buddy::getBuddy(programName);
    if (!buddy)
        return;
    // Cards without an unlock leave a buddy that is already unlocked as it is.
    buddy->unlocked |= unlocks;
    // If addAttackCards() returns true, the buddy's name is added to the team's upgrades.
    if (buddy->addAttackCards(cards))
        team()->buddyTeamUpgrades()->add(programName);
    buddyUpdated->dispatch(buddy);
}

// ---- What art asks for ----

void BuddyTeamPm::showBuddyInfoPopup(Ref<RaraClip> clip)
{
    // The clip names its buddy in a property. Each mistake in the art is reported on the stage,
    // and no popup opens.
    auto name = clip->getClientProperty("buddy").to<Text>();
    if (name.isNull())
        return NativeStageMessage::showNotification("Missing 'buddy' property");
    auto buddy = Buddy::getBuddy(name);
    if (!buddy)
        return NativeStageMessage::showNotification("Unknown buddy '" + name + "'");
    auto popup = BaseMessagePopup::getParentPopup(clip);
    if (!popup)
        return NativeStageMessage::showNotification("Could not find containing popup");

    // Whatever waits for the first popup now also waits for the second one.
    auto tasks = make<TaskSequence>(nullptr, popup->getCompleteSignal());
    // The sequence has already taken the old signal as its own, so the order matters. The popup
    // now completes a new signal, which the first task waits for. When the first popup closes, the
    // info popup follows, and only the end of the sequence completes the old signal.
    popup->setCompleteSignal(make<Signal<>>());
    tasks->appendTask(make<SignalBasedTask>(popup->getCompleteSignal()));
    tasks->appendTask(make<BuddyInfoPopup>(buddy));
    tasks->execute();
}

void BuddyTeamPm::showUnlockLevel(Ref<StickerAlbumPageView> pageView)
{
    // Shown as the level if no challenge unlocks the page.
    constexpr int kNever = 999;
    auto page = pageView->page();
    // Pages of other albums keep the text that they have.
    if (!team() || !page->album || page->album->id != team()->cardsStickerAlbumId)
        return;
    // levelNumber counts from 0. If the challenge with levelNumber 4 unlocks the page, the player
    // sees it as level 5 and reaches level 6 by completing it, so the label shows 4 + 2 = 6.
    auto unlocking = firstIn(
        team()->challenges, [&](const BuddyChallenge& each) { return each.unlocksCardsPage(page->programName); });
    // The level that the player reaches by completing the challenge, counted from 1.
    ContainerUtils::updateSmartTextField(
        pageView->view(), "unlockedLevelNumberLabel", Text::of(unlocking ? unlocking->levelNumber + 2 : kNever));
}

// ---- For test players ----

Ref<ITask> BuddyTeamPm::createResetBuddyTeamTask()
{
    // The device's data is reset in the callback of the call, after the server's part.
    return make<OrvixRpcTask>(make<OrvixRPC>("buddyFacade", "_devHook_resetBuddyTeam", make<GenericData>(),
        [] { ModuleClasses::callStatic("ModMenuPopup", "resetDeviceData"); }));
}

void BuddyTeamPm::_devHook_resetBuddyTeam() { createResetBuddyTeamTask()->execute(); }

void BuddyTeamPm::_devHook_setEnergy(int amount)
{
    auto request = make<GenericData>()->add("teamId", team()->id)->add("amount", amount);
    // The team takes its energy from the server's reply, not from the amount that was asked for.
    make<OrvixRPC>("buddyFacade", "_devHook_setEnergy", request, OrvixRPC::Callback{team(), &BuddyTeam::setEnergy})
        ->call();
}

void BuddyTeamPm::_devHook_refillEnergy()
{
    auto onRefilled = [this](int energy) {
        team()->setEnergy(energy);
        team()->lastEnergyRefillTime = -1;
    };
    auto request = make<GenericData>()->add("teamId", team()->id);
    make<OrvixRPC>("buddyFacade", "_devHook_refillEnergy", request, OrvixRPC::Callback{this, onRefilled})->call();
}

void BuddyTeamPm::changeTeam(Ref<BuddyTeam> chosen)
{
    // Works on a copy, because takeTeams() still needs the old first team. If the list were
    // changed in place, team() would already return the chosen team, which would then copy from
    // itself.
    auto teams = _buddyTeams->copy();
    teams->remove(chosen);
    // The first team is the one in play. Choosing C from A, B, C gives C, A, B.
    teams->insert(0, chosen);
    takeTeams(teams);
}
