#pragma once

#include "runtime/Runtime.h"

class TaskExecutionQueue;

// Sends the log to the server while the program runs, for players whom the server wants to watch: in numbered chunks,
// one at a time. It gathers from the start, so that the first chunks tell what led up to the server's wish.
class RealTimeLogger : public Object {
    CLASS()
public:
    // Times are in milliseconds, amounts in characters.
    static constexpr int SEND_INTERVAL = 5000;
    static inline int CHARS_PER_SEND = 51200;
    // What comes while so much waits is dropped. Of what is gathered before the start, at least so much is kept.
    static inline int MAX_BYTES_IN_QUEUE = 3145728;
    static inline int TOTAL_BYTES_TO_STOP_SERVICE = 3145728;
    static inline int ERROR_REPORT_GRACE_TIME = 180'000;

    RealTimeLogger();

    void processLine(Text line);
    // While it runs, only the player's id changes.
    virtual void start(double userId);
    // Sends all that waits, at once and side by side.
    void flush();
    // Also stops the gathering, until the next start.
    virtual void destroy();
    // By which the server files it; null while it doesn't run.
    PROPERTY virtual Text logFileId() { return _logFileId; }

private:
    void sendCycle();
    void sendImpl();
    bool isQueueFull() const;
    void reportFailure(const Error& error);

    std::string _buffer;
    Text _logFileId;
    Ref<TaskExecutionQueue> _queue;
    bool _isDestroyed = false;
    // Of the next chunk; -1 while it doesn't run.
    int _recordNumber = -1;
    double _userId = 0;
    unsigned _nextCycle = 0;
    int _lastFailureTime = 0;
    // That the server has got.
    double _totalSent = 0;
};
