/*
 * Sends the comment with the log's id to the server, and lets the `logFileUrl` in the answer
 * decide whether the browser opens or a notification tells of the refusal.
 */
#include "pm/ClientLoggingPm.h"

#include "common/utils/NavigateToUrlHelper.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/utils/NativeStageMessage.h"

void ClientLoggingPm::markLogFile(Text logFileId, Text comments)
{
    auto request = make<GenericData>()->add("logFileId", logFileId)->add("comments", comments);
    make<OrvixRPC>("clientLoggingFacade", "markLogFile", request, [](Ref<GenericData> answer) {
        // An answer without any data gives an empty Text and ends in the notification as well.
        if (Text url = answer->data ? answer->data->get("logFileUrl").to<Text>() : Text())
            NavigateToUrlHelper::navigate(url);
        else
            NativeStageMessage::showNotification("Server refused to return log file");
    })->call();
}
