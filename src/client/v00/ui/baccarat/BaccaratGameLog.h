#pragma once

#include "common/gui/Destroyable.h"

// Logs the course of a game of baccarat. On a developer's own machine, the lines can also be sent to the server.
class RemoteGameLog : public Object, public virtual Destroyable {
    CLASS()
public:
    ON_INIT virtual void init() { _remoteLoggingEnabled = false; }
    ON_DESTROY void destroy() override;

    void debug(Text logRecord);
    PROPERTY bool isDebugEnabled() const;
    PROPERTY bool remoteLoggingEnabled() const { return _remoteLoggingEnabled; }
    // Starts or stops sending the log to the server. Does nothing outside the environment LocalDev.
    void toggleRemoteLogging();

    virtual Text getModuleId() = 0;
    virtual Text getModuleName() = 0;

private:
    void sendLog();

    Text _buffer = "";
    bool _remoteLoggingEnabled = false;
    unsigned _timeoutId = 0;
};

class BaccaratGameLog : public RemoteGameLog {
    CLASS()
public:
    // The current room's instance, or null outside a baccarat room.
    static inline Ref<BaccaratGameLog> instance;

    void init() override;
    void destroy() override;
    Text getModuleId() override { return "BaccaratGameLog"; }
    Text getModuleName() override { return "Baccarat Game Log"; }
};
