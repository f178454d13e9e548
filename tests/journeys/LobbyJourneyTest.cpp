// The lobby, its pages, and the ways into a room and back.

#include "tests/journeys/Journey.h"

TEST_F(Journey, TheLobbyLeadsIntoARoom)
{
    start();
    waitFor("room_VezirUV");
    wait(1500);
    picture("the lobby");
    tap("room_VezirUV");
    pictures("the way in", 12, 100);
    waitForRoom();
    leave();
    waitFor("room_VezirUV");
}
