#pragma once

#include "rpc/OrvixRPCError.h"

// Where parts of the program that do not know each other tell of what happened. Made anew by every start.
class GameSignals : public Object {
    CLASS()
public:
    static inline Ref<GameSignals> instance;

    // With the ApplicationLoginResponse.
    Ref<Signal<Ref<Object>>> applicationLoginResponseArrived = make<Signal<Ref<Object>>>();

    // With the path of a package, or "<Unused>" for all that nobody uses.
    Ref<Signal<Text>> deletePakFromCacheRequest = make<Signal<Text>>();
    // A connection is being tried again.
    Ref<Signal<>> reconnectingMessage = make<Signal<>>();

    // The failure of a server call that none of its callbacks handled.
    PROPERTY_AS(serverError) Ref<Signal<Ref<OrvixRPCError>>> rpcError = make<Signal<Ref<OrvixRPCError>>>();
};
