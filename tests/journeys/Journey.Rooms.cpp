// The functions of Journey that deal with rooms and popups.

#include "tests/journeys/Journey.h"

#include "data/lobby/Room.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/LobbyPm.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"

using View = ApplicationGameView;

// Without a slot room there is no state, and the reels then count as standing still.
static bool doReelsTurn()
{
    auto state = SlotRoomManager::instance ? SlotRoomManager::instance->gameState() : nullptr;
    return state && !state->isReadyToSpin();
}

// Broader than doReelsTurn: auto spins and due respins also count, so the short pause between two
// such spins isn't mistaken for the end.
bool Journey::isSpinning()
{
    auto model = SlotMachinePm::instance;
    return doReelsTurn() || (model && (model->isAutoSpinActive() || model->isRespinRequiredByCurrentRoomState()));
}

bool Journey::tapWayOut()
{
    if (!BaseMessagePopup::hasOpenModalWindow())
        return false;
    // Only the popup opened last is tried.
    auto popup = BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip();
    // The order of the names is the order of preference. findAll searches the whole screen, so
    // buttons outside the popup are filtered out, and covered or unresponsive ones give way to the
    // next candidate.
    for (auto* name : {"closeButton", "_smartCloseButton", "collectButton", "okButton", "continueButton", "playButton",
             "startButton"})
        for (auto& button : findAll(name))
            if (auto place = popup && popup->contains(button) ? placeToTap(button) : std::nullopt) {
                tapAt(*place);
                return true;
            }
    return false;
}

void Journey::closePopups()
{
    const double longestPause = 1200, glance = 100;
    // The step of the loop also runs after `continue`, so without a popup calm grows by 100 until
    // it reaches 1200. An open popup sets it back, which catches popups that open one after the
    // other.
    for (double calm = 0, waited = 0; calm < longestPause; calm += glance, waited += glance, wait(glance)) {
        if (!BaseMessagePopup::hasOpenModalWindow())
            continue;
        if (waited > kPatience)
            giveUp("waited in vain for the popups to close");
        calm = 0;
        // Escape is the last resort for a popup without a usable button, tried when waited is
        // 2900, 5900 and so on. The comparison is exact because waited only grows in whole steps
        // of 100.
        if (!tapWayOut() && std::fmod(waited, 3000) == 3000 - glance)
            press("Escape");
    }
}

void Journey::waitForLobby()
{
    waitUntil("the lobby", [] { return View::currentView() == View::Lobby && !ApplicationSplashScreen::instance; });
    closePopups();
}

// Returns as soon as the view isn't the lobby, which may be before the room is shown; enter adds
// that wait. From another room it doesn't go through the lobby first.
void Journey::requestRoom(const std::string& key)
{
    if (View::currentView() != View::Room)
        waitForLobby();
    // A room whose button can't be tapped is entered by a direct login.
    if (canTap("room_" + key))
        tap("room_" + key);
    else
        turn([&] { SharedRoomManager::loginToRoom(LobbyPm::instance->getRoomByUniqueName(key)->id); });
    waitUntil("the way to " + key, [] { return View::currentView() != View::Lobby; });
}

void Journey::waitForRoom()
{
    waitUntil("the room", [] { return View::currentView() == View::Room; });
}

void Journey::enter(const std::string& key)
{
    requestRoom(key);
    waitForRoom();
}

void Journey::beginSpin(const std::string& wish)
{
    // An empty wish leaves the prepared results of the server as they are.
    if (!wish.empty())
        game.player["prepared"] = sample::Json::array({wish});
    waitUntil("the reels to stop", [] { return !doReelsTurn(); });
    // The tap may only shorten the presentation of the last win. So tap again until the server has been asked for a
    // spin. Looking at the reels isn't enough, because a refused spin may stop them in the same frame.
    auto spinsAsked = [this] { return server.timesAsked("roomFacade.performSpin"); };
    int before = spinsAsked();
    // The second tap follows without a pause, later ones come 500 ms apart, so 40 taps take about
    // 20 seconds before the journey gives up.
    for (int touches = 0; !doReelsTurn() && spinsAsked() == before; ++touches, wait(touches > 1 ? 500 : 0)) {
        if (touches == 40)
            giveUp("waited in vain for the reels to turn");
        tap("_spinButton");
    }
    // A refused spin may have ended the loop with the reels at rest, and then the last win may
    // still be shown.
    if (doReelsTurn())
        EXPECT_FALSE(canTap("doubleUpButton") || sees("paylines")) << "the last win is still shown or offered";
}

void Journey::spin(const std::string& wish)
{
    beginSpin(wish);
    waitUntil("the reels to stop", [] { return !doReelsTurn(); });
}

void Journey::leave()
{
    tap("backToLobbyButton");
    waitForLobby();
}
