/*
 * Runs a bonus game in which the player opens boxes level by level while the server decides what
 * each one holds. executeImpl() shows the start popup for a new game, or goes straight to the
 * board. A click runs choose(), which sends a request through the model; the response replaces the
 * game in the room state, and onAnswered() redraws the boxes from it. After a pause, showLevel()
 * either prepares the next choice or shows the end popup, whose button completes the task. The
 * container has to be set before the task is executed.
 */
#include "v00/ui/slot/bonusGames/LuckyBoxMediator.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "gameBase/RoomContextBase.h"
#include "pm/KeyedCollection.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/data/slot/bonusGames/LuckyBoxGame.h"
#include "v00/data/slot/rooms/MachineRoomStates.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/bonusGames/BonusGameComponentHolder.h"
#include "v00/ui/slot/bonusGames/BonusGameHandler.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

constexpr int kLookAtBoxMs = 1300;

void LuckyBoxGameCommand::onChooseBoxRequest(Ref<LuckyBoxChooseBoxRequest> request)
{
    send("luckyBoxFacade", "chooseBox", request, LuckyBoxResponse::record().ref());
}

// ---- The model ----

Ref<LuckyBoxGame> LuckyBoxGamePm::game()
{
    auto state = as<NYCRoomState>(slotPm->roomState());
    return state ? state->luckyBoxGame : nullptr;
}

void LuckyBoxGamePm::chooseBox(int boxNumber)
{
    // The exchange sets the flag and yields its old value, so a second call while the flag is set
    // sends nothing.
    if (!std::exchange(_isWaiting, true))
        dispatchMessage(make<LuckyBoxChooseBoxRequest>(boxNumber, slotPm->roomId()));
}

void LuckyBoxGamePm::onResponse(Ref<LuckyBoxResponse> response)
{
    // The new game is stored before takeAnswer() runs, so that code called from there finds the
    // boxes as the server has them. A response without a game leaves the old one in place.
    if (auto state = as<NYCRoomState>(slotPm->roomState()); state && response->luckyBoxGame)
        state->luckyBoxGame = response->luckyBoxGame;
    takeAnswer(response->user);
}

// ---- The game ----

// Returns null if the box hasn't been opened.
static Ref<LuckyBox> openedBox(const LuckyBoxGame& game, int levelNumber, int boxNumber)
{
    // For a level that isn't in the list, the second search gets a null list, so this relies on
    // firstWith() accepting null.
    auto level = firstWith(game.levels, &LuckyBoxLevel::levelNumber, levelNumber);
    return firstWith(level ? level->chosenBoxes : nullptr, &LuckyBox::boxNumber, boxNumber);
}

void LuckyBoxMediator::addGameTo(Ref<RoomContextBase> context)
{
    for (auto record : {BonusGameComponentHolder::record, BonusGameHandler::record, LuckyBoxMediator::record,
             LuckyBoxGamePm::record, LuckyBoxGameCommand::record})
        context->addContextClass(record().ref());
}

void LuckyBoxMediator::executeImpl(Ref<ExecutionContext>)
{
    _winAmount = 0;
    // game() is null if the room state isn't an NYCRoomState or holds no game. The later methods
    // dereference it without a test, so the task has to end here.
    if (!_container || !pm->game())
        return dispatchError("The lucky boxes need a game, and a place on the machine's stage");
    pm->answered->add(this, &LuckyBoxMediator::onAnswered);
    if (!_isNew)
        return showBoard();
    showClip(AssetRole::LuckyBoxStartGamePopup);
    _view->fishSmartButton("okButton")->clicked()->addOnce(this, &LuckyBoxMediator::showBoard);
}

void LuckyBoxMediator::showClip(Text role)
{
    _view = SlotRoomManager::createClip(role, false);
    if (!_view)
        _view = GuiUtils::createClip(openMachineArtPrefix() + role);
    GuiUtils::removeAllAndSet(_container, _view);
}

void LuckyBoxMediator::showBoard()
{
    showClip(AssetRole::LuckyBoxGame);
    _boxes = _view->fishClipsByIndex("box");
    // The position in the list becomes the box number: a click on the fourth clip calls choose(3),
    // and the request carries 3.
    for (int number = 0; number < _boxes->size(); ++number) {
        auto button = SmartButton::fromClip(_boxes[number]);
        button->clicked()->add(this, &LuckyBoxMediator::choose, number);
        button->mouseOver()->add([] { SlotSoundPlayer::instance()->playSound(SlotSoundRole::LuckyBoxMouseOver); });
    }
    showLevel();
}

void LuckyBoxMediator::showLevel()
{
    // This unlocks the boxes. From a click until this point, including the pause after an answer,
    // choose() ignores further clicks.
    _opening = -1;
    if (pm->game()->gameOver)
        return showEnd();
    // The level is copied because an answer may already have moved the game on. If the player
    // opens a box on level 2 and currentLevelNumber becomes 3, onAnswered() still has to look for
    // the box on level 2.
    _shownLevel = pm->game()->currentLevelNumber;
    ContainerUtils::updateSmartTextFieldWithSingleParam(_view, "levelLabel", _shownLevel);
    ContainerUtils::updateSmartTextField(_view, "newsLabel", "Choose a chest");
    showBoxes();
}

void LuckyBoxMediator::showBoxes()
{
    auto game = pm->game();
    for (int number = 0; number < _boxes->size(); ++number) {
        auto box = openedBox(*game, _shownLevel, number);
        auto lid = _boxes[number]->fishRaraClip("lid");
        if (!box || !box->isWin()) {
            lid->gotoAndStop(box ? "#Empty" : "#Closed");
            continue;
        }
        lid->gotoAndPlay("#Win");
        ContainerUtils::updateSmartTextFieldNumber(lid, "prizeLabel", box->winAmount);
    }
    ContainerUtils::updateSmartTextFieldNumber(_view, "winLabel", game->winAmount);
}

void LuckyBoxMediator::choose(int boxNumber)
{
    if (_opening >= 0 || openedBox(*pm->game(), _shownLevel, boxNumber))
        return;
    // Set before the request goes out, because onAnswered() uses it to find the box that was
    // chosen.
    _opening = boxNumber;
    pm->chooseBox(boxNumber);
}

void LuckyBoxMediator::onAnswered()
{
    auto box = openedBox(*pm->game(), _shownLevel, _opening);
    if (!box) {
        // showLevel() comes first because it writes its own text into "newsLabel", which the
        // message then replaces. It also resets _opening, so that the player can choose again.
        showLevel();
        ContainerUtils::updateSmartTextField(_view, "newsLabel", "That didn't work. Please try again.");
        return;
    }
    showBoxes();
    ContainerUtils::updateSmartTextField(_view, "newsLabel", box->isWin() ? "Treasure!" : "Empty");
    if (box->isWin())
        SlotSoundPlayer::instance()->playSound("WinMedium");
    invokeLaterInRoom({this, &LuckyBoxMediator::showLevel}, kLookAtBoxMs);
}

void LuckyBoxMediator::showEnd()
{
    // winAmount() returns this copy, so the result doesn't depend on the room state still holding
    // the game after the popup.
    _winAmount = pm->game()->winAmount;
    showClip(AssetRole::LuckyBoxEndGamePopup);
    ContainerUtils::updateSmartTextFieldNumber(_view, "winLabel", _winAmount);
    _view->fishSmartButton("okButton")->clicked()->addOnce(this, &LuckyBoxMediator::dispatchComplete);
}

void LuckyBoxMediator::dispose()
{
    pm->answered->remove(this, &LuckyBoxMediator::onAnswered);
    _view = nullptr;
    _boxes = nullptr;
    _container = nullptr;
}
