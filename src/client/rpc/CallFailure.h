#pragma once

#include "rpc/OrvixRPC.h"

// Calls the function whenever the call ends without an answer. Unlike with OrvixRPC::onFailure(), the error still
// counts as not handled. Nothing for a null function.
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
