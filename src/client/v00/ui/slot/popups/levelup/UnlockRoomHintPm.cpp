/*
 * Waits after a level-up or a login, then offers the hint again and again until the view has
 * really shown it. A login with a configured hint creates the view and starts the first wait; each
 * level-up starts a new one. While the timer runs, the model checks the delay and the state of the
 * room and dispatches the signal. The view uses the first signals to load its art, and calls
 * onHintShown() once the clip is in its holder, which stops the timer and stores the time for the
 * daily limit.
 */
#include "v00/ui/slot/popups/levelup/UnlockRoomHintPm.h"

#include "GameClock.h"
#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/app/ApplicationLoginResponse.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/log/Log.h"
#include "pm/LobbyPm.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/GameTimer.h"
#include "ui/application/ApplicationPm.h"
#include "ui/common/ClipView.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static constinit Log logger(UnlockRoomHintPm::record);
static constexpr const char* kPakUrl = "gpu/core/slot-skins/unlock-room-hint.starpak";

void UnlockRoomHintPm::destroy()
{
    logger.info("#$# Destroying");
    if (instance == this)
        instance = nullptr;
    // The timer belongs to the application and outlives the room, so it must be told to forget
    // this object.
    stopTicking();
    _view = DestroyUtils::destroy(_view);
}

void UnlockRoomHintPm::onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse>)
{
    auto login = ApplicationPm::instance ? ApplicationPm::instance->applicationLoginResponse() : nullptr;
    _unlockRoomHint = login ? login->unlockRoomHint : nullptr;
    if (!_unlockRoomHint)
        return;
    // A repeated login keeps the view, since a second one would also listen to the signal and show
    // the hint twice.
    if (!_view)
        _view = make<UnlockRoomHintView>(this);
    GameSignals::instance->leveledUp->add(this, &UnlockRoomHintPm::onLeveledUp);
    // Entering the room counts as reaching the level, so the delay starts now.
    onLeveledUp(userPm->levelNumber());
}

void UnlockRoomHintPm::onLeveledUp(int levelNumber)
{
    displayedHintOnCurrentLevel = false;
    levelUpTime = CoreUtils::getTimer2();
    stopTicking();
    // On level 7 this asks for the room that opens on level 8. Without such a room, or within a
    // day of the last hint, the timer stays off until the next level-up or login.
    if (LobbyPm::instance->getRoomOpenOnLevel(levelNumber + 1) && hasEnoughTimePassed())
        GameTimer::instance()->application()->add(this, &UnlockRoomHintPm::onTimerTick);
}

void UnlockRoomHintPm::stopTicking()
{
    GameTimer::instance()->application()->remove(this, &UnlockRoomHintPm::onTimerTick);
}

// The level is part of the key, so a hint shown on level 7 doesn't hold back the one on level 8.
Text UnlockRoomHintPm::storeKey() const { return Text("UnlockRoomHintOnLevel_") + userPm->levelNumber(); }

bool UnlockRoomHintPm::hasEnoughTimePassed() const
{
    try {
        Value shownAt = HostCookieManager::getAppCookie()->read(storeKey());
        // A missing or zero time means that the hint was never shown on this level. Exactly 24
        // hours are enough.
        return !shownAt.toBoolean() || GameClock::instance->nowTime() - shownAt.toNumber() >= DAY_IN_MS;
    } catch (const std::exception& error) {
        logger.error("failed to get UnlockRoomHint cookie data {0}", Error::from(error).stackText());
        // If the cookie can't be read, the hint is left out rather than shown too often.
        return false;
    }
}

void UnlockRoomHintPm::onTimerTick()
{
    // With a delay of 30 seconds and a level reached at 100000 ms, a tick at 129000 gives 99000
    // and returns, while one at 130000 goes on. The factor is a double, so the product can't
    // overflow an int.
    if (!_unlockRoomHint || displayedHintOnCurrentLevel
        || CoreUtils::getTimer2() - _unlockRoomHint->timeAfterLevelUpInSecs * 1000. < levelUpTime)
        return;
    if (auto room = LobbyPm::instance->getRoomOpenOnLevel(userPm->levelNumber() + 1))
        tryToDisplayHint(room);
}

void UnlockRoomHintPm::tryToDisplayHint(Ref<Room> room)
{
    auto match = SlotRoomMatchPm::instance;
    // If the room is busy, nothing is recorded and the timer keeps running, so the next tick tries
    // again.
    if (SlotRoomManager::instance && SlotRoomManager::instance->isMainGameStateIdle()
        && !(match && match->isMatchActiveAndYetCompleted()) && !BaseMessagePopup::hasOpenModalWindow()
        && !ContestHelper::isContestActive())
        _showUnlockRoomHint->dispatch(room);
}

void UnlockRoomHintPm::onHintShown()
{
    displayedHintOnCurrentLevel = true;
    stopTicking();
    HostCookieManager::getAppCookie()->write(storeKey(), GameClock::instance->nowTime());
}

// ---- The view ----

UnlockRoomHintView::UnlockRoomHintView(Ref<UnlockRoomHintPm> model) : _model(model)
{
    model->showUnlockRoomHint()->add(this, &UnlockRoomHintView::onHintDue);
}

void UnlockRoomHintView::destroy()
{
    GuiUtils::removeFromParent(std::exchange(_clip, nullptr));
    DestroyUtils::destroy(_loading);
    if (_hasArt)
        RaraPakLibrary::disposeLibraryMedia(kPakUrl);
}

// Until the art is loaded, the model repeats the signal.
void UnlockRoomHintView::onHintDue(Ref<Room> room)
{
    // Only the first signal starts loading. The task is kept afterwards, which prevents a second
    // load.
    if (!_loading)
        _loading = ClipView::load(kPakUrl, {this, [this] { _hasArt = true; }});
    auto holder = _hasArt ? ContainerUtils::fishClip(ContainerUtils::virtualStage, "unlockRoomHintHolder") : nullptr;
    // Returning without onHintShown() keeps the model's timer running, so a holder that appears
    // later still gets the hint.
    if (!holder)
        return;
    _clip = ClipView::createClip(kPakUrl, "com.orvanta.slots.UnlockRoomHint");
    _clip->setTouchable(false);
    GuiUtils::removeAllAndSet(holder, _clip);
    _clip->gotoAndPlayIfExists("#Show");
    ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, "roomLabel", room->uiDisplayName);
    ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, "levelLabel", _model->userPm->levelNumber() + 1);
    invokeLaterInRoom({this, &UnlockRoomHintView::hide}, _model->unlockRoomHint()->displayTimeInMs);
    // Comes last because it ends the signals: the hint counts for today only after it has been put
    // on the stage.
    _model->onHintShown();
}

void UnlockRoomHintView::hide() { ClipUtils::gotoAndPlay(_clip, "#Hide", GuiUtils::removeFromParentFunction(_clip)); }
