#pragma once

#include "data/app/CommandRequestMessage.h"

// The server has refused a request because the tournament has ended.
class TournamentClosedRPCError : public CommandRequestMessage {
    CLASS()
public:
    static constexpr const char* ERROR_CODE = "###TOURNAMENT_CLOSED_ERROR###";
    static constexpr const char* SOURCE_SPIN = "SPIN";

    explicit TournamentClosedRPCError(Text source = nullptr) : source(source) {}

    const Text source;
};
