#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MiniGameData;

// The part of the screen to which a hint points. The room's artwork contains a clip for it, such as
// "$_PlayerJourneyHintHolder_ShopButton".
class PlayerJourneyHintType : public Enum {
    CLASS()
public:
    static Constant<PlayerJourneyHintType> General, Misc1, Misc2, Misc3, Misc4, Misc5, BetControlPanel, ShopButton,
        UserBalance, UserXP, LobbyButton, TopBarChallenge, PiggyBank;
};

// A step with which the server guides the player through a slot room. The derived classes define what happens.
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
    // The name of the indicator that this step puts on the screen. Another step can remove the indicator by this name.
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
    // The name of the indicator on the screen that disappears after the mini-game.
    RECEIVED Text indicatorProgramName;
};
