#include "ui/polling/DataPollingRequest.h"

#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "ui/polling/DataPollingService.h"

void DataPollingRequest::addRequest(Ref<DataPollingSchedulerId> schedulerId, Ref<BaseOrvixRPCObject> request)
{
    requests->push(request);
    if (schedulerId && !requestingSchedulers->contains(schedulerId))
        requestingSchedulers->push(schedulerId);
}

Ref<OrvixRPCObject> DataPollingResponse::fromJSONObject(Ref<JSONObject> jsonObject)
{
    auto array = jsonObject->getArray("responses");
    // One that can't be read keeps its place, or the answers behind it would meet the wrong requests.
    for (int i = 0; array && i < array->getLength(); ++i) {
        auto json = array->itemAt(i).as<JSONObject>();
        responses->push(json ? as<BaseOrvixRPCObject>(OrvixRPCObjectRepository::fromJSONObject(json)) : nullptr);
    }
    return this;
}
