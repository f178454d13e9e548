#include "HostGame.h"

#include "ConnectionType.h"
#include "platform/log/Log.h"

HostGame& HostGame::the()
{
    static auto& game = *new HostGame;
    return game;
}

HostGame::HostGame()
    : isTester([] { return false; }), playerId([] { return Text(""); }), payCoins([] {}),
      showProblem([](Text problem) { Log("HostGame").error("{0}", problem); }),
      connectionType([] { return ConnectionType::unknown.ref(); }), callSent([] {}), callEnded([] {}),
      keepsJson([] { return false; }), keepJson([] {}), handleCallError([] { return false; }), callFailed([] {})
{
}
