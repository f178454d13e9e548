#pragma once

#include "rpc/OrvixRPC.h"
#include "rpc/serialization/OrvixRPCObject.h"

using Dispatcher = Function<void(Ref<Object>)>;

// Creates a call whose answer is dispatched as a message.
template <class Answer, class Command>
Ref<OrvixRPC> forwarding(Command* command, const Dispatcher& dispatch, const char* method, Ref<OrvixRPCObject> request)
{
    Function<void(Ref<Answer>)> onAnswer(command, [dispatch](Ref<Answer> answer) { dispatch(answer); });
    return make<OrvixRPC>(Command::FACADE, method, request, AnyFunction(onAnswer));
}

// Asks the server for the standings of a contest, and dispatches the answer together with the source of the request. If
// the call fails, `failure` is dispatched instead.
template <class Answer, class Command, class Request>
void askForStandings(
    Command* command, const Dispatcher& dispatch, const char* method, Ref<Request> request, Ref<Answer> failure)
{
    Function<void(Ref<Answer>)> onAnswer(command, [dispatch, request](Ref<Answer> answer) {
        answer->source = request->source;
        dispatch(answer);
    });
    make<OrvixRPC>(Command::FACADE, method, request, AnyFunction(onAnswer))
        ->onFailure({command, [dispatch, failure] { dispatch(failure); }})
        ->call();
}
