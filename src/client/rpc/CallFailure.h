#pragma once

#include "rpc/OrvixRPC.h"

// Calls the function whenever the call ends without a response. Unlike with OrvixRPC::onFailure(), the error doesn't
// count as handled. Does nothing if the function is null.
inline Ref<OrvixRPC> alsoOnFailure(Ref<OrvixRPC> call, Function<void()> onFailure)
{
    if (!onFailure)
        return call;
    auto onError = [onFailure, made = CallbackMoment()] {
        if (!made.hasEndedSince(onFailure.callbackOwner()))
            onFailure();
        return false;
    };
    return call->onCancel(onFailure)->onError({call, onError});
}
