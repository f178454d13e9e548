#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class OrvixRPCError;

// Where parts of the program that do not know each other tell of what happened. Made anew by every start.
class GameSignals : public Object {
    CLASS()
public:
    static inline Ref<GameSignals> instance;

    Ref<Signal<Ref<ApplicationLoginResponse>>> applicationLoginResponseArrived =
        make<Signal<Ref<ApplicationLoginResponse>>>();

    // The failure of a server call that none of its callbacks handled.
    PROPERTY_AS(serverError) Ref<Signal<Ref<OrvixRPCError>>> rpcError = make<Signal<Ref<OrvixRPCError>>>();
};
