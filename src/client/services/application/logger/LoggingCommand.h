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

// Sends the records for the server's log, as the player's. One that is lost stays so.
class LoggingCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "loggingFacade";
    // Of the latest login.
    static inline double userId = NaN;
    static inline Text userName;

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onLogRequest(Ref<LogRequest> request);
    HANDLES void onSendLogFileRequest(Ref<SendLogFileRequest> request);

private:
    ON_DESTROY void destroyByContext();
};

// The same for what a player did with the server's content.
class ApplicationAssetActivityCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "applicationAssetActivityFacade";
    HANDLES void onLogApplicationAssetActivityRequest(Ref<ApplicationAssetActivityLogRequest> trigger);
};
