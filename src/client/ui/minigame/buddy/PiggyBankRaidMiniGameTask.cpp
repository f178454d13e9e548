/*
 * Lets the player stop a slider, sends its accuracy to the server and shows the prize that comes
 * back. Before the slider stops, the player may pick another target in a popup, and the chapter
 * art is swapped during an animation. onSliderStopped() brings together the percentage display,
 * the claim and a swap that is still running; the win, the collect button and the outroduction
 * follow, up to onPlayChallengeOrComplete(). _selected and _switchAction carry the choice into the
 * request, and _claim carries the answer into the payment.
 */
#include "ui/minigame/buddy/PiggyBankRaidMiniGameTask.h"
#include "Brand.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SimpleList.h"
#include "common/gui/Slider.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/buddy/Buddy.h"
#include "data/challenge/ChallengeData.h"
#include "data/minigame/MiniGameData.h"
#include "data/piggyBanks/PiggyBank.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRpcTask.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/externalCommands/ContentCommands.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/common/InputDialog.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

// The list from which the player has chosen whom to raid. Without a choice, `switchAction` is 0.
constexpr int kFromRevenge = 1, kFromFriends = 2;

static void tellOf(const PiggyFriend& player)
{
    NativeStageMessage::showNotification(Text("player ") + player.id + " on buddy " + player.leadingBuddy);
}

void PiggyBankRaidMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<PiggyBankRaidMiniGameData>(data);
    _selected = _data->target;
}

Ref<MiniGameData> PiggyBankRaidMiniGameTask::gameData() { return _data; }

// Null unless the Mirtaz brand is active and a player is selected; callers take null to mean that
// there is no chapter art to handle. The result follows _selected, so it can change as soon as
// another player is picked.
Ref<Buddy> PiggyBankRaidMiniGameTask::chapterBuddy() const
{
    return Brand::Mirtaz->isActive() && _selected ? chapterBuddyOf(_selected->leadingBuddy) : nullptr;
}

Ref<List<Text>> PiggyBankRaidMiniGameTask::getPakUrls()
{
    auto urls = _data->pakUrls();
    if (auto buddy = chapterBuddy()) {
        tellOf(*_selected);
        urls->append(*registerChapterArt(buddy));
        // Without this flag releaseChapterArtSoon() does nothing, and the ids would stay
        // registered.
        _hasChapterArt = true;
    }
    return urls;
}

void PiggyBankRaidMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("PiggyBank_Raid_MiniGame");
    if (!_mainView)
        return;
    _images = make<RaraClipsImageCache>("PiggyBankRaidMiniGameTask", 50, 50);
    _slider = make<Slider>(_mainView->fishRaraClip("slider"));
    initSelectedFriend();

    auto revenge = _mainView->fishSmartButton("revengePopupButton");
    revenge->clicked()->add(this, &PiggyBankRaidMiniGameTask::showPlayersPopup, kFromRevenge);
    if (ApplicationPm::isDevModeOrTestPlayer())
        revenge->longTouchHelper()->longTouched()->add([] {
            InputDialog::showDialog(
                "Player Id to attack", "", [](Text id) { HookedPlayer = NumberUtils::parseNumber(id, -1); });
        });
    _mainView->fishSmartButton("friendsPopupButton")
        ->clicked()
        ->add(this, &PiggyBankRaidMiniGameTask::showPlayersPopup, kFromFriends);
    notifyAspect<"PiggyBankRaidMiniGameTask">(this);
}

void PiggyBankRaidMiniGameTask::initSelectedFriend()
{
    auto clip = _mainView->fishRaraClip("selectedPlayer");
    ContainerUtils::updateSmartTextField(clip, "playerNameLabel", _selected->firstName);
    auto holder = clip->fishRaraClip("playerImageHolder");
    _images->unloadImageHolder(holder);
    _images->setOrLoad(holder, _selected->profileImageUrl);
}

void PiggyBankRaidMiniGameTask::startGameImpl()
{
    _mainView->gotoAndPlayIfExists("#Introduction");
    // The listener is added before start(), so that no stop is missed, and only once, so that one
    // game sends one claim.
    _slider->stopped->addOnce(this, &PiggyBankRaidMiniGameTask::onSliderStopped);
    _slider->start();
}

// ---- Another player ----

void PiggyBankRaidMiniGameTask::showPlayersPopup(int switchAction)
{
    // _switching is non-null from the selection until the last step of the change, so no list
    // opens in between.
    if (_switching)
        return;
    auto players =
        make<List<Ref<PiggyFriend>>>(presentIn(switchAction == kFromRevenge ? _data->recentRaiders : _data->friends));
    auto onSelected = [this, switchAction](Ref<SimpleListSelectionEvent> event) {
        // Checked again, because another entry may be clicked before the popup is gone. A second
        // change would then animate the same clip.
        if (_switching)
            return;
        // Set only when a player is picked. Opening a list and closing it again leaves the value
        // as it was.
        _switchAction = switchAction;
        onPlayerSelected(event->item.as<PiggyFriend>());
    };
    auto showPicture = [this](Ref<RaraClip> entry, Ref<PiggyFriend> player) {
        if (auto holder = entry->fishRaraClip("playerImageHolder"); holder && _images)
            _images->setOrLoad(holder, player->profileImageUrl);
    };
    auto fill = [=, this](Ref<RaraClip> clip) {
        SimpleList::init(clip, players, "firstName", {this, onSelected})->setRenderer({this, showPicture});
    };
    _playersPopup = make<CustomizedPopup>(_mainView->pak(), "PiggyBank_Friends_Popup")
                        ->doNotDisposePakMedia()
                        ->closeButton()
                        ->raraClipGoto("popupType", switchAction == kFromRevenge ? "#Revenge" : "#Friends")
                        ->processRaraClip("list", {this, fill});
    _playersPopup->show();
}

void PiggyBankRaidMiniGameTask::onPlayerSelected(Ref<PiggyFriend> player)
{
    _playersPopup->popupCloseRequest();
    // Has to precede the steps below: createLoadChapterAssetsPaks() asks chapterBuddy(), which
    // reads _selected, for the art to load.
    _selected = player;
    tellOf(*player);
    if (player->profileImageUrl)
        _images->downloadImage(player->profileImageUrl);

    _switching = createSteps();
    _switching->appendClipPlay(_mainView, "#ChangePlayerIntro");
    _switching->appendTask(createLoadChapterAssetsPaks());
    // The listener is added after the loading step, so an event sent during the intro can't start
    // the swap too early.
    _switching->appendMethod({this,
        [this] { _mainView->addEventListener("change_player", {this, &PiggyBankRaidMiniGameTask::onChangePlayer}); }});
    _switching->appendClipPlay(_mainView, "#ChangePlayerOutro");
    // In case the art has no event "change_player".
    _switching->appendMethod({this, &PiggyBankRaidMiniGameTask::onChangePlayer});
    _switching->appendMethod({this, [this] { _switching = nullptr; }});
    _switching->execute();
}

Ref<ITask> PiggyBankRaidMiniGameTask::createLoadChapterAssetsPaks()
{
    auto loads = make<TaskRace>();
    if (auto buddy = chapterBuddy())
        for (auto [id, url] :
            {std::pair{"Chapter", buddy->getPopupBackgroundPakUrl()}, {"Piggy", buddy->getPiggyArtPakUrl()}})
            if (ReplaceContentCommand::getPak(id) != url)
                loads->appendTask(make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU));
    // Also reached when chapterBuddy() is null. The sequence gets a task to run in either case.
    if (loads->isEmpty())
        return make<NoOpTask>(1000);
    return loads;
}

// Runs twice if the art sends "change_player": on the event, and again as a step after the outro.
// On the second pass switchArt() returns early for each url that has been registered by then, and
// only the name and the picture are set again.
void PiggyBankRaidMiniGameTask::onChangePlayer()
{
    _mainView->removeEventListener("change_player", {this, &PiggyBankRaidMiniGameTask::onChangePlayer});
    if (auto buddy = chapterBuddy()) {
        switchArt("Chapter", buddy->getPopupBackgroundPakUrl(), "background");
        switchArt("Piggy", buddy->getPiggyArtPakUrl(), "piggy");
    }
    initSelectedFriend();
}

void PiggyBankRaidMiniGameTask::switchArt(Text pakId, Text pakUrl, Text clipName)
{
    Text before = ReplaceContentCommand::getPak(pakId);
    // If the new art couldn't be loaded, the old one stays.
    if (before == pakUrl || !RaraPakLibrary::containsLibrary(pakUrl))
        return;
    ReplaceContentCommand::registerPak(pakId, pakUrl);
    if (auto clip = _mainView->fishRaraClip(clipName)) {
        // The frame is read before the clip is emptied and entered again afterwards, so that the
        // clip fills the same frame with the pak registered above.
        int frame = clip->currentFrame();
        clip->gotoEmpty();
        clip->removeClientProperty("ReplaceContentCommand");
        clip->gotoAndStopFrame(frame);
    }
    // Disposed last, when the clip has already left the old art. On a first registration there is
    // nothing to dispose.
    if (before)
        RaraPakLibrary::disposeLibraryMedia(before);
}

// ---- The raid ----

void PiggyBankRaidMiniGameTask::onSliderStopped()
{
    if (notifyAspect<"PiggyBankRaidMiniGameTask.onSliderStopped">(this))
        return;
    // The request below is built with the current target, so no list may be opened from now on.
    for (auto* name : {"friendsPopupButton", "revengePopupButton"})
        _mainView->fishSmartButton(name)->setEnabled(false);
    if (HookedPlayer != -1)
        NativeStageMessage::showNotification(Text("Hooking for player ") + HookedPlayer);
    // A tester's id takes precedence over the selected player. The accuracy is read here, after
    // the slider has stopped.
    auto request = make<GenericData>()
                       ->add("sessionId", _data->sessionId)
                       ->add("friendId", HookedPlayer != -1 ? HookedPlayer : _selected->id)
                       ->add("accuracy", _slider->accuracy())
                       ->add("switchAction", _switchAction);

    auto claim = createSteps();
    claim->appendTask(make<OrvixRpcTask>(make<OrvixRPC>("miniGameFacade", "claimPiggyBankRaid", request,
        OrvixRPC::Callback{lasting(this), &PiggyBankRaidMiniGameTask::onClaimed})));
    auto all = make<TaskRace>("PiggyBankRaidMiniGameTask.onSliderStopped");
    all->appendTask(_slider->createShowPercentageTask());
    all->appendTask(claim);
    // The change of players and the win are animations of the same clip.
    if (_switching)
        all->appendTask(make<SignalBasedTask>(_switching->getCompleteSignal()));

    auto steps = createSteps();
    steps->appendTask(all);
    steps->appendMethod({this, [this] {
                             // _isClaimed is still false if no answer has reached onClaimed().
                             // Then the win is skipped, and the game completes with _challenges
                             // being null.
                             if (_isClaimed)
                                 return onWinSequenceReady();
                             onPlayChallengeOrComplete();
                         }});
    steps->execute();
}

void PiggyBankRaidMiniGameTask::onClaimed(Ref<GenericData> answer)
{
    // Missing data, a missing key, NaN and infinity all become 0, so the labels and toInt32() get
    // finite numbers. A negative value passes here, and std::max() turns it into 0 coins when it
    // is credited.
    auto amount = [&](const char* key) {
        double value = answer->data ? answer->data->get(key, 0).toNumber() : 0;
        return std::isfinite(value) ? value : 0;
    };
    _coins = amount("coins");
    _energy = amount("energy");
    _challenges = answer->getAppendixValue("challengeDataList").as<ChallengeDataList>();
    _isClaimed = true;
    _claim = answer;
    // If the grant came before the answer, grantImpl() found no _claim and credited nothing, so
    // the amounts are credited below. Otherwise they are left to grantImpl(), which keeps them
    // from being paid twice.
    if (!isGranted())
        return;
    // The popup has been closed in the meantime.
    addCoinsOf(answer, std::max(_coins, 0.));
    if (Brand::Mirtaz->isActive())
        SlotRoomBuddyPm::credit(toInt32(_energy), 0, answer);
}

void PiggyBankRaidMiniGameTask::onWinSequenceReady()
{
    if (notifyAspect<"PiggyBankRaidMiniGameTask.onWinSequenceReady">(this))
        return;
    double accuracy = _slider->accuracy();
    // The middle range includes its lower end: 0.5 gives "#Win_Medium" and 0.49 gives "#Win_Low".
    // Only exactly 1 is perfect.
    Text label = accuracy == 1 ? "#Win_Perfect" : accuracy >= 0.5 ? "#Win_Medium" : "#Win_Low";
    _mainView->gotoAndStopIfExists(label);
    CustomizedView::create()
        ->numericLabel("coinsLabel", _coins)
        ->numericLabel("energyLabel", _energy)
        ->apply(_mainView);
    play(_mainView, label, {this, &PiggyBankRaidMiniGameTask::onWinCompleted});
}

void PiggyBankRaidMiniGameTask::onWinCompleted()
{
    if (notifyAspect<"PiggyBankRaidMiniGameTask.onWinCompleted">(this))
        return;
    // Art without a collect button goes on at once, or the game would stop here.
    if (!_mainView->fishSmartButton("collectButton", {this, &PiggyBankRaidMiniGameTask::onCollectButtonClicked}))
        onCollectButtonClicked();
}

void PiggyBankRaidMiniGameTask::onCollectButtonClicked()
{
    if (!notifyAspect<"PiggyBankRaidMiniGameTask.onCollectButtonClicked">(this))
        play(_mainView, "#Outroduction", {this, &PiggyBankRaidMiniGameTask::onOutroductionCompleted});
}

void PiggyBankRaidMiniGameTask::onOutroductionCompleted()
{
    auto steps = createSteps();
    if (launchesCoins()) {
        // Comes before the flight, so that the credit doesn't depend on the animation reaching its
        // end.
        grantUnseen();
        fly(coinsSourceOr("collectButton"), _coins, toInt32(_energy));
        steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
    }
    steps->appendMethod({this, &PiggyBankRaidMiniGameTask::onPlayChallengeOrComplete});
    steps->execute();
}

void PiggyBankRaidMiniGameTask::grantImpl()
{
    // Without an answer there is no amount to credit yet; onClaimed() pays it later if isGranted()
    // is true by then.
    if (!launchesCoins() || !_claim)
        return;
    addCoinsOf(_claim, std::max(_coins, 0.));
    if (Brand::Mirtaz->isActive())
        SlotRoomBuddyPm::credit(toInt32(_energy), 0, _claim);
}

// ---- The end ----

void PiggyBankRaidMiniGameTask::onPlayChallengeOrComplete()
{
    releaseChapterArtSoon();
    completeAfterChallenges(_challenges);
}

void PiggyBankRaidMiniGameTask::releaseChapterArtSoon()
{
    // Called at the end of the game and by destroy(). The flag lets only the first of these calls
    // through.
    if (!std::exchange(_hasChapterArt, false))
        return;
    // Unregister the art now, not after the delay, because the next game may use the same ids.
    auto urls = make<List<Text>>();
    for (auto* id : {"Chapter", "Piggy"})
        if (Text url = ReplaceContentCommand::unregisterPak(id))
            urls->push(url);
    auto clearGPU = [urls] {
        // A url that has been registered again during the delay is in use and keeps its media. If
        // the next game has the same "Chapter" url but another "Piggy" url, only the old piggy art
        // is disposed.
        for (Text url : urls)
            if (url != ReplaceContentCommand::getPak("Chapter") && url != ReplaceContentCommand::getPak("Piggy"))
                RaraPakLibrary::disposeLibraryMedia(url);
    };
    TimeoutHelper::invokeLater({urls, clearGPU}, 1000);
}

void PiggyBankRaidMiniGameTask::destroy()
{
    releaseChapterArtSoon();
    if (auto popup = std::exchange(_playersPopup, nullptr); popup && popup->popupVisible())
        popup->popupCloseRequest();
    _slider = DestroyUtils::destroy(_slider);
    _images = DestroyUtils::destroy(_images);
}
