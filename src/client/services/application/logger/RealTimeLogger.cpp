/*
 * Gathers log lines in a buffer and, once started, cuts them into numbered chunks for the server
 * at every interval. processLine() fills the buffer even before start(), sendCycle() turns its
 * content into queued tasks, and each task that arrives adds to the total that finally stops the
 * logger. _recordNumber also tells whether the logger runs, so start(), flush() and processLine()
 * test it against -1. After destroy(), lines are refused until start() is called again.
 */
#include "services/application/logger/RealTimeLogger.h"

#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/data/DateFields.h"
#include "platform/log/Log.h"
#include "services/application/logger/RealTimeLoggerRPC.h"

static constinit Log logger(RealTimeLogger::record);

static Ref<TaskExecutionQueue> newQueue() { return make<TaskExecutionQueue>("Client.RealTimeLogger", 1); }

RealTimeLogger::RealTimeLogger() : _queue(newQueue()) {}

void RealTimeLogger::processLine(Text line)
{
    if (_isDestroyed)
        return;
    // Before the start, trimming waits until the buffer exceeds twice the limit, so it happens
    // rarely. It cuts behind a line end, and the one just appended guarantees that there is one to
    // find. With a limit of 3145728, a buffer above 6291456 bytes shrinks to 3145728 at most.
    _buffer.append(line.orEmpty()).push_back('\n');
    // The size is limited because the logger is not started for all players.
    if (size_t kept = size_t(std::max(MAX_BYTES_IN_QUEUE, 1)); _recordNumber == -1 && _buffer.size() > 2 * kept)
        _buffer.erase(0, _buffer.find('\n', _buffer.size() - kept - 1) + 1);
}

void RealTimeLogger::start(double userId)
{
    // This comes before the check, so that a running logger uses the new id for its next chunks,
    // while the log file id keeps the old one.
    _userId = userId;
    if (_recordNumber != -1)
        return logger.info("Already running, ignoring");
    _isDestroyed = false;
    // destroy() has destroyed the previous queue, so every start needs a new one.
    _queue = newQueue();
    _totalSent = 0;
    _logFileId = DateFields::now().format("yyyy-MM-dd___HH_mm_ss") + "___user_" + userId + "___"
        + Platform::current->name().toLower();
    logger.info("Starting to send logs to server, log file id: {0} current content length is: {1}", _logFileId,
        Text(_buffer).length());
    _recordNumber = 0;
    sendCycle();
    notifyAspect<"RealTimeLogger.start">(this);
}

void RealTimeLogger::destroy()
{
    _isDestroyed = true;
    _recordNumber = -1;
    _logFileId = nullptr;
    _buffer = std::string();
    _queue->destroy();
    TimeoutHelper::clearTimeoutById(std::exchange(_nextCycle, 0));
}

void RealTimeLogger::flush()
{
    if (_recordNumber == -1)
        return;
    sendCycle();
    for (auto chunk : _queue->removeQueuedTasks())
        chunk->execute();
}

void RealTimeLogger::sendCycle()
{
    // flush() also gets here between two timer calls. Clearing the old timer keeps a single cycle
    // pending.
    TimeoutHelper::clearTimeoutById(_nextCycle);
    // The next cycle is planned first, so that neither a full queue nor an error ends the sending.
    // destroy() below can still cancel it.
    _nextCycle = TimeoutHelper::invokeLater({this, &RealTimeLogger::sendCycle}, SEND_INTERVAL);
    if (isQueueFull()) {
        logger.debug("<<< Log sending queue is full, ignoring this log content >>>");
        _buffer.clear();
        return;
    }
    try {
        sendImpl();
    } catch (const Error& error) {
        reportFailure(error);
    }
    if (_totalSent > TOTAL_BYTES_TO_STOP_SERVICE) {
        logger.debug(
            "<<< Sent {0} bytes to server so far, this is enough - log service will be stopped >>>", _totalSent);
        destroy();
    }
}

bool RealTimeLogger::isQueueFull() const
{
    double waiting = 0;
    for (int i = 0; i < _queue->queueLength(); ++i)
        waiting += as<RealTimeLoggerRPC>(_queue->geQueuedTask(i))->content.length();
    // With chunks of 51200 characters, 61 waiting chunks (3123200) are still accepted, and 62
    // (3174400) count as full.
    return waiting >= MAX_BYTES_IN_QUEUE;
}

// Returns how many bytes the first characters need. At least one character is included.
static size_t bytesOfFirst(std::string_view text, int characters)
{
    size_t end = 0;
    while (end < text.size()) {
        uint8_t first = uint8_t(text[end]);
        // A character of four bytes counts as two, as in UTF-16. For an "a", such a character and
        // a "b", a limit of 3 gives 5 bytes, and a limit of 2 gives 1.
        characters -= first >= 0xF0 ? 2 : 1;
        if (characters < 0 && end > 0)
            break;
        end += first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 1;
    }
    return std::min(end, text.size());
}

void RealTimeLogger::sendImpl()
{
    if (notifyAspect<"RealTimeLogger.sendImpl">(this))
        return;
    // Lines that are added during the loop are sent next time.
    const std::string gathered = std::exchange(_buffer, {});
    for (std::string_view rest = gathered; !rest.empty() && !_isDestroyed;) {
        size_t size = bytesOfFirst(rest, CHARS_PER_SEND);
        // The number is used up even if the chunk gets lost, so a gap in the numbers shows the
        // loss.
        auto chunk = make<RealTimeLoggerRPC>(_userId, _logFileId, _recordNumber++, rest.substr(0, size));
        rest.remove_prefix(size);
        chunk->getCompleteSignal()->addOnce(
            this, [this, chunk] { _totalSent += chunk->hasArrived ? chunk->content.length() : 0; });
        _queue->enqueueTask(chunk);
    }
}

void RealTimeLogger::reportFailure(const Error& error)
{
    // Every failure restarts the grace time, even an unreported one. With failures at 10000, 15000
    // and 200000, the first and the third are reported.
    int now = CoreUtils::getTimer2();
    if (int last = std::exchange(_lastFailureTime, now); last == 0 || now - last > ERROR_REPORT_GRACE_TIME)
        logger.error("Could not send log file {0}", error.stackText());
}
