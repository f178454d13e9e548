// Plays with a few spoiled answers, which SEED selects. tools/spoil tries all of them.

#include "tests/journeys/AnswerSpoiler.h"
#include "tests/journeys/Journey.h"

TEST_F(Journey, ThePlayerReachesTheLobbyAfterASpoiledAnswer)
{
    const double chance = 0.001;
    spoiler->tryAFew(std::getenv("SEED") ? std::stoull(std::getenv("SEED")) : 1, chance);
    start();
    waitForLobby();
    enter("VezirUV");
    spin();
    leave();
    RecordProperty("spoiled answers", spoiler->tried);
}
