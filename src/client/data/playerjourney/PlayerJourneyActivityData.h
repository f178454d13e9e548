#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MiniGameData;

// What a hint points at. A room's art has a holder for each that it uses: "$_PlayerJourneyHintHolder_ShopButton".
class PlayerJourneyHintType : public Enum {
    CLASS()
public:
    static Constant<PlayerJourneyHintType> General, Misc1, Misc2, Misc3, Misc4, Misc5, BetControlPanel, ShopButton,
        UserBalance, UserXP, LobbyButton, TopBarChallenge, PiggyBank;
};

// A step of the way on which the server leads a player through a slot room. One of this very class does nothing.
class PlayerJourneyActivityData : public BaseOrvixRPCObject {
    CLASS()
};

class PlayerJourneyHintActivityData : public PlayerJourneyActivityData {
    CLASS()
public:
    RECEIVED Ref<PlayerJourneyHintType> hintType;
    RECEIVED Text pakUrl;
};

class PlayerJourneyInstallIndicatorActivityData : public PlayerJourneyActivityData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    // By which it is removed again.
    RECEIVED Text programName;
};

class PlayerJourneyRemoveIndicatorActivityData : public PlayerJourneyActivityData {
    CLASS()
public:
    RECEIVED Text programName;
};

class PlayerJourneyMiniGameActivityData : public PlayerJourneyActivityData {
    CLASS()
public:
    RECEIVED Ref<MiniGameData> miniGameData;
    // Removed after the game.
    RECEIVED Text indicatorProgramName;
};
