/*
 * Carries a batch of polling requests to the server and dispatches the answer with the batch's own
 * data attached. DataPollingService needs that data to match answers to requests and to free the
 * waiting intervals. After an error no response is dispatched, so onError() frees them directly.
 */
#include "ui/polling/DataPollingCommand.h"

#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "ui/polling/DataPollingRequest.h"
#include "ui/polling/DataPollingService.h"

static constinit Log logger(DataPollingCommand::record);

void DataPollingCommand::onDataPollingRequest(Ref<DataPollingRequest> request)
{
    make<OrvixRPC>(FACADE, "pollData", request, OrvixRPC::Callback{this, &DataPollingCommand::onResponse})
        ->onError({this, &DataPollingCommand::onError})
        ->ignoreErrors()
        ->call();
}

void DataPollingCommand::onResponse(Value data, Ref<OrvixRPCObject> request)
{
    auto response = data.as<DataPollingResponse>();
    // An empty response still reaches the service, which then frees the intervals.
    if (!response)
        response = make<DataPollingResponse>();
    auto batch = as<DataPollingRequest>(request);
    response->requests = batch->requests;
    response->requestingSchedulers = batch->requestingSchedulers;
    response->spinsAnswered = batch->spinsAnswered;
    dispatcher(response);
}

bool DataPollingCommand::onError(Ref<OrvixRPCError> error)
{
    logger.error("Failed to request data polling request: {0}", error->errorMessage);
    // Otherwise, these schedulers would never send a request again.
    service->release(as<DataPollingRequest>(error->requestObject)->requestingSchedulers);
    return true;
}
