/*
 * Registers success and failure handlers owned by this task before making the call; cancelling
 * ends the callbacks under that same owner.
 */
#include "rpc/OrvixRpcTask.h"
#include "common/tasks/ExecutionContext.h"
#include "rpc/CallFailure.h"
#include "rpc/OrvixRPC.h"

OrvixRpcTask::OrvixRpcTask(Ref<OrvixRPC> rpc) : _rpc(rpc) {}

void OrvixRpcTask::executeImpl(Ref<ExecutionContext>)
{
    _rpc->addCallback({this, [this] { dispatchComplete(); }});
    // The endpoint's name is read now, not when the call fails.
    alsoOnFailure(_rpc, {this, [this, name = _rpc->fullEndpoint()] { dispatchError(name + " has failed"); }})->call();
}

void OrvixRpcTask::cancel() { endCallbacks(this); }
