/*
 * Decides which lines are logged and passes them on. A logger keeps its level together with the
 * value of LogSetup::changes at which it looked it up; replace() and setLevel() raise that number,
 * so the next isEnabled() calls refresh(). A line whose level is high enough gets its values
 * filled in, then goes through LogSetup::write() to the watcher and to the console or the
 * appenders.
 */
#include "platform/log/Log.h"

#include "platform/log/LogWatcher.h"

#include <cstdio>

struct Setup {
    bool replaced = false;
    LogLevel rootLevel = LogLevel::Trace;
    std::vector<Ref<LogAppender>> appenders;
    std::unordered_map<Text, LogLevel> levels;
};

static Setup& setup()
{
    // Never destroyed, so that static objects can still log while the program exits.
    static auto& setup = *new Setup;
    return setup;
}

Text nameOf(LogLevel level)
{
    // In the order of LogLevel, which is the index: Warn is 3 and gives "WARN".
    static const char* const names[] = {"TRACE", "DEBUG", "INFO", "WARN", "ERROR", "FATAL", "OFF"};
    return names[int(level)];
}

void LogSetup::replace(LogLevel rootLevel, std::vector<Ref<LogAppender>> appenders)
{
    // An empty list of appenders also counts as a replacement, so the console falls silent.
    setup() = {true, rootLevel, std::move(appenders), {}};
    ++changes;
}

void LogSetup::setLevel(const Text& category, LogLevel level)
{
    setup().levels[category] = level;
    ++changes;
}

LogLevel LogSetup::levelOf(const Text& category)
{
    auto& levels = setup().levels;
    // "a.b::C" is looked up first, then "a.b", then "a". An empty name ends the search with the
    // root level.
    for (std::string_view name = category.orEmpty(); !name.empty();) {
        if (auto found = levels.find(Text(name)); found != levels.end())
            return found->second;
        size_t cut = name.rfind("::");
        if (cut == std::string_view::npos)
            cut = name.rfind('.');
        name = name.substr(0, cut == std::string_view::npos ? 0 : cut);
    }
    return setup().rootLevel;
}

static void writeToConsole(LogLevel level, const Text& message)
{
    std::printf("%s: %s\n", nameOf(level).chars(), message.chars());
    std::fflush(stdout);
}

void LogSetup::write(LogLevel level, const Text& category, const Text& message)
{
    if (logWatcher())
        logWatcher()(level, message);
    if (!setup().replaced)
        writeToConsole(level, message);
    // Copy the list, as an appender may replace it.
    auto appenders = setup().appenders;
    for (auto& appender : appenders) {
        try {
            appender->append(level, message, category);
        } catch (const std::exception& error) {
            // The caller can't do anything about a broken log, so report the error on the console.
            writeToConsole(level, message);
            // Goes around write(), which would call the failing appender again.
            writeToConsole(LogLevel::Error, Text("the line above could not be logged: ") + error.what());
        }
    }
}

Text Log::category() const { return _record ? _record().qualifiedName() : Text(_category); }

void Log::writeFilled(LogLevel level, const char* text, std::initializer_list<Value> values) const
{
    LogSetup::write(level, category(), filled(text, values));
}

void Log::refresh()
{
    _level = LogSetup::levelOf(category());
    _changes = LogSetup::changes;
}

// Returns the number in the braces at the start of the text, such as {0}, or -1 if there is none.
static int placeholderAt(std::string_view text, size_t& length)
{
    // For "{12}", end is 3 and the length 4. At most three digits are accepted, so the number
    // can't overflow.
    size_t end = text.find_first_not_of("0123456789", 1);
    if (end == 1 || end > 4 || end == std::string_view::npos || text[end] != '}')
        return -1;
    length = end + 1;
    return int(leadingInteger(text.substr(1)));
}

Text Log::filled(const char* text, std::initializer_list<Value> values)
{
    if (values.size() == 0)
        return text;
    std::string result;
    std::string_view rest = text;
    for (size_t brace; (brace = rest.find('{')) != std::string_view::npos;) {
        result += rest.substr(0, brace);
        rest.remove_prefix(brace);
        // A brace that starts no placeholder is copied alone, or the loop would find it forever:
        // "{x} {0}" with 5 gives "{x} 5".
        size_t length = 1;
        int number = placeholderAt(rest, length);
        if (number >= 0 && size_t(number) < values.size())
            result += values.begin()[number].toText().orEmpty();
        else
            result += rest.substr(0, length);
        rest.remove_prefix(length);
    }
    return result.append(rest);
}
