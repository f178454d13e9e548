// Unusual ways into a slot room.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Scheduled.h"
#include "sample/server/slots/Machine.h"

namespace sample {

// A player who has never spun starts in this room.
SHARE("login", "tutorial room") { answer["tutorialRoomId"] = game.machines().front().roomId; }

SCENE("tutorial", "A new player begins in a room, and gets hints about the game")
{
    setLevel(game, 1, 0);
    becomeBeginner(game);
    // Only the first spin takes this wish. Once the list is empty, results are drawn without one.
    game.player["prepared"] = Json::array({"Medium"});
}

static void spinInFish(Game& game, const char* wish)
{
    // Replaces the list, so that this wish is at its front when dealNext() takes one for the spin
    // below.
    game.player["prepared"] = Json::array({wish});
    game.call("roomFacade.performSpin", {{"roomId", game.machine("Fish").roomId}, {"totalBet", 2000}});
}

SCENE("free-spins-won", "The player left Fish right after winning free spins") { spinInFish(game, "freeSpins"); }

SCENE("free-spins-begun", "The player left Fish in the middle of free spins")
{
    // The free spins must be in the room's state first. While some remain, spin() plays the next
    // calls as free spins at the bet of the paid spin, and ignores the 2000 sent with them.
    game.enterScene("free-spins-won");
    spinInFish(game, "win");
    spinInFish(game, "loss");
}

SCENE("room-news", "The machine VezirUV begins with a popup with news, and has a badge next to its reels")
{
    int room = game.machine("VezirUV").roomId;
    // A reference, since the entries must land in the player's data and not in a copy.
    Json& all = game.player["lobby"]["scheduled"];
    all.push_back(scheduled("410", 1801, "ApplicationPopup", "slot-skins/room-news",
        {{"roomId", room}, {"scheduling", "EveryTime"}, {"events", {"LoginToRoom"}}}));
    all.push_back(scheduled("406", 1802, "RoomDynamicAsset", "slot-skins/room-badge", {{"roomId", room}}));
}

} // namespace sample
