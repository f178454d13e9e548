#include "ui/application/OrvantaMobileLogAppender.h"

#include "common/utils/HostVarsManager.h"
#include "ui/application/Mobile.h"

// There is one stream per process. So after a restart, code that still uses the old appender writes to the new file.
static std::FILE* stream = nullptr;

OrvantaMobileLogAppender::OrvantaMobileLogAppender(Text logFileName, Ref<LogEventFormatter> formatter)
    : _file(Mobile::findLogDir("logs", false)->resolve(logFileName)), _formatter(std::move(formatter))
{
    instance = this;
    if (stream)
        std::fclose(std::exchange(stream, nullptr));
    try {
        std::printf("Creating OutputStream with fileMode=write\n");
        _file->writeText("");
        stream = std::fopen(_file->nativePath().chars(), "ae");
    } catch (const Error& error) {
        std::printf("%s\n", error.message().chars());
    }
    std::printf(stream ? "Writing logs to file: %s\n" : "Playing on without the log %s\n", _file->nativePath().chars());
}

void OrvantaMobileLogAppender::append(LogLevel level, const Text& message, const Text& category)
{
    Text line = _formatter->format(level, message, category);
    for (auto* out : {stream, stdout}) {
        if (!out)
            continue;
        std::fprintf(out, "%s\n", line.chars());
        std::fflush(out);
    }
    _realTimeLogger->processLine(line);
}

Ref<File> OrvantaMobileLogAppender::getPrevLogFile()
{
    return _file->parent()->resolve(HostVarsManager::getPrevLogFile());
}
