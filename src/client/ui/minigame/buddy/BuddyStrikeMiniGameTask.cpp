/*
 * Lets the player attack a buddy of another player's team, or first swap the victim for a friend
 * or someone on the revenge list. initVictim fills the view and runs again after a swap. A click
 * on a buddy sends the attack to the server while the clips move; onResponse sorts the answer into
 * hit, shield or error and starts the matching ending. _isChoosing keeps swaps and attacks from
 * overlapping, and _answer carries the latest reply from its callback to the next step. The
 * endings lead to finish, which cleans up before it completes the game.
 */
#include "ui/minigame/buddy/BuddyStrikeMiniGameTask.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/ModulesGuiUtils.h"
#include "common/gui/SimpleList.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/scrollpane/ScrollPaneLayout.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/HashMap.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberUtils.h"
#include "data/buddy/Buddy.h"
#include "data/challenge/ChallengeData.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "data/minigame/MiniGameData.h"
#include "gameBase/popups/RaraClipPopup.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/display/Container.h"
#include "pm/challenge/ChallengePm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRpcTask.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/common/InputDialog.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/MiniGamePopup.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/mirtaz/MirtazHelpers.h"

// Pictures of the victim and of the listed players share this cache, so dispose() can release them
// together.
Ref<RaraClipsImageCache> BuddyStrikeMiniGameTask::PhotoCache2()
{
    return MirtazImageCaches::named("BuddyStrikeMiniGameTask", 50);
}

static void showPicture(Ref<RaraClip> container, Text imageUrl)
{
    if (auto holder = container->fishRaraClip("profileImage")) {
        // Holders are reused when the victim changes. Unloading first keeps the previous player's
        // picture from staying while the new one loads.
        BuddyStrikeMiniGameTask::PhotoCache2()->unloadImageHolder(holder);
        BuddyStrikeMiniGameTask::PhotoCache2()->setOrLoad(holder, imageUrl);
    }
}

// Stores the data and starts downloads early, so that pictures are more likely to be ready when
// they are shown. It fetches the victim's and up to five from each list: with 12 friends and 3
// revenge entries, at most 1 + 5 + 3 = 9 pictures. The background is computed here because
// getPakUrls reads it.
void BuddyStrikeMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    constexpr size_t kFetchedAhead = 5;
    _data = as<BuddyStrikeMiniGameData>(data);
    auto fetch = [](Ref<BuddyStrikeFriend> player) {
        if (player && player->profileImageUrl)
            PhotoCache2()->downloadImage(player->profileImageUrl);
    };
    fetch(_data->victim);
    for (auto& players : {presentIn(_data->appFriends), presentIn(_data->revengeList)})
        for (size_t i = 0; i < std::min(players.size(), kFetchedAhead); ++i)
            fetch(players[i]);
    // The prize's package is requested on disk level only, as its game may not be played at all.
    if (Text url = _data->prizedMiniGamePakUrl; url && url.trim())
        make<RaraPakAvailabilityTask>(url, AvailabilityLevel::Disk)->execute();
    computeBackgroundPakUrl();
}

Ref<MiniGameData> BuddyStrikeMiniGameTask::gameData() { return _data; }

void BuddyStrikeMiniGameTask::computeBackgroundPakUrl()
{
    // A missing victim is treated like an unknown leading buddy, so the background of the user's
    // own leader is used. If there is no buddy at all, the package stays null and getPakUrls
    // leaves it out.
    auto buddy = chapterBuddyOf(_data->victim ? _data->victim->leadingBuddy : nullptr);
    _backgroundPakUrl = buddy ? buddy->getSnagBackgroundPakUrl() : nullptr;
}

Ref<List<Text>> BuddyStrikeMiniGameTask::getPakUrls()
{
    auto urls = _data->pakUrls();
    if (_backgroundPakUrl)
        urls->push(_backgroundPakUrl);
    return urls;
}

// ---- The victim ----

void BuddyStrikeMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("Buddy_Strike_Mini_Game");
    if (!_mainView)
        return;
    // The list type is bound to the button here and later selects the list, the frame labels and
    // the source that is sent to the server.
    for (auto [name, listType] : {std::pair{"revengeButton", "Revenge"}, {"appFriendsButton", "Friends"}})
        if (auto button = _mainView->fishSmartButton(name))
            button->clicked()->add(this, &BuddyStrikeMiniGameTask::showSelectPopup, Text(listType));
    // dispose is also tied to the stage, so the cleanup doesn't depend on the game reaching
    // finish().
    StageHelper::listenToStage(_mainView, {this, [this] { make<ScrollPaneLayout>(_mainView)->layout(); }},
        {this, &BuddyStrikeMiniGameTask::dispose});
    initVictim();
    ModulesGuiUtils::fishDevButton(_mainView, "hookMenuButton",
        {this, [this] {
             make<BuddyStrikeMiniGameTask_HookMenu>(Ref(this), _mainView->fishRaraClip("hookMenuButton")->parent());
         }});
}

// Fills the view from _data, for the first victim and again after each replacement. It must
// therefore overwrite whatever an earlier victim left behind.
void BuddyStrikeMiniGameTask::initVictim()
{
    showSnagBackground(_backgroundPakUrl);
    // Remembered so that dispose() can release the media of each background that was shown,
    // including those of earlier victims.
    if (_backgroundPakUrl)
        _usedBackgrounds->push(_backgroundPakUrl);
    auto name = as<ITextField>(_mainView->fishSmartTextField("victimNameLabel"));
    // The label's text is saved before it is first replaced, because setText removes the
    // placeholders. "Attack {name}!" becomes "Attack ANN!", and the next victim again starts from
    // the template.
    if (!_mainView->containsClientProperty("victimNameTemplate"))
        _mainView->putClientProperty("victimNameTemplate", name->text());
    name->setText(replaceFirstName(_mainView->getClientProperty("victimNameTemplate").toText()));
    showPicture(_mainView, _data->victim->profileImageUrl);

    _attackedMirtaz = _mainView->fishRaraClip("attackedMirtaz");
    _buddyViews->clear();
    auto buddies = presentIn(_data->attackedMirtaz);
    // The number of views already stored is also the index of the next buddy, so the push must
    // stay at the end of the loop. With two buddies and three views, sizes 0 and 1 are filled, and
    // the third view is hidden because 2 is not below 2.
    for (auto view : _attackedMirtaz->fishClipsByIndex("attackedBuddy_")) {
        // A view that isn't needed may still show a buddy of the previous victim.
        view->setVisible(size_t(_buddyViews->size()) < buddies.size());
        if (!view->visible())
            continue;
        auto buddy = buddies[size_t(_buddyViews->size())];
        ContainerUtils::updateSmartTextField(view, "buddyNameLabel", buddy->name);
        if (auto photo = view->fishRaraClip("profilePhoto"))
            GuiUtils::removeAllAndSet(photo, Buddy::createProfilePhotoForBuddy(buddy->programName));
        auto button = view->fishSmartButton("selectButton");
        // onAttackedBuddySelected receives just the button and reads the view and the buddy's
        // program name from these properties.
        button->raraClip()->putClientProperty("attackedBuddyView", view);
        button->raraClip()->putClientProperty("buddy", buddy->programName);
        button->clickedWithButton()->add(this, &BuddyStrikeMiniGameTask::onAttackedBuddySelected);
        _buddyViews->push(view);
    }
}

// Names are inserted in capitals, and a missing name becomes an empty text. For Ann, "{name}"
// turns into "ANN".
Text BuddyStrikeMiniGameTask::replaceFirstName(Text text) const
{
    Text name = Text(_data->victim->firstName.orEmpty()).toUpper();
    return text.replace("{name}", name)
        .replace("{name_possessive}", name)
        .replace("{name_s}", Text(_data->victim->firstNamePossessive.orEmpty()).toUpper());
}

// In a popup the game waits until the popup has been shown, so the introduction doesn't run before
// the player can see it.
void BuddyStrikeMiniGameTask::startGameImpl()
{
    if (auto popup = getMiniGamePopup())
        popup->getShownSignal()->addOnce(this, &BuddyStrikeMiniGameTask::startGameNow);
    else
        startGameNow();
}

void BuddyStrikeMiniGameTask::startGameNow()
{
    // Without a buddy to attack, the game would never end.
    if (_buddyViews->isEmpty())
        return gotoError();
    // Input stays off until the introduction has ended; the callback of the play call below turns
    // it on.
    setChoosing(false);
    _ambient = ModulesGuiUtils::playSoundInfinitely(_mainView->pak(), "Strike_Ambient");
    play(_mainView, "#Introduction", {this, &BuddyStrikeMiniGameTask::setChoosing, true});
}

// Switches the flag and the "main" controls together. The controls alone are not enough: a player
// picked in an open popup or an id entered in the dialog also leads to replaceVictim, which checks
// the flag.
void BuddyStrikeMiniGameTask::setChoosing(bool choosing)
{
    _isChoosing = choosing;
    ResponsiveByCommand::setResponsive("main", choosing);
}

// ---- Another victim ----

void BuddyStrikeMiniGameTask::showSelectPopup(Text listType)
{
    if (!_isChoosing)
        return;
    // The type doubles as a frame label: "Revenge" gives "#Revenge" for the title, the empty
    // message and the button face.
    Text label = "#" + listType;
    auto players =
        make<List<Ref<BuddyStrikeFriend>>>(presentIn(listType == "Revenge" ? _data->revengeList : _data->appFriends));
    auto clip = _mainView->pak()->createRaraClipInstance("Replace_Victim_Popup");
    auto popup = make<RaraClipPopup>(clip);
    ClipUtils::fishAndStop(clip, "title", label);
    SimpleList::Renderer fill{
        this, [this, label](Ref<RaraClip> entry, Ref<BuddyStrikeFriend> player) { fillFriend(entry, player, label); }};
    // The handler is added once, so a list leads to one replacement. It asks the popup to close
    // before the victim's clips start to move.
    make<SimpleList>(clip->fishRaraClip("friendList"), players, fill)
        ->selected->addOnce(this, [this, popup, listType](Ref<SimpleListSelectionEvent> event) {
            popup->popupCloseRequest();
            replaceVictim(event->item.as<BuddyStrikeFriend>()->id, listType);
        });
    if (auto message = ClipUtils::fishAndStop(clip, "emptyListMessage", label))
        message->setVisible(players->isEmpty());
    popup->show();
}

void BuddyStrikeMiniGameTask::fillFriend(Ref<RaraClip> entry, Ref<BuddyStrikeFriend> player, Text label)
{
    showPicture(entry, player->profileImageUrl);
    ContainerUtils::updateSmartTextField(entry, "firstNameLabel", player->firstName);
    ModulesGuiUtils::fishDevButton(
        entry, "showUserIdButton", {player, [player] { ConfirmDialog::showOkDialog(Text("User Id: ") + player->id); }});
    ClipUtils::fishAndStop(entry, "buttonFace", label);
}

// Asks the server for another victim while the view plays its transition. Choosing is allowed
// again at the end whether or not the victim has changed, so after a refusal or a failed call the
// player can attack the current one.
void BuddyStrikeMiniGameTask::replaceVictim(double playerId, Text source)
{
    if (!_isChoosing)
        return;
    setChoosing(false);
    // Cleared so that a call without an answer is not mistaken for the previous reply.
    _answer = nullptr;
    auto request = make<GenericData>()
                       ->add("sessionId", _data->sessionId)
                       ->add("newVictimId", playerId)
                       ->add("victimSource", source);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#ReplaceVictim_Start");
    steps->appendTask(make<OrvixRpcTask>(make<OrvixRPC>("buddyStrikeFacade", "replaceVictim", request,
        OrvixRPC::Callback{this, [this](Ref<HashMap> answer) { _answer = answer; }})));
    // The follow-up depends on _answer, so it is created when the sequence gets here and not while
    // the steps are being built.
    steps->appendAsyncTask({this, &BuddyStrikeMiniGameTask::updateViewOnNewVictim});
    steps->appendClipPlay(_mainView, "#ReplaceVictim_End");
    steps->appendMethod({this, &BuddyStrikeMiniGameTask::setChoosing, true});
    steps->execute();
}

// Returns what has to happen between the two halves of the transition. A rejection gives a popup,
// and an unusable answer gives an empty sequence that leaves the view as it was. A victim without
// buddies counts as unusable, since nobody could be attacked. Otherwise the victim and the buddies
// are taken over.
Ref<ITask> BuddyStrikeMiniGameTask::updateViewOnNewVictim()
{
    if (_answer && !_answer->getValue("rejectReason").isNull())
        return make<RaraClipPopup>(_mainView->pak()->createRaraClipInstance("Replace_Rejected_Popup"))
            ->transparentDimmer();
    auto steps = createSteps();
    auto next = _answer ? _answer->getValue("miniGame").as<BuddyStrikeMiniGameData>() : nullptr;
    if (!next || !next->victim || presentIn(next->attackedMirtaz).empty())
        return steps;

    // Just these two values are copied; the session id and both player lists remain those of the
    // running game.
    _data->victim = next->victim;
    _data->attackedMirtaz = next->attackedMirtaz;
    Text before = _backgroundPakUrl;
    computeBackgroundPakUrl();
    // The old background leaves the view before its media are released, and the new one must be
    // ready on the GPU before initVictim shows it. If both victims share a package, it stays
    // loaded.
    if (_backgroundPakUrl != before) {
        GuiUtils::removeAll(_mainView->fishRaraClip("backgroundHolder"));
        RaraPakLibrary::disposeLibraryMedia(before);
        steps->appendTask(make<RaraPakAvailabilityTask>(_backgroundPakUrl, AvailabilityLevel::GPU));
    }
    steps->appendMethod({this, &BuddyStrikeMiniGameTask::initVictim});
    return steps;
}

BuddyStrikeMiniGameTask_HookMenu::BuddyStrikeMiniGameTask_HookMenu(Ref<BuddyStrikeMiniGameTask> task, Ref<Container>)
{
    // Text that is not a number is sent as player id 0. The request takes the same route as a
    // chosen friend, including the check of _isChoosing.
    InputDialog::showDialogNumeric("Player Id to attack", "",
        {task, [task](Text id) { task->replaceVictim(NumberUtils::parseNumber(id, 0), "Friends"); }});
}

// ---- The attack ----

void BuddyStrikeMiniGameTask::onAttackedBuddySelected(Ref<SmartButton> button)
{
    if (!_isChoosing)
        return;
    // Blocks a second click from here on, so one game sends one attack.
    setChoosing(false);
    _answer = nullptr;
    _chosenView = button->raraClip()->getClientProperty("attackedBuddyView").as<RaraClip>();
    auto moves = make<TaskRace>();
    for (auto view : _buddyViews)
        moves->appendClipPlay(view, view == _chosenView ? "#Selected" : "#NotSelected");
    // The index counts from 0 among the visible buddies: choosing the second one plays
    // "#Center_1".
    moves->appendClipPlay(_attackedMirtaz, Text("#Center_") + _buddyViews->indexOf(_chosenView));

    // Kept in a field because grantImpl credits the coins with reference to this request.
    _request = make<GenericData>()
                   ->add("sessionId", _data->sessionId)
                   ->add("buddy", button->raraClip()->getClientProperty("buddy"));
    auto attack = make<OrvixRPC>("buddyStrikeFacade", "attemptBuddyStrike", _request,
        OrvixRPC::Callback{this, [this](Ref<HashMap> answer) { _answer = answer; }});
    // The first callback feeds the running sequence. This one covers an answer that arrives after
    // the game has already been granted.
    attack->addCallback({lasting(this), &BuddyStrikeMiniGameTask::onLateAnswer});
    auto steps = createSteps();
    steps->appendTask(moves);
    steps->appendClipPlay(_mainView, "#AttackedBuddySelected_Start");
    steps->appendTask(make<OrvixRpcTask>(attack));
    steps->appendMethod({this, &BuddyStrikeMiniGameTask::onResponse});
    steps->execute();
}

// Runs for the attack's answer in general, but does nothing while the game is not yet granted,
// since onResponse handles that case. After an early grant the win was still unknown, so the
// prized game is paid here and the server is asked about the coins.
void BuddyStrikeMiniGameTask::onLateAnswer(Ref<HashMap> answer)
{
    if (!isGranted())
        return;
    payUnseen(answer->getValue("prizedMiniGame").as<MiniGameData>());
    CoinLedger::askServer();
}

void BuddyStrikeMiniGameTask::onResponse()
{
    if (!_answer)
        return gotoError();
    // Stored before the outcome is examined, so an attack that meets a shield also passes on its
    // challenges.
    if (auto challenges = _answer->getValue("challengeDataList").as<ChallengeDataList>())
        ChallengePm::instance->challengesWaitingToProcessInSpin = challenges;
    auto reason = _answer->getValue("rejectReason").to<Text>();
    // No reason for rejection means a hit. A shield is a regular outcome with its own prize, while
    // other reasons end in the error message.
    _isHit = reason.isNull();
    if (!_isHit && reason != SHIELD) {
        DebugMessagePopup::showSmallPopup("Error - " + reason);
        return gotoError();
    }
    _prize = _answer->getValue("prizedMiniGame").as<MiniGameData>();
    // A hit and a shield read different keys. A shield with a "consolationPrize" of 1000 gives a
    // win of 1000; a missing key or a value that is not finite gives 0.
    double coins = _answer->getValue(_isHit ? "winPrize" : "consolationPrize", 0).toNumber();
    _winAmount = std::isfinite(coins) ? coins : 0;
    runResponseTask();
}

void BuddyStrikeMiniGameTask::runResponseTask()
{
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#AttackedBuddySelected_End");
    if (_isHit)
        steps->appendClipPlay(_chosenView, "#Attacked");
    else
        steps->appendClipPlay(_mainView->fishRaraClip("shield"), "#Show");
    steps->appendMethod({this, &BuddyStrikeMiniGameTask::fillEndPanel});
    steps->appendClipPlay(_mainView, "#End");
    steps->appendTask(clickOn("collectWinPrizeButton"));
    if (_prize) {
        // Listening starts before the prize's task is created, so its start cannot be missed.
        MiniGameTaskUtils::MiniGameStarted()->add(this, &BuddyStrikeMiniGameTask::onMiniGameStarted);
        steps->appendAsyncTask({this, &BuddyStrikeMiniGameTask::createPrizeTask});
        steps->appendFrameDelay(2000);
    } else {
        steps->appendMethod({this, &BuddyStrikeMiniGameTask::payWithFlight, Text("winPrizeLauncher")});
        steps->appendClipPlay(_mainView, "#Outroduction");
    }
    steps->appendMethod({this, &BuddyStrikeMiniGameTask::finish});
    steps->execute();
}

Ref<ITask> BuddyStrikeMiniGameTask::createPrizeTask()
{
    // Tells grantImpl that the prize now runs as a game of its own. Until this step is reached, an
    // early end still treats it as unplayed.
    _isPrizePlayed = true;
    return MiniGameTaskFactory::createMiniGamePopupOrTask("BuddyStrikeMiniGameTask", _prize);
}

void BuddyStrikeMiniGameTask::fillEndPanel()
{
    // Moves to the frame first so that the panel can be filled there; the sequence plays "#End"
    // afterwards.
    _mainView->gotoAndStopIfExists("#End");
    auto panel = _mainView->fishRaraClip("endPanel");
    for (auto [name, isShown] : {std::pair{"strike_message", _isHit}, {"shield_message", !_isHit}}) {
        ContainerUtils::setVisible(panel, name, isShown);
        if (auto message = as<ITextField>(panel->fishSmartTextField(name)))
            message->setText(replaceFirstName(message->text()));
    }
    ClipUtils::fishAndStop(panel, "messageClip", _isHit ? "#Strike" : "#Shield");
    ContainerUtils::updateSmartTextFieldNumber(panel, "winPrizeLabel", _winAmount);
    // With a prized game the panel shows neither the message clip nor the amount.
    ContainerUtils::setVisible(panel, "messageClip", !_prize);
    ContainerUtils::setVisible(panel, "winPrizeLabel", !_prize);
    showPicture(panel, _data->victim->profileImageUrl);
    if (auto button = panel->fishSmartButton("bragButton")) {
        button->setResponsive(true);
        button->clicked()->add(this, &BuddyStrikeMiniGameTask::onBragClicked);
    }
}

void BuddyStrikeMiniGameTask::onMiniGameStarted(Ref<MiniGameData> started)
{
    // The signal also reports other mini-games. The view is hidden and its sound stopped just for
    // the prize, and not before the prize has really started.
    if (started != _prize)
        return;
    if (_ambient)
        _ambient->stop();
    _mainView->setVisible(false);
}

// Shows the error message and then completes the game, so a failed call does not leave the player
// stuck. The first step ends the waiting animation that a selected buddy has started.
void BuddyStrikeMiniGameTask::gotoError()
{
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#AttackedBuddySelected_End");
    steps->appendClipPlay(_mainView->fishRaraClip("errorMessage"), "#Show");
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &BuddyStrikeMiniGameTask::finish});
    steps->execute();
}

void BuddyStrikeMiniGameTask::onBragClicked()
{
    // Ignores further clicks until the answer has come. That callback also runs after a failure,
    // so the controls return in either case.
    if (std::exchange(_isBragging, true))
        return;
    ResponsiveByCommand::disableResponsiveMain();
    auto text = [this] {
        return replaceFirstName(localized(
            _isHit ? "brag_text_strike" : "brag_text_shield", "I just striked " + _data->victim->firstName + "!"));
    };
    brag("strike", {this, text}, {this, [this] {
                                      _isBragging = false;
                                      ResponsiveByCommand::enableResponsiveMain();
                                  }});
}

// Settles one of four cases. A prize that has not started is handed on as unplayed, and one that
// has started adds nothing here. Without a prize, the win is credited if an attack was sent; if
// none was sent, there is nothing to credit.
void BuddyStrikeMiniGameTask::grantImpl()
{
    if (_prize && !_isPrizePlayed)
        _unplayedPrize = _prize;
    else if (!_prize && _request)
        addCoinsOf(_request, _winAmount);
}

void BuddyStrikeMiniGameTask::finish()
{
    // Cleanup comes first, because listeners of the completion may already end this task.
    dispose();
    dispatchComplete();
}

// Can run twice, from finish() and from the stage listener. The sound is taken out of its field
// and the list is emptied, so a second run finds neither. It also turns the controls back on,
// which setChoosing(false) has left off after an attack.
void BuddyStrikeMiniGameTask::dispose()
{
    ResponsiveByCommand::enableResponsiveMain();
    PhotoCache2()->dispose();
    MiniGameTaskUtils::MiniGameStarted()->remove(this, &BuddyStrikeMiniGameTask::onMiniGameStarted);
    if (auto ambient = std::exchange(_ambient, nullptr))
        ambient->stop();
    while (!_usedBackgrounds->isEmpty())
        RaraPakLibrary::disposeLibraryMedia(_usedBackgrounds->pop());
}
