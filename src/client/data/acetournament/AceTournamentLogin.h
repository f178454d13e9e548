#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Not built yet: all but its packages.
class AceTournamentDefinition : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0, roomId = 0;
    RECEIVED Text joinPopupPakUrl, roomPakUrl;
};

// Not built yet: its times, players and prizes.
class AceTournamentData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double tournamentId = 0;
    RECEIVED bool watchMode = false;
};

// The ace tournament for which a slot room is entered.
class AceTournamentLogin : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<AceTournamentData> tournamentData;
    RECEIVED Ref<AceTournamentDefinition> definition;
};
