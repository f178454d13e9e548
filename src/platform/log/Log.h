#pragma once

#include "runtime/Runtime.h"

enum class LogLevel { Trace, Debug, Info, Warn, Error, Fatal, Off };

// "DEBUG"
Text nameOf(LogLevel level);

// Writes each line somewhere.
class LogAppender : public Interface {
    INTERFACE()
    UNLISTED virtual void append(LogLevel level, const Text& message, const Text& category) = 0;
};

// Levels and appenders of all loggers. Replacing them reaches the loggers that are there already. Before the
// first set-up, lines go to the console.
class LogSetup {
public:
    // The levels of categories that were set before are gone.
    static void replace(LogLevel rootLevel, std::vector<Ref<LogAppender>> appenders);
    // Of a category and all below it that have none of their own; it is cut at the last "::", else ".".
    static void setLevel(const Text& category, LogLevel level);
    static LogLevel levelOf(const Text& category);
    // Raised by every change, so that a logger knows when to ask again.
    static inline int changes = 1;
    static void write(LogLevel level, const Text& category, const Text& message);
};

// The logger of a class or a category. Made at no cost in each .cpp file that logs:
//
//     static constinit Log logger(AbstractTask::record);
//     logger.info("task {0} ended after {1} ms", name, time);
//
// A text that is there already is a value, too: logger.error("{0}", failureText).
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
    // {0} is the first value.
    static Text filled(const char* text, std::initializer_list<Value> values);
    void refresh();

    const Class& (*_record)() = nullptr;
    const char* _category = nullptr;
    LogLevel _level = LogLevel::Trace;
    int _changes = 0;
};
