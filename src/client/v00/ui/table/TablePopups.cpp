/*
 * Runs the dialogs for changing the bet level and for a lost seat. The button opens one level
 * popup at a time and connects its choice directly to the model's changeBetLevel(). The popup
 * loads its art first, then builds a card for each usable level. The kicked-out popup reports its
 * closing through a signal, unless the room is already being destroyed.
 */
#include "v00/ui/table/TablePopups.h"

#include "common/CommonSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/TableRooms.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/table/TablePm.h"

// ---- Bet levels ----

static std::vector<Ref<RoomBetLevel>> betLevelsOfRoom()
{
    // Levels without amounts are left out, because fill() takes the minimum of the list and an
    // empty one has none.
    std::vector<Ref<RoomBetLevel>> levels;
    for (auto& level :
        presentIn(listOf<RoomBetLevel>(SharedRoomManager::instance->room()->getReflectedProperty("betLevels"))))
        if (level->betAmounts && !level->betAmounts->isEmpty())
            levels.push_back(level);
    return levels;
}

TableBetLevelPopup::TableBetLevelPopup(double currentLevelId) : _currentLevelId(currentLevelId)
{
    _closePopupOnBackButton = true;
}

void TableBetLevelPopup::showImpl()
{
    initOnRaraPakInGpu(
        SharedRoomManager::instance->getPakWithPath("bet-level-popup"), {this, &TableBetLevelPopup::init});
}

void TableBetLevelPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.table.BetLevelPopup");
    addPopupClosingListener(TableView::part(popup, "closeButton"));
    auto holder = TableView::part(popup, "levels");
    auto levels = betLevelsOfRoom();
    double room = holder->getClientProperty("width").toNumber(), pitch = holder->getClientProperty("pitch").toNumber();
    double count = double(levels.size());
    for (int i = 0; auto& level : levels) {
        auto card = GuiUtils::createClip("com.orvanta.table.BetLevelCard");
        card->setName(Text("level") + i);
        auto emblem = TableView::part(card, "emblem");
        // Cards beyond the last emblem reuse it: with 3 frames, the fourth card (i = 3) shows
        // frame 2.
        emblem->gotoAndStopFrame(std::min(i, emblem->totalFrames() - 1));
        // Centres the row on the holder's origin. Three cards with a pitch of 200 stand at -200, 0
        // and 200, and two at -100 and 100.
        GuiUtils::addChildAtLocation(holder, card, {(i++ - (count - 1) / 2) * pitch, 0});
        fill(card, level);
    }
    // Shrinks a row that is too wide, but doesn't enlarge a narrow one: 4 cards with a pitch of
    // 200 in a width of 600 get a scale of 0.75.
    holder->setScaleX(std::min(1., room / (count * pitch)));
    holder->setScaleY(holder->scaleX());
}

void TableBetLevelPopup::fill(Ref<RaraClip> card, Ref<RoomBetLevel> level)
{
    double least = std::ranges::min(level->betAmounts->items());
    ContainerUtils::updateSmartTextField(card, "nameLabel", level->displayName);
    ContainerUtils::updateSmartTextFieldNumber(card, "minLabel", least);
    ContainerUtils::updateSmartTextFieldNumber(card, "maxLabel", level->maxTotalBetInGame);
    auto button = card->fishSmartButton("playButton");
    ContainerUtils::setVisible(card, "current", level->id == _currentLevelId);
    button->setVisible(level->id != _currentLevelId);
    // A balance equal to the smallest bet is enough.
    button->setEnabled(least <= UserPm::instance->userBalanceModel());
    button->clicked()->add(this, &TableBetLevelPopup::choose, level->id);
}

void TableBetLevelPopup::choose(double levelId)
{
    closePopup();
    levelChosen->dispatch(levelId);
}

TableBetLevelButton::TableBetLevelButton(Ref<TablePm> driver) : _driver(std::move(driver)) {}

void TableBetLevelButton::process(Ref<RaraClip> mainClip)
{
    _button = button(mainClip, "changeBetLevelButton", {this, &TableBetLevelButton::open});
    _button->setVisible(betLevelsOfRoom().size() > 1);
}

void TableBetLevelButton::destroy()
{
    TableView::destroy();
    // The field is emptied before cancel(), so that the handlers set in open(), which also clear
    // it, can't drop the popup in the middle of the call.
    if (auto popup = std::exchange(_popup, nullptr))
        popup->cancel();
}

void TableBetLevelButton::setEnabled(bool enabled) { enable(_button, enabled); }

void TableBetLevelButton::open()
{
    if (_popup)
        return;
    _popup = make<TableBetLevelPopup>(_driver->betLevelId());
    _popup->levelChosen->addOnce(_driver, &TablePm::changeBetLevel);
    // Either signal has to clear the field, or open() would ignore later clicks.
    _popup->getCompleteSignal()->addOnce(this, [this] { _popup = nullptr; });
    _popup->getErrorSignal()->addOnce(this, [this] { _popup = nullptr; });
    _popup->show();
}

// ---- Losing the seat ----

void TableKickedOutPopup::showImpl()
{
    popup = GuiUtils::createClip("com.orvanta.table.KickedOutPopup");
    addPopupClosingListener(TableView::part(popup, "lobbyButton"));
    CommonSignals::roomDestroying->addOnce(this, &TableKickedOutPopup::onRoomDestroying);
    showPopupOnStage();
}

void TableKickedOutPopup::popupHidden()
{
    // The signal is shared and outlives the popup, so the listener must not stay on it.
    CommonSignals::roomDestroying->remove(this, &TableKickedOutPopup::onRoomDestroying);
    kickOut_BackToLobby->dispatch();
}

void TableKickedOutPopup::onRoomDestroying()
{
    // The listeners are removed before closing, because popupHidden() still dispatches and would
    // otherwise send the player to the lobby while the room is being left.
    kickOut_BackToLobby->removeAll();
    disableAnimation = true;
    closePopup();
}
