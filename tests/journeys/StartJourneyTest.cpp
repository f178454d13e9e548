#include "tests/journeys/Journey.h"

TEST_F(Journey, ThePlayerGetsInOnEveryDevice)
{
    for (auto& each : kDevices) {
        device = each;
        int before = logged("Init Lobby - Completed");
        start();
        waitUntil("the lobby", [&] { return logged("Init Lobby - Completed") > before; });
        wait(2000);
        picture(std::string("after the start on a ") + each.name);
    }
}
