#pragma once

#include "rpc/OrvixRPCError.h"

// Where parts of the program that do not know each other tell of what happened. Made anew by every start.
class GameSignals : public Object {
    CLASS()
public:
    static inline Ref<GameSignals> instance;

    // With the ApplicationLoginResponse.
    Ref<Signal<Ref<Object>>> applicationLoginResponseArrived = make<Signal<Ref<Object>>>();

    // The failure of a server call that none of its callbacks handled.
    PROPERTY_AS(serverError) Ref<Signal<Ref<OrvixRPCError>>> rpcError = make<Signal<Ref<OrvixRPCError>>>();
};
