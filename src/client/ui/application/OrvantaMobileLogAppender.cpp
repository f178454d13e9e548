#include "ui/application/OrvantaMobileLogAppender.h"

#include "common/utils/HostVarsManager.h"
#include "ui/application/Mobile.h"

// One for the process: after a restart, what still writes to the appender of the run before reaches the new file.
static std::FILE* stream = nullptr;

OrvantaMobileLogAppender::OrvantaMobileLogAppender(Text logFileName, Ref<LogEventFormatter> formatter)
    : _file(Mobile::findLogDir("logs")->resolve(logFileName)), _formatter(std::move(formatter))
{
    if (stream)
        std::fclose(stream);
    stream = std::fopen(_file->nativePath().chars(), "w");
    if (!stream)
        throw Error("The log " + _file->nativePath() + " can't be written: " + std::strerror(errno));
    std::printf("Writing logs to file: %s\n", _file->nativePath().chars());
}

void OrvantaMobileLogAppender::append(LogLevel level, const Text& message, const Text& category)
{
    Text line = _formatter->format(level, message, category);
    for (auto* out : {stream, stdout}) {
        std::fprintf(out, "%s\n", line.chars());
        std::fflush(out);
    }
}

Ref<File> OrvantaMobileLogAppender::getPrevLogFile()
{
    return _file->parent()->resolve(HostVarsManager::getPrevLogFile());
}
