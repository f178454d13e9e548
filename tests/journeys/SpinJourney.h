#pragma once

#include "common/utils/ScriptingUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "sample/server/handlers/Economy.h"
#include "tests/journeys/Journey.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

// A journey at a slot machine. The player is at the beginning of a level, so that no level-up interrupts the spins.
struct SpinJourney : Journey {
    static constexpr const char* kWinLabel = "_messageArea/winAmountLabel";
    // A result for the machine "Fish" with three winning lines: five H1, three L2 and three L1.
    static constexpr const char* kThreeLines = "H1,H1,H1,H1,H1\nL2,L2,L2,L3,L5\nL1,L1,L1,L4,H5";

    void sitDownAt(const std::string& key)
    {
        machine = key;
        start();
        game.player["user"]["balance"] = 50'000'000;
        setLevel(game, 80, 0);
        enter(key);
        closePopups();
    }
    void prepare(std::vector<std::string> wishes) { game.player["prepared"] = wishes; }

    static Ref<ISlotRoomManager> room() { return SlotRoomManager::instance; }
    static bool canSpin()
    {
        return room()->gameState()->isReadyToSpin() && room()->slotMainStage()->spinButton()->enabled();
    }
    static bool isInMainGame()
    {
        return SlotView::currentView() == SlotView::Main && !room()->currentRoomState()->freeSpinsData;
    }
    // The server's state of the room.
    sample::Json& state() { return game.player["rooms"][machine]["state"]; }
    double lastWin() { return state()["spinData"]["spinResult"]["winAmount"]; }
    int spinsAsked() { return server.timesAsked("roomFacade.performSpin"); }

    void onHook(Text name, std::function<void(Ref<AspectJoinPoint>)> listener)
    {
        ScriptingUtils::registerAspectInRoomContext(
            name, {clock, [listener](Value point) { listener(point.as<AspectJoinPoint>()); }});
    }

    std::string machine;
};
