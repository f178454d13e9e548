/*
 * Runs the rounds of the game: offerRound() enables the buttons, bet() sends the choice,
 * onResponse() turns the card, and onCardTurned() shows the outcome, then offers another round or
 * asks to close. The new win is stored when the response arrives, but tellRoom() passes it on
 * after the card is turned, so that the room doesn't give the outcome away. If the popup closes in
 * the middle of a round, onResponse() and popupHidden() tell the room instead.
 */
#include "v00/ui/slot/features/doubleup/DoubleUpPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/lazy/LazyFeature.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotMessageAreaMessagesHelper.h"
#include "v00/ui/slot/features/doubleup/DoubleUpPm.h"
#include "v00/ui/slot/features/doubleup/DoubleUpSpin.h"

static void playSound(const char* name)
{
    RaraPakLibrary::playSoundSafely(Text("com.orvanta.doubleup.sounds.") + name);
}

DoubleUpPopup::DoubleUpPopup(int roomId, double winSoFar) : _roomId(roomId), _winSoFar(winSoFar) {}

void DoubleUpPopup::showImpl()
{
    // Opening this popup has cut short the display of the win.
    tellRoom();
    initOnFeatureLoaded(LazyFeature::DoubleUp, {this, &DoubleUpPopup::init});
}

void DoubleUpPopup::init()
{
    // The room was left, or its next spin begun, while this loaded.
    auto room = SlotRoomManager::instance;
    if (!room || !room->isMainGameStateIdle() || room->currentRoomState()->spinData->winSoFar != _winSoFar)
        return closePopup();
    popup = GuiUtils::createClip("com.orvanta.doubleup.DoubleUpPopup");
    _card = popup->fishRaraClip("card");
    _winAmount = TickupHelper::initTextField(popup, "winSoFarLabel", _winSoFar);
    auto listen = [this](Text name, Function<void()> onClicked) {
        _buttons->push(popup->fishSmartButton(name));
        _buttons->last()->clicked()->add(onClicked);
    };
    // The order matters: bet() finds the red button at index 0 and the black one at index 1.
    listen("redButton", {this, &DoubleUpPopup::bet, true});
    listen("blackButton", {this, &DoubleUpPopup::bet, false});
    listen("collectButton", {this, [this] { popupCloseRequest(); }});
    offerRound();
}

void DoubleUpPopup::offerRound()
{
    _card->gotoAndStopFrame(0);
    // Shows what a right guess would bring: a win of 500 shows 1000.
    ContainerUtils::updateSmartTextFieldNumber(popup, "doubledLabel", 2 * _winSoFar);
    setButtonsEnabled(true);
}

void DoubleUpPopup::setButtonsEnabled(bool enabled)
{
    for (auto button : _buttons)
        button->setEnabled(enabled);
}

void DoubleUpPopup::bet(bool onRed)
{
    _betOnRed = onRed;
    // From here until the card is turned, the back button and the close key don't close the popup.
    _isCardHidden = true;
    setButtonsEnabled(false);
    // The chosen button keeps its colour.
    auto chosen = (*_buttons)[onRed ? 0 : 1];
    chosen->setEnabled(true);
    chosen->setResponsive(false);
    _card->gotoAndPlay("#Waiting");
    // Listens before sending, so that the answer can't be missed, and once, because a bet gets one
    // response.
    DoubleUpPm::instance->spinResponse()->addOnce(this, &DoubleUpPopup::onResponse);
    DoubleUpPm::instance->makeBet(_roomId, onRed);
}

// Also called if the popup was closed in the meantime.
void DoubleUpPopup::onResponse(Ref<DoubleUpSpinResponse> response)
{
    // Checked before the amounts are read, because this object holds NaN, which would otherwise
    // become the win.
    if (response == DoubleUpSpinResponse::RPC_ERROR()) {
        SlotRoomSignals::instance->doubleUpButtonVisibilityRequest()->dispatch(false);
        if (!isClosing())
            closePopup();
        return;
    }
    _winSoFar = response->winSoFar;
    // A closing popup turns no card, so the room learns the new win at once.
    if (isClosing())
        return tellRoom();
    playSound("Card");
    ClipUtils::gotoAndPlay(
        _card, response->isWin == _betOnRed ? "#Red" : "#Black", {this, &DoubleUpPopup::onCardTurned});
}

void DoubleUpPopup::onCardTurned()
{
    // _isCardHidden stays true here, which makes popupHidden() tell the room.
    if (isClosing())
        return;
    _isCardHidden = false;
    tellRoom();
    _winAmount->tickup(_winSoFar, 0.4);
    bool isWon = _winSoFar > 0;
    playSound(isWon ? "Won" : "Lost");
    ClipUtils::gotoAndPlay(
        popup->fishRaraClip("outcome"), isWon ? "#Won" : "#Lost", {this, [this, isWon] {
                                                                       if (!isClosing())
                                                                           isWon ? offerRound() : popupCloseRequest();
                                                                   }});
}

// Updates the balance, the message area and the double-up button to the current win.
void DoubleUpPopup::tellRoom()
{
    // Comes before the checks below, so that the balance is brought up to date even if the room
    // was left or is spinning again.
    UserPm::instance->updateVisualBalanceFromModel();
    auto room = SlotRoomManager::instance;
    // During another spin the room's data must not be overwritten with this win.
    if (!room || !room->isMainGameStateIdle())
        return;
    // init() compares this value with the popup's win, so it must follow the win for the popup to
    // open again.
    room->currentRoomState()->spinData->winSoFar = _winSoFar;
    auto strip = room->slotMainStage()->slotMessageArea();
    strip->setWinAmount(_winSoFar);
    if (_winSoFar > 0)
        return;
    strip->messagesHelper()->setNoWinMessage();
    room->signals()->doubleUpButtonVisibilityRequest()->dispatch(false);
}

void DoubleUpPopup::popupHidden()
{
    // The card wasn't turned, so onCardTurned() hasn't told the room. If the response is still on
    // its way, this passes on the win from before the bet, and onResponse() corrects it later.
    if (_isCardHidden)
        tellRoom();
    _winAmount = DestroyUtils::destroy(_winAmount);
    DestroyUtils::destroyAll(_buttons);
    _buttons->clear();
    _card = nullptr;
}
