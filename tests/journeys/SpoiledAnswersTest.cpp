// Answers with one wrong field, a few of them in each run: SEED chooses. tools/spoil tries all.

#include "tests/journeys/AnswerSpoiler.h"
#include "tests/journeys/Journey.h"

TEST_F(Journey, ASpoiledAnswerLeavesAWayHome)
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
