#pragma once

#include "runtime/Runtime.h"

class TaskExecutionQueue;

// Sends the log to the server while the application runs, for players whom the server wants to observe. It is sent in
// numbered chunks, one after the other. Lines are collected from the beginning, so that the first chunks show what
// happened before the server asked for the log.
class RealTimeLogger : public Object {
    CLASS()
public:
    // The time between two transmissions, in milliseconds.
    static constexpr int SEND_INTERVAL = 5000;
    // The largest number of characters in one chunk.
    static inline int CHARS_PER_SEND = 51200;
    // How much of the log may wait to be sent. Further lines are dropped. Before start(), at least this much of the log
    // is kept.
    static inline int MAX_BYTES_IN_QUEUE = 3145728;
    // The logger stops when it has sent more characters than this.
    static inline int TOTAL_BYTES_TO_STOP_SERVICE = 3145728;
    // A failure is only reported if there was no other failure during this time before it, in milliseconds.
    static inline int ERROR_REPORT_GRACE_TIME = 180'000;

    RealTimeLogger();

    void processLine(Text line);
    // Starts to send the log for the player with this id. If the logger is running already, only the id changes.
    virtual void start(double userId);
    // Sends everything that is waiting at once, without waiting for the answers.
    void flush();
    // Stops the logger. No more lines are collected until start() is called again.
    virtual void destroy();
    // The name under which the server saves the log. Null while the logger isn't running.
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
    // The number of the next chunk, or -1 while the logger isn't running.
    int _recordNumber = -1;
    double _userId = 0;
    unsigned _nextCycle = 0;
    int _lastFailureTime = 0;
    // How many characters the server has received.
    double _totalSent = 0;
};
