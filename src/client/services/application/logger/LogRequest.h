#pragma once

#include "data/app/CommandRequestMessage.h"

// How long something took a player, told to the server.
class LogRequest : public CommandRequestMessage {
    CLASS()
public:
    // Filled in when it is sent.
    SENT double userId = 0;
    SENT Text userName;
};
