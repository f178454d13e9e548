#pragma once

#include "data/app/CommandRequestMessage.h"

// Reports to the server how long the player had to wait for something.
class LogRequest : public CommandRequestMessage {
    CLASS()
public:
    // The player's id and name. They are set when the request is sent.
    SENT double userId = 0;
    SENT Text userName;
};
