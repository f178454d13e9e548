// What the classic machines with special stops, multiplying wilds and nudges do of their own.

#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Deal.h"

namespace sample {

SCENE("classic-features", "Every machine is open, and the next three spins show what it alone does")
{
    setLevel(game, 80, 0);
    game.player["user"]["balance"] = 50'000'000;
    game.player["prepared"] = {"feature", "feature", "feature"};
}

} // namespace sample
