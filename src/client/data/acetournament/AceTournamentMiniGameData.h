#pragma once

#include "data/minigame/MiniGameData.h"

// A reward that leads the player to an ace tournament.
class AceTournamentMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double aceTournamentDefinitionId = 0;
    RECEIVED bool openTournament = false;

    PROPERTY Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    PROPERTY double winAmount() override { return 0; }
};
