/*
 * Fills a popup from the player's score: the next level, the reward, the distance to it and the
 * next room to unlock. showImpl() creates the clip, writes the numbers and starts to load the
 * room's logo, and popupHidden() ends that load. While the logo is in use, its pak is registered
 * with RaraPaksGC under this popup, so add() and remove() must stay paired.
 */
#include "ui/user/UserXpInfoPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "data/lobbylist/LobbyList.h"
#include "data/user/Economy.h"
#include "pm/LobbyPm.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/RaraPaksGC.h"

UserXpInfoPopup::UserXpInfoPopup(
    Ref<Economy> economy, Ref<UserPm> userPm, Ref<LobbyPm> lobbyPm, Ref<RaraClip> component)
    : _economy(economy), _userPm(userPm), _lobbyPm(lobbyPm), _component(component)
{
    _closePopupOnBackButton = true;
    modal = false;
    disableAnimation = true;
    _isDisposingRaraPakMedia = false;
}

void UserXpInfoPopup::showImpl()
{
    popup = GuiUtils::createClip("com.orvanta.topbar.UserXpInfoPopup");
    // Otherwise, the popup could take the mouse events from the button that keeps it open.
    popup->setTouchable(false);
    // The holder marks a position. computePopupLocation() still reads it while it is hidden.
    ContainerUtils::hideObject(_component, "popupLocationHolder");

    double score = _userPm->userScore();
    auto level = _economy->findLevel(score);
    auto next = _economy->findNextLevel(score);
    // If the current level is also the last one, both max bets are equal, and the panel without a
    // max bet is chosen.
    if (!next)
        next = _economy->findLastLevel();
    ClipUtils::fishAndStop(
        popup, "panelsHolder", next->maxTotalBet > level->maxTotalBet ? "#WithMaxBet" : "#WithoutMaxBet");
    showNumber("lblLevelUpNewMaxBet", next->maxTotalBet);
    showNumber("lblNextLevelNumber", next->levelNumber);
    showNumber("lblLevelUpBalanceReward", level->bonusPayout());
    // With 1200 points needed and a score of 1150, this shows 50. A score above 1200 shows 0, not
    // a negative distance.
    showNumber("lblLevelUpDistance", std::max(level->scoreNeededToComplete - score, 0.));
    showNextRoom(level->levelNumber);
    showPopupOnStage();
}

void UserXpInfoPopup::showNextRoom(int levelNumber)
{
    auto entry = _lobbyPm->findRoomLobbyEntryAfterLevel(levelNumber);
    auto room = entry ? entry->room() : nullptr;
    auto holder = popup->fishRaraClip("slotLogoPlaceHolder");
    // On this path `_logoLoader` stays null, which popupHidden() accepts.
    if (!room || !holder) {
        ContainerUtils::hideObject(popup, "downPanel");
        return;
    }
    _logoLoader = room->getRoomSymbolMediaLoaderTask(holder, RoomSymbolType::Square);
    RaraPaksGC::add(_logoLoader->pakName(), this);
    _logoLoader->execute();
    // A room that opens at level 12 shows 3 to a player at level 9.
    showNumber("lblSlotUnlockDistance", entry->minimumXpLevelNumber - levelNumber);
}

void UserXpInfoPopup::showNumber(Text name, double number)
{
    ContainerUtils::updateSmartTextField(popup, name, NumberFormatUtils::formatNumber(number));
}

std::optional<Point> UserXpInfoPopup::computePopupLocation()
{
    auto holder = _component->fish("popupLocationHolder");
    return StageHelper::localToVirtual(_component, holder ? GuiUtils::location(holder) : Point());
}

void UserXpInfoPopup::popupHidden()
{
    // The field is emptied first, so a second call finds no loader and can't remove the pak twice.
    auto loader = std::exchange(_logoLoader, nullptr);
    if (!loader)
        return;
    RaraPaksGC::remove(loader->pakName(), this);
    loader->cancel();
}
