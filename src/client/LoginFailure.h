#pragma once

#include "rpc/OrvixRPCError.h"

class Log;

// The server, or the way to it, has failed one of the logins: tells the log and the server, under the marker by which
// such failures are looked for. Answers what the player is told. When only a newer version of the program would be let
// in, the player is asked to get that instead, and the answer is null.
Text reportLoginFailure(Log& logger, const OrvixRPCError& error, const Text& marker, const Text& event);
