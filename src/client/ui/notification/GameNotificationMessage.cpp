/*
 * Runs the life of a notification panel and defines two kinds, a match invitation and a match
 * result. Once the package is loaded and uploaded, show() creates the view and runs a sequence
 * that lets the panel appear, wait, disappear and be removed. The wait ends when the signal passed
 * to onMessageFullyVisible() is dispatched, by a timer in the base class and by an answer or the
 * close button in the two kinds. dispose() has to come last, because the view draws with the
 * package's textures.
 */
#include "ui/notification/GameNotificationMessage.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchInvitation.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/MatchTrackingPm.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/matches/MatchPanels.h"
#include "ui/notification/GameNotificationMessageService.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"

// ---- A notification ----

static Error abstractMethod(const char* name) { return Error(Text("Abstract method: ") + name + " of a notification"); }

// Each kind of notification has to override these three methods. The base versions throw as soon
// as they are called.
Ref<ITask> GameNotificationMessage::getLoadTask() { throw abstractMethod("getLoadTask"); }
Ref<RaraPak> GameNotificationMessage::getLibrary() { throw abstractMethod("getLibrary"); }
void GameNotificationMessage::initView() { throw abstractMethod("initView"); }

void GameNotificationMessage::loadToGpu() { getLibrary()->synchedUploadToGPU(false); }

void GameNotificationMessage::dispose()
{
    if (auto library = getLibrary())
        library->disposeAllTexturesFromGPU();
}

void GameNotificationMessage::createView(Text linkage)
{
    _view = GuiUtils::createClip(linkage);
    scaleForPlatform(_view);
}

void GameNotificationMessage::showPlayer(Text labelName, Text playerName, Text profileImageUrl)
{
    // A missing name becomes an empty text before it is converted to upper case. The picture is
    // optional: a view without a "profileImage" clip shows only the name.
    ContainerUtils::updateSmartTextField(_view, labelName, Text(playerName.orEmpty()).toUpper());
    if (auto holder = _view->fishRaraClip("profileImage"))
        profilePicturesCache->setOrLoad(holder, profileImageUrl);
}

void GameNotificationMessage::show(Ref<Signal<>> completeSignal, Ref<Container> container)
{
    // The cache has to exist before initView() runs, because both kinds call showPlayer() from
    // there, which uses it.
    profilePicturesCache = make<ProfilePicturesCache>(10, "Game Notifications");
    initView();
    // Remembers the scale that createView() has set, before onResize() changes it. Each later
    // resize starts from this value, so the factors don't accumulate.
    _scale = _view->scaleX();
    container->addChild(_view);
    DisplayObjectMover::moveToStage(_view);
    StageHelper::resize()->add(this, &GameNotificationMessage::onResize);

    auto steps = make<TaskSequence>(nullptr, completeSignal);
    // A failed step must not stop the sequence. Otherwise, removeView() would not run, and whoever
    // waits for `completeSignal` would not hear that the panel is gone.
    steps->setSkipsFailures(true);
    steps->appendTask(ClipUtils::getVisibilityTask(_view, true, true));
    steps->appendAsyncMethod({this, &GameNotificationMessage::onMessageFullyVisible});
    steps->appendTask(ClipUtils::getVisibilityTask(_view, false, true));
    steps->appendAsyncMethod({this, &GameNotificationMessage::afterHidingMessage});
    steps->appendMethod({this, &GameNotificationMessage::removeView});
    steps->execute();
}

// Moves the panel to the top bar again. Otherwise, it could be out of reach after the device was rotated.
void GameNotificationMessage::onResize()
{
    auto place = [this] {
        auto topBar = TopBarViewHelper::getInstance();
        // This runs 100 ms after the resize. The panel may have been removed in the meantime, and
        // then it has no parent to convert the position for.
        if (!_view->parent() || !topBar || !topBar->view())
            return;
        auto bar = topBar->view();
        // Gives the panel the size it would have inside the bar, although its parent may be scaled
        // differently. With _scale 0.5, a bar at 0.8 and a parent at 1.6, the result is 0.5 * 0.8
        // / 1.6 = 0.25. On the screen, that is 0.25 * 1.6 = 0.4, the same as 0.5 * 0.8.
        double scale = _scale * GuiUtils::getRealScaleX(bar) / GuiUtils::getRealScaleX(_view->parent());
        GuiUtils::setLocation(_view, GuiUtils::convertPoint(bar, _view->parent()));
        _view->setScaleX(scale);
        _view->setScaleY(scale);
    };
    TimeoutHelper::invokeLater({this, place}, 100);
}

// Undoes what show() has set up. `_view` itself stays set, because a delayed call from onResize()
// may still ask for its parent.
void GameNotificationMessage::removeView()
{
    StageHelper::resize()->remove(this, &GameNotificationMessage::onResize);
    profilePicturesCache = DestroyUtils::destroy(profilePicturesCache);
    _view->removeFromParent();
}

void GameNotificationMessage::onMessageFullyVisible(Ref<Signal<>> completeSignal)
{
    TimeoutHelper::invokeLater(completeSignal->dispatcher(), delayInMillis());
}

static Ref<ITask> loading(const Ref<LazyFeature>& feature)
{
    return RaraPakAvailabilityTask::getTaskRace(feature->urlsAsStrings(), AvailabilityLevel::GPU);
}

// Finds the package by the feature's URL. getLoadTask() and getLibrary() of a kind must name the
// same feature, or the package found here would not be the one that was loaded.
static Ref<RaraPak> packageOf(const Ref<LazyFeature>& feature)
{
    return RaraPakLibrary::getLibrary(feature->featureUrl()->url);
}

// ---- An invitation ----

using Invitation = GameNotificationMessage_FriendMatchInvitation;

Ref<ITask> GameNotificationMessage_FriendMatchInvitation::getLoadTask()
{
    return loading(LazyFeature::OrvixMatchesNotification_FriendMatchInvitation);
}

Ref<RaraPak> GameNotificationMessage_FriendMatchInvitation::getLibrary()
{
    return packageOf(LazyFeature::OrvixMatchesNotification_FriendMatchInvitation);
}

void GameNotificationMessage_FriendMatchInvitation::initView()
{
    createView("com.orvanta.matches.notifications.FriendInviteMatch");
    _rejectButton = _view->fishSmartButton("rejectButton");
    _acceptButton = _view->fishSmartButton("acceptButton");
    showPlayer("playerNameLabel", _invitation->opponentName, _invitation->opponentProfileImageUrl);
}

void GameNotificationMessage_FriendMatchInvitation::onMessageFullyVisible(Ref<Signal<>> completeSignal)
{
    // reject() may have been called while the panel was still appearing. At that time, answer()
    // had no signal to dispatch, and it ignores later calls, so the panel would stay forever if it
    // weren't hidden here.
    if (_isAnswered)
        return completeSignal->dispatch();
    _hideNotificationSignal = completeSignal;
    _acceptButton->clicked()->addOnce(this, &Invitation::accept);
    _rejectButton->clicked()->addOnce(this, &Invitation::reject);
}

void GameNotificationMessage_FriendMatchInvitation::accept()
{
    MatchSoundPlayer::play(MatchSoundRole::AcceptInvitation);
    answer(true);
}

void GameNotificationMessage_FriendMatchInvitation::answer(bool accepted)
{
    // Only the first answer counts. If the player accepts and reject() is called afterwards, the
    // invitation remains accepted and the listeners aren't notified again.
    if (std::exchange(_isAnswered, true))
        return;
    GameNotificationMessageService::instance->removeGameNotificationMessage(this);
    // The buttons are still null if the invitation is rejected before initView() has run, for
    // example while it waits in the queue.
    for (auto& button : {_acceptButton, _rejectButton})
        if (button)
            button->clicked()->removeAll();
    // Has to be set before the dispatch, because listeners get this object and can ask it for the
    // answer. The hide signal is null if the panel isn't fully visible yet.
    _isInvitationAccepted = accepted;
    _actionSignal->dispatch(Ref(this));
    if (_hideNotificationSignal)
        _hideNotificationSignal->dispatch();
}

// ---- The end of a match ----

Ref<ITask> GameNotificationMessage_MatchEnded::getLoadTask()
{
    return loading(LazyFeature::OrvixMatchesNotification_MatchEnded);
}

Ref<RaraPak> GameNotificationMessage_MatchEnded::getLibrary()
{
    return packageOf(LazyFeature::OrvixMatchesNotification_MatchEnded);
}

void GameNotificationMessage_MatchEnded::initView()
{
    createView("com.orvanta.matches.notifications.MatchEnded");
    auto opponent = _matchData->getOpponent();
    showPlayer("playerName", opponent->playerName, opponent->profileImageUrl);
    // At most one of the three clips is visible. If there is no result, all of them are hidden.
    auto result = _matchData->matchUserResult;
    ContainerUtils::setVisible(_view, "tie", result == MatchUserResult::Tie);
    ContainerUtils::setVisible(_view, "playerWon", result == MatchUserResult::Win);
    ContainerUtils::setVisible(_view, "playerLost", result && result->isOpponentWin());
    ContainerUtils::updateSmartTextField(_view->fishRaraClip("playerWon"), "winAmount",
        NumberFormatUtils::formatNumber(_matchData->getAppUser()->matchWinAmount));
}

void GameNotificationMessage_MatchEnded::onMessageFullyVisible(Ref<Signal<>> completeSignal)
{
    // The match is acknowledged as soon as the panel is fully visible, without waiting for the
    // close button.
    MatchTrackingPm::instance->acknowledgeMatch(_matchData->matchId);
    _completeSignal = completeSignal;
    auto button = _view->fish("closeButton");
    // Depending on the art, the close button is a clip, which needs a SmartButton around it, or
    // another display object, which only offers the plain click event.
    if (auto clip = as<RaraClip>(button))
        SmartButton::fromClip(clip)->clicked()->add(this, &GameNotificationMessage_MatchEnded::onClose);
    else
        button->addEventListener("click", {this, &GameNotificationMessage_MatchEnded::onClose});
}

void GameNotificationMessage_MatchEnded::onClose()
{
    // The listener stays attached while the panel disappears, so a second click can arrive. Taking
    // the signal out of the field makes sure that it is dispatched only once.
    if (auto signal = std::exchange(_completeSignal, nullptr))
        signal->dispatch();
}
