#pragma once

#include "runtime/Runtime.h"

enum class LogLevel { Trace, Debug, Info, Warn, Error, Fatal, Off };

// Returns a name such as "DEBUG".
Text nameOf(LogLevel level);

// Writes the lines of the log to some place, such as a file.
class LogAppender : public Interface {
    INTERFACE()
    UNLISTED virtual void append(LogLevel level, const Text& message, const Text& category) = 0;
};

// Sets which lines the loggers write, by their level, and where the appenders write them. A change also affects the
// existing loggers. Until replace() is first called, lines are written to the console.
class LogSetup {
public:
    // Sets the level and the appenders of all loggers. Also removes the levels that were set for categories.
    static void replace(LogLevel rootLevel, std::vector<Ref<LogAppender>> appenders);
    // Sets the level of a category, and of the categories below it that have no level of their own. "com.orvanta" is
    // above "com.orvanta::Room" and "com.orvanta.client".
    static void setLevel(const Text& category, LogLevel level);
    static LogLevel levelOf(const Text& category);
    // The number of changes so far. It tells a logger when to look up its level again.
    static inline int changes = 1;
    static void write(LogLevel level, const Text& category, const Text& message);
};

// The logger of a class or a category. Creating one costs nothing, so every .cpp file that logs has its own:
//
//     static constinit Log logger(AbstractTask::record);
//     logger.info("task {0} ended after {1} ms", name, time);
//
// The first argument must be written in the code. Pass any other text as a value: logger.error("{0}", failureText).
class Log {
public:
    constexpr explicit Log(const Class& (*record)()) : _record(record) {}
    constexpr explicit Log(const char* category) : _category(category) {}

    void trace(const char* text, const auto&... values) { write(LogLevel::Trace, text, values...); }
    void debug(const char* text, const auto&... values) { write(LogLevel::Debug, text, values...); }
    void info(const char* text, const auto&... values) { write(LogLevel::Info, text, values...); }
    void warn(const char* text, const auto&... values) { write(LogLevel::Warn, text, values...); }
    void error(const char* text, const auto&... values) { write(LogLevel::Error, text, values...); }

    bool isEnabled(LogLevel level)
    {
        if (_changes != LogSetup::changes)
            refresh();
        return level >= _level;
    }
    bool isDebugEnabled() { return isEnabled(LogLevel::Debug); }
    Text category() const;

private:
    template <class... T> void write(LogLevel level, const char* text, const T&... values)
    {
        if (isEnabled(level))
            writeFilled(level, text, {Value(values)...});
    }
    void writeFilled(LogLevel level, const char* text, std::initializer_list<Value> values) const;
    // Returns the text, in which {0} is replaced with the first value, {1} with the second one and so on.
    static Text filled(const char* text, std::initializer_list<Value> values);
    void refresh();

    const Class& (*_record)() = nullptr;
    const char* _category = nullptr;
    LogLevel _level = LogLevel::Trace;
    int _changes = 0;
};
