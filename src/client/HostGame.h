#pragma once

#include "runtime/Runtime.h"

class ConnectionType;
class JSONObject;
class OrvixRPC;
class OrvixRPCError;
class OrvixRPCObject;
class RaraClip;

// What the engine needs to know about the game that runs on it. The game sets these functions when the program starts
// (InstallGame.cpp). The engine also works without a game: then it uses the functions that the constructor sets.
struct HostGame {
    static HostGame& the();
    HostGame();

    // ---- The player ----
    // Returns true if the player may use the developers' tools.
    Function<bool()> isTester;
    // Returns the player's id at the server, or "" before the login.
    Function<Text()> playerId;
    // Adds coins to the player's balance, and shows them flying there from this clip.
    Function<void(double coins, Ref<RaraClip> source)> payCoins;

    // ---- Problems ----
    // Logs a mistake in the art or in a script, and shows it to developers and test players.
    Function<void(Text)> showProblem;

    // ---- Calls to the game server ----
    Function<Ref<ConnectionType>()> connectionType;
    // Called when a server call is sent for the first time, and when it has ended.
    Function<void(Ref<OrvixRPC>)> callSent, callEnded;
    // Returns true if the game wants to keep the JSON of this server call's response. `keepJson` then gets the JSON and
    // the object read from it.
    Function<bool(Ref<OrvixRPC>)> keepsJson;
    Function<void(Ref<JSONObject>, Ref<OrvixRPCObject>)> keepJson;
    // Called first when a server call fails, for errors that mean the same for all calls. Returns true if it has
    // handled the error.
    Function<bool(Ref<OrvixRPCError>)> handleCallError;
    // Called with the error of a server call if none of the call's error callbacks has handled it.
    Function<void(Ref<OrvixRPCError>)> callFailed;
};
