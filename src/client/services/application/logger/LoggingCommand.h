#pragma once

#include "services/application/logger/LogRequest.h"

class ApplicationAssetActivityLogRequest;
class ApplicationLoginResponseMessage;

class SendLogFileRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit SendLogFileRequest(Text logContent = nullptr) : logContent(logContent) {}
    SENT Text logContent;
};

// Sends reports to the server's log, together with the player's id. If one of them is lost, it isn't sent again.
class LoggingCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "loggingFacade";
    // The id and the name of the player who has logged in last.
    static inline double userId = NaN;
    static inline Text userName;

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onLogRequest(Ref<LogRequest> request);
    HANDLES void onSendLogFileRequest(Ref<SendLogFileRequest> request);

private:
    ON_DESTROY void destroyByContext();
};

// Reports to the server what the player does with dynamic assets, such as offers and news. If a report is lost, it
// isn't sent again.
class ApplicationAssetActivityCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "applicationAssetActivityFacade";
    HANDLES void onLogApplicationAssetActivityRequest(Ref<ApplicationAssetActivityLogRequest> trigger);
};
