#pragma once

#include "data/app/CommandRequestMessage.h"

// The server has refused a request because the slot leaderboard has ended.
class LeaderboardClosedRPCError : public CommandRequestMessage {
    CLASS()
public:
    static constexpr const char* ERROR_CODE = "###SLOT_LEADERBOARD_CLOSED_ERROR###";
    static constexpr const char* SOURCE_SPIN = "SPIN";

    explicit LeaderboardClosedRPCError(Text source = nullptr) : source(source) {}

    const Text source;
};
