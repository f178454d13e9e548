/*
 * Runs the Mirtaz part of a slot room: the game data, the balances of energy and gems, and the
 * views. Each spin response replaces the game data, starts the preloading, updates the balances
 * and leaves its result for addSpinResultTask(), which shows it once. Payments and reported
 * balances pass through the sheets _energy and _gems, which compare them by the calls that brought
 * them. If a sheet needs a new balance, the room is asked again as soon as it is idle. iocInit()
 * connects all this, and iocDestroy() takes it back.
 */
#include "pm/buddy/SlotRoomBuddyPm.h"

#include "Brand.h"
#include "GameClock.h"
#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "common/utils/ScriptingUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyOffers.h"
#include "data/buddy/BuddyTeam.h"
#include "data/buddy/News.h"
#include "data/lobby/RoomLoginRequest.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "data/snag/SnagMiniGameData.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/NewTotalBetManager.h"
#include "pm/buddy/MirtazBalances.h"
#include "rpc/OrvixRPC.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/minigame/buddy/SnagMiniGameTask.h"
#include "ui/mirtaz/BuddyPopups.h"
#include "ui/mirtaz/BuddyRoomTasks.h"
#include "ui/mirtaz/BuddyRoomViews.h"
#include "ui/mirtaz/BuddyTeamViews.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "ui/rooms/load/RemoteAsset.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

static constinit Log logger(SlotRoomBuddyPm::record);

static constexpr const char* kLogin = "roomFacade.loginToRoom";
// The pause before the balances are asked for, and also between two attempts while the room is
// busy.
static constexpr int kQuietMs = 1000;

void SlotRoomBuddyPm::iocInit()
{
    // In other editions the instance stays null. The static functions for the balances allow for
    // that and work without the sheets.
    if (!Brand::Mirtaz->isActive())
        return;
    instance = this;
    ghostDefinitions = make<Map<Text, Ref<RaraClipDefinition>>>();
    GameSignals::instance->applicationLoginResponseArrived->add(this, &SlotRoomBuddyPm::onApplicationLoginResponse);
    GameSignals::instance->roomLoginResponse->add(this, &SlotRoomBuddyPm::onRoomLoginResponse);
    GameSignals::instance->spinResponse->add(this, &SlotRoomBuddyPm::onSpinResponse);
    GameSignals::instance->callEnded->add(this, &SlotRoomBuddyPm::onCallEnded);
    forEachInitialiser(&ViewInitRequestCommand::register_);

    SlotRoomSignals::instance->addRoomFeatures()->add(this, &SlotRoomBuddyPm::addRoomFeatures);
    SlotRoomSignals::instance->roomInitProcess()->add(this, &SlotRoomBuddyPm::onInitializeRoom);
    // These two hooks add tasks to sequences that the slot room builds itself, one after a spin
    // and one when the player enters the room.
    ScriptingUtils::registerAspect("SpinHandlerBase.addGameFeaturesTasks", {this, &SlotRoomBuddyPm::addSpinResultTask});
    ScriptingUtils::registerAspect("SlotRoomManagerBase.createRoomEnteredTasks", {this, &SlotRoomBuddyPm::addNews});
}

void SlotRoomBuddyPm::iocDestroy()
{
    // An object that never became the instance has registered nothing, and one that was replaced
    // must not remove the registrations of its successor.
    if (instance != this)
        return;
    instance = nullptr;
    endCallbacks(this);
    forEachInitialiser(&ViewInitRequestCommand::unRegister);
    // The shared pointer is cleared before the view is destroyed, so code that runs during the
    // destruction no longer finds the view.
    if (auto view = std::exchange(SlotRoomBuddyView::instance, nullptr))
        view->destroy();
}

void SlotRoomBuddyPm::addRoomFeatures(Ref<List<Ref<RemoteAsset>>> assets)
{
    if (!isActive())
        return;
    // createRaraClip() later takes its clips from this pak.
    assets->push(make<PakRemoteAsset>(BuddyTeam::sharedRoomAssetsPakUrl()));
    assets->push(make<PakRemoteAsset>(BuddyTeam::mirtazProfilesPakUrl()));
}

void SlotRoomBuddyPm::onInitializeRoom()
{
    auto signals = SlotRoomManager::instance->signals();
    // The marker for the challenge view is looked up once the layout has ended.
    signals->roomLayoutEnded()->addOnce(this, &SlotRoomBuddyPm::placeChallengeView);
    // A bet blast can run out while the room is busy or while it waits. Checking at each change of
    // state and at each tick of the timer covers both cases.
    signals->gameStateChanged()->add(this, &SlotRoomBuddyPm::endBetBlast);
    GameTimer::instance()->application()->add(this, &SlotRoomBuddyPm::endBetBlast);
    if (challenge() && BuddyXpScoreView::instance)
        BuddyXpScoreView::instance->initOnRoomInitialize(challenge()->getEnemyGoal());
}

void SlotRoomBuddyPm::addNews(Ref<AspectJoinPoint> point)
{
    // Taking the news out of the team means that it is offered once, not each time a room is
    // entered. It is gone even if it has no entries to show.
    auto news = team() && team()->showNewsOnLogin() ? std::exchange(team()->news, nullptr) : nullptr;
    if (news && !presentIn(news->entries).empty())
        point->data().as<TaskSequence>()->appendTask(make<MirtazNewsPopup>(news->entries));
}

// ---- The game's data ----

void SlotRoomBuddyPm::onApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    // A new application login is a new starting point for both balances.
    for (auto* sheet : {&_energy, &_gems})
        sheet->restart(response->callTimes());
}

void SlotRoomBuddyPm::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    // A room login only replaces the data. It leaves no spin result to show and doesn't change the
    // balances here.
    _buddyGameData = response->getAppendixValue("buddyGameData").as<BuddyGameData>();
}

void SlotRoomBuddyPm::onSpinResponse(Ref<SpinResponse> response)
{
    isLastSpinError = false;
    // A response without this data clears both fields, so the result of an earlier spin can't be
    // shown after this one.
    _notShownYet = _buddyGameData = response->getAppendixValue("buddyGameData").as<BuddyGameData>();
    if (!_buddyGameData)
        return;
    preload();
    takeBalances(_buddyGameData);
}

// Both the client and the server calculate when energy refills. If they differ, the server's values are used.
void SlotRoomBuddyPm::takeBalances(Ref<BuddyGameData> data)
{
    if (!data || !team())
        return;
    // NaN stands for a value that the data doesn't have. The team then keeps its own value, and
    // the other values are still taken.
    if (!std::isnan(data->lastEnergyRefillTime))
        team()->lastEnergyRefillTime = data->lastEnergyRefillTime;
    if (!std::isnan(data->energy))
        team()->setEnergy(toInt32(energyAfter(data->energy, data)));
    if (!std::isnan(data->gems))
        team()->setGems(toInt32(gemsAfter(data->gems, data)));
}

// The sheet decides whether the reported value can be used. If it returns none, the team's own
// balance stays: with 50 on the team and an unusable report of 40, the result is 50. Without an
// instance or a team, the report is returned as it is.
double SlotRoomBuddyPm::energyAfter(double energy, const ByCall& reportedBy)
{
    auto team = BuddyTeam::team;
    return instance && team ? instance->_energy.report(energy, reportedBy.call).value_or(team->energy) : energy;
}

double SlotRoomBuddyPm::gemsAfter(double gems, const ByCall& reportedBy)
{
    auto team = BuddyTeam::team;
    return instance && team ? instance->_gems.report(gems, reportedBy.call).value_or(team->gems) : gems;
}

// Adds a payment to the team. pay() returns false if the amount must not be added, which keeps a
// payment from counting twice. Without an instance there is no sheet to ask, and the amount is
// added directly. Amounts of 0 don't reach the sheets.
void SlotRoomBuddyPm::credit(int energy, int gems, const ByCall& paidBy)
{
    auto team = BuddyTeam::team;
    if (!team)
        return;
    if (energy != 0 && (!instance || instance->_energy.pay(energy, paidBy.call)))
        team->addToEnergy(energy);
    if (gems != 0 && (!instance || instance->_gems.pay(gems, paidBy.call)))
        team->addToGems(gems);
    // A payment can leave a sheet in need of a new balance.
    if (instance)
        instance->askIfNeeded();
}

void creditMirtaz(int energy, int gems, const ByCall& paidBy) { SlotRoomBuddyPm::credit(energy, gems, paidBy); }

double energyAfter(double energy, const ByCall& reportedBy) { return SlotRoomBuddyPm::energyAfter(energy, reportedBy); }

double gemsAfter(double gems, const ByCall& reportedBy) { return SlotRoomBuddyPm::gemsAfter(gems, reportedBy); }

void SlotRoomBuddyPm::onCallEnded(Ref<OrvixRPC> call)
{
    // askForBalancesIfIdle() itself logs in to the room. If the end of that call were handled
    // here, one question could lead straight to the next.
    if (call->fullEndpoint() == kLogin)
        return;
    // Both sheets learn of every other call that ends, including those without an answer.
    for (auto* sheet : {&_energy, &_gems})
        sheet->onEnded(call->callTimes(), call->isAnswered());
    askIfNeeded();
}

void SlotRoomBuddyPm::askIfNeeded()
{
    // One room login reports both balances, so a single question is enough even if both sheets
    // need it.
    if (_energy.mustAsk() || _gems.mustAsk())
        askForBalances();
}

void SlotRoomBuddyPm::askForBalances()
{
    // Each new request starts the pause again, so a burst leads to one question. Requests at 0,
    // 400 and 900 ms make the timer fire at 1900 ms.
    TimeoutHelper::clearTimeoutById(_questionTimer);
    _questionTimer = TimeoutHelper::invokeLater({this, &SlotRoomBuddyPm::askForBalancesIfIdle}, kQuietMs);
}

// Whether the room is waiting for the player and nothing is left to show.
bool SlotRoomBuddyPm::isIdle() const
{
    // Each step gives null if the one before it is missing, so a player outside a room doesn't
    // count as idle.
    auto room = SlotRoomManager::instance;
    auto state = room ? room->gameState() : nullptr;
    auto stage = state && state->isReadyToSpin() ? room->slotMainStage() : nullptr;
    // During auto spin the next spin can start by itself, and an open popup may still be showing a
    // result.
    return stage && stage->spinButton() && stage->spinButton()->enabled()
        && !SlotMachinePm::instance->isAutoSpinActive() && !BaseMessagePopup::hasOpenModalWindow();
}

// Asks for the balances by logging in to the room again.
void SlotRoomBuddyPm::askForBalancesIfIdle()
{
    // Waits for another pause and tries again until the room is idle.
    if (!isIdle())
        return askForBalances();
    // Only the balances are taken from this login. The game data of the room stays as it is.
    auto take = [this](Ref<RoomLoginResponse> login) {
        // The player can have started a spin in the meantime.
        if (isIdle())
            takeBalances(login->getAppendixValue("buddyGameData").as<BuddyGameData>());
        else
            askForBalances();
    };
    auto question = make<SlotRoomLoginRequest>(
        SharedMap::getValue("Mirtaz.slotRoomId").toNumber(), -1, -1, false, GameClock::instance->nowTime());
    // Errors don't matter, because the next spin also returns the balances.
    make<OrvixRPC>("roomFacade", "loginToRoom", question, OrvixRPC::Callback{this, take})->ignoreErrors()->call();
}

void SlotRoomBuddyPm::preload()
{
    // Starts loading what the spin's result is going to show: the animations of replacing buddies,
    // and the pictures of attackers and targets. Whatever has no address is skipped.
    for (auto strike : presentIn(_buddyGameData->strikeIncidents)) {
        if (auto buddy = Buddy::getBuddy(strike->replacingBuddy); buddy && buddy->animationPakUrl) {
            logger.info("Strike Incident > Pre-loading replacing buddy {0} animationPakUrl - {1}", buddy->programName,
                buddy->animationPakUrl);
            make<RaraPakAvailabilityTask>(buddy->animationPakUrl, AvailabilityLevel::GPU)->execute();
        }
        if (strike->attacker && strike->attacker->profileImageUrl)
            BuddyView::StrikeAttackers()->downloadImage(strike->attacker->profileImageUrl);
    }
    if (_buddyGameData->snagData)
        for (auto snag : presentIn(_buddyGameData->snagData->incidents))
            if (snag->attackerImageUrl)
                MirtazSnagIncidentsTask::ImageCache()->downloadImage(snag->attackerImageUrl);
    // The cast gives null if the challenge has no mini game or one of another kind.
    auto snag = challenge() ? as<SnagMiniGameData>(challenge()->miniGame) : nullptr;
    if (snag && snag->target && snag->target->profileImageUrl)
        SnagMiniGameTask::ImageCache()->downloadImage(snag->target->profileImageUrl);
}

void SlotRoomBuddyPm::addSpinResultTask(Ref<AspectJoinPoint> point)
{
    // Here the hook passes a list whose second entry is the sequence. In addNews() the data is the
    // sequence itself.
    auto tasks = point->data().as<ListBase>()->valueAt(1).as<TaskSequence>();
    // Taking the data out of the field makes sure that each result is shown at most once. Without
    // a team it is dropped.
    if (auto data = std::exchange(_notShownYet, nullptr); data && team())
        tasks->appendTask(make<BuddySpinResultTask>(data));
}

// Replaces the data without touching the balances or the result that waits to be shown.
void SlotRoomBuddyPm::updateBuddyGameData(Ref<BuddyGameData> data) { _buddyGameData = data; }

Ref<BuddyChallenge> SlotRoomBuddyPm::challenge() const { return _buddyGameData ? _buddyGameData->challenge : nullptr; }

Ref<BuddyTeam> SlotRoomBuddyPm::team() const { return BuddyTeam::team; }

void SlotRoomBuddyPm::updateModelOnChallengeLevelUp()
{
    // The level-up data belongs to the old challenge, so it must be fetched before the challenge
    // is replaced. Afterwards challenge() returns the next one.
    auto levelUp = challenge() ? challenge()->levelUpData : nullptr;
    if (!levelUp || !levelUp->nextChallenge)
        return;
    _buddyGameData->challenge = levelUp->nextChallenge;
    team()->updateChallengeOnLevelUp(levelUp->nextChallenge->levelNumber);
    // Dispatched last, so that listeners find the new challenge and the new level.
    team()->levelUp->dispatch();
}

void SlotRoomBuddyPm::updateBets()
{
    auto bets = NewTotalBetManager::instance;
    // This must come before the signal, which passes on the total bet that results from it.
    bets->reConfigByMirtaz();
    // The bet buttons are only updated by this signal.
    bets->betChanged()->dispatch(bets->totalBet());
}

// Takes back the higher bets of a bet blast that has run out.
void SlotRoomBuddyPm::endBetBlast()
{
    auto room = SlotRoomManager::instance;
    auto blast = room && team() ? team()->betBlast : nullptr;
    // No flag remembers that the bets are still raised. The comparison shows it: if 500 can be bet
    // but the team's maximum is 200, the bets are configured again, and once the two agree,
    // further ticks do nothing. The room must be idle so that the bet doesn't change during a
    // spin.
    if (blast && !blast->isActive() && NewTotalBetManager::instance->getMaxTotalBet() > team()->maxBet()
        && room->isMainGameStateIdle())
        updateBets();
}

Ref<RaraClip> SlotRoomBuddyPm::createRaraClip(Text linkageName)
{
    if (!ghostDefinitions->has(linkageName)) {
        auto pak = RaraPakLibrary::getLibrary(BuddyTeam::sharedRoomAssetsPakUrl());
        // A failed lookup is stored as null and isn't repeated. The pak must therefore be loaded
        // before a name is first asked for.
        ghostDefinitions->set(linkageName, pak ? as<RaraClipDefinition>(pak->getLinkageItem(linkageName)) : nullptr);
    }
    auto definition = ghostDefinitions->get(linkageName);
    return definition ? definition->createRaraClip() : nullptr;
}

// ---- The views ----

void SlotRoomBuddyPm::forEachInitialiser(void (*operation)(Text, Function<void(Ref<RaraClip>)>))
{
    using View = BuddyClipView;
    // iocInit() calls this with the function that registers and iocDestroy() with the one that
    // unregisters, so both use the same list. A view that this class needs later has its own
    // function, which stores it. The others are created directly.
    operation("Slot_Room_Main_Buddy_View", {this, &SlotRoomBuddyPm::initMainView});
    operation("Slot_Room_Main_Buddy_Challenge_View", {this, &SlotRoomBuddyPm::initChallengeView});
    operation("Slot_Room_Energy_Bet_Label", &View::create<MirtazEnergyBetLabelView>);
    operation("Slot_Room_Energy_Bet_Panel", {this, &SlotRoomBuddyPm::initEnergyBetPanel});
    operation("Slot_Room_Enemy_View", {this, &SlotRoomBuddyPm::initEnemyView});
    operation("Slot_Room_Video_Ad_Button", {this, &SlotRoomBuddyPm::initVideoAdButton});
    operation("BuddyEnergyView", {this, &SlotRoomBuddyPm::initEnergyView});
    operation("Slot_Room_Energy_Hook", {this, &SlotRoomBuddyPm::initEnergyHook});
    operation("Buddy_Attack_View", &View::create<BuddyAttackAnimationView>);
    operation("SlotControlPanel_CardsStickerAlbumButton", &View::create<SlotControlPanel_CardsStickerAlbumButton>);
    operation("BuddyEnergyLabel", &View::create<BuddyEnergyLabel>);
    operation("StrikeShieldView", &View::create<StrikeShieldView>);
    operation("Invite_Friend_Button", &View::create<InviteFriendIndicatorView>);
}

void SlotRoomBuddyPm::initMainView(Ref<RaraClip> clip) { SlotRoomBuddyView::instance = make<SlotRoomBuddyView>(clip); }

void SlotRoomBuddyPm::initChallengeView(Ref<RaraClip> holder)
{
    if (!isActive())
        return;
    // A second clip of this kind must not replace the view that placeChallengeView() and
    // showChallenge() work with.
    if (buddyChallengeView) {
        DebugMessagePopup::showSmallPopup("Slot Room Buddy_Challenge_View already defined");
        return;
    }
    auto clip = RaraPakLibrary::getLibrary(BuddyTeam::topBarPakUrl())->createRaraClipInstance("BuddyChallengeView");
    clip->setName("BuddyChallengeView");
    buddyChallengeView = make<BuddyChallengeView>(clip);
    // Whatever the art has put into the holder gives way to the clip from the top bar's pak.
    GuiUtils::removeAllAndSet(holder, clip);
}

void SlotRoomBuddyPm::initEnergyBetPanel(Ref<RaraClip> clip)
{
    if (isActive())
        buddyEnergyBetPanel = make<BuddyEnergyBetPanel>(clip);
}

void SlotRoomBuddyPm::initEnemyView(Ref<RaraClip> holder)
{
    if (isActive())
        buddyEnemyView = make<BuddyEnemyView>(holder);
}

void SlotRoomBuddyPm::initEnergyView(Ref<RaraClip> clip) { buddyEnergyView = make<BuddyEnergyView>(clip); }
void SlotRoomBuddyPm::initEnergyHook(Ref<RaraClip> clip) { buddyEnergyHookView = make<BuddyEnergyHookView>(clip); }

void SlotRoomBuddyPm::placeChallengeView()
{
    // The art can mark where the view belongs. Without a marker, the view stays in its holder's
    // place.
    auto marker =
        buddyChallengeView ? ContainerUtils::fish(StageHelper::virtualStage(), "mirtazChallengeViewLocation") : nullptr;
    if (!marker)
        return;
    auto view = buddyChallengeView->view();
    // A location is relative to its parent, and the two parents differ. Without scaling, a marker
    // at (10, 20) in a parent at (100, 50) is at (110, 70) on the stage, which is (80, 70) for a
    // view whose parent is at (30, 0).
    GuiUtils::setLocation(view, GuiUtils::convertPoint(marker->parent(), view->parent(), GuiUtils::location(marker)));
}

void SlotRoomBuddyPm::showChallenge()
{
    // Without a challenge, the views keep showing what they have.
    if (!challenge())
        return;
    // Each view exists only if the room's art has asked for it, so each is checked separately.
    if (buddyChallengeView)
        buddyChallengeView->show(challenge());
    if (buddyEnemyView)
        buddyEnemyView->show(challenge()->getEnemyGoal());
    if (BuddyXpScoreView::instance)
        BuddyXpScoreView::instance->initOnRoomInitialize(challenge()->getEnemyGoal());
}
