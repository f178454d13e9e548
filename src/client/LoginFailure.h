#pragma once

#include "rpc/OrvixRPCError.h"

class Log;

// Logs a failed login and reports it to the server; `marker` is the text by which such reports are found. Returns the
// text to show to the player. If the server only accepts a newer version of the program, the player is asked to update
// instead, and the result is null.
Text reportLoginFailure(Log& logger, const OrvixRPCError& error, const Text& marker, const Text& event);
