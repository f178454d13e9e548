/*
 * Collects the requests of one poll and reads the answers, which belong to the requests by their
 * position in the list alone.
 */
#include "ui/polling/DataPollingRequest.h"

#include "platform/log/Log.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"

static constinit Log logger(DataPollingResponse::record);

void DataPollingRequest::addRequest(Ref<DataPollingSchedulerId> schedulerId, Ref<BaseOrvixRPCObject> request)
{
    requests->push(request);
    // Three providers at one interval add three requests but a single id. An immediate request has
    // no id, so no interval waits for its answer.
    if (schedulerId && !requestingSchedulers->contains(schedulerId))
        requestingSchedulers->push(schedulerId);
}

Ref<OrvixRPCObject> DataPollingResponse::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // Without this array, the response simply has no answers.
    auto array = jsonObject->getArray("responses");
    // An answer that can't be read keeps its place. Otherwise, the following answers would be matched to the wrong
    // requests.
    for (int i = 0; array && i < array->getLength(); ++i) {
        responses->push(nullptr);
        try {
            if (auto json = array->itemAt(i).as<JSONObject>())
                responses[i] = as<BaseOrvixRPCObject>(OrvixRPCObjectRepository::fromJSONObject(json));
        } catch (const Error& error) {
            logger.error("Answer {0} of a poll can't be read: {1}", i, error.message());
        }
    }
    return this;
}
