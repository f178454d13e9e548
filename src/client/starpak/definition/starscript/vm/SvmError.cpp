/*
 * Builds the text of a script error from two stack traces. The constructor reads the script stack,
 * innermost entry first, turns its entries into lines with lineOf(), and merged() puts these in
 * place of the engine's lines in the native trace. Marker entries show where a run of script
 * functions ends and the application's own calls go on.
 */
#include "starpak/definition/starscript/vm/SvmError.h"

#include "starpak/definition/starscript/RaraUtils.h"

#include <deque>

static std::string marker(const Constant<SvmStackFrameType>& type) { return "===" + type->name().str() + "==="; }

static std::string lineOf(const SvmStackFrame& frame)
{
    if (!frame.function)
        return marker(*frame.type);
    auto& in = frame.function->svmClass();
    Text package = in->packageName.isNull() ? "" : in->packageName;
    Text folder = RaraUtils::ModuleSourceFolder.isNull() ? "" : RaraUtils::ModuleSourceFolder + "\\";
    Text path = folder + package.replaceAll(".", "\\") + "\\" + in->className + ".script";
    return (
        "\tat " + package + "::" + in->className + "/" + frame.function->name + "() [" + path + ":" + frame.line + "]")
        .str();
}

// Returns the class in a line of a stack trace, such as "SvmFunction" in "\tat SvmFunction::invoke(...)".
static std::string_view classIn(std::string_view line)
{
    // Without "::" the whole line is kept, and without a separator npos + 1 is 0, so both calls of
    // substr() stay valid.
    line = line.substr(0, line.find("::"));
    return line.substr(line.find_last_of(" \t*&") + 1);
}

static bool isOfEngine(std::string_view line)
{
    auto* found = Class::findSimplyNamed(classIn(line));
    return found && found->name().contains(".starscript.");
}

// Combines both stack traces. The lines of the script replace those of the script engine.
static std::string merged(const std::string& nativeTrace, std::deque<std::string> script)
{
    std::string all;
    auto add = [&](std::string_view line) { all.append(all.empty() ? "" : "\n").append(line); };
    auto addUpTo = [&](const std::string& end) {
        while (!script.empty()) {
            std::string line = std::move(script.front());
            // The marker is taken out too but not added, so the next engine line continues with
            // the entries behind it.
            script.pop_front();
            if (line == end)
                return;
            add(line);
        }
    };
    const std::string callback = marker(SvmStackFrameType::NativeFunctionProxy);
    const std::string override = marker(SvmStackFrameType::SuperClassProxy);
    for (auto& line : Text(nativeTrace).replaceAll("\r", "").split("\n")) {
        if (!isOfEngine(line.view()))
            add(line.view());
        else if (line.contains("SvmFunctionClosure::call("))
            addUpTo(callback);
        else if (line.contains("SvmClassInstance::invokeFromSuperClassProxy("))
            addUpTo(override);
    }
    // If the recursion was deep, the application's own stack trace is incomplete, so the rest of the script's is added.
    auto isMarker = [&](auto& line) { return line == callback || line == override; };
    // base() is the place after the last marker that is left. If f, a marker and g are left, only
    // f is added. Without a marker the loop does nothing.
    auto last = std::find_if(script.rbegin(), script.rend(), isMarker);
    for (auto line = script.begin(); line != last.base(); ++line)
        if (!isMarker(*line))
            add(*line);
    return all;
}

SvmError::SvmError(Text message, int id, const Error* cause) : Error(message, id)
{
    std::deque<std::string> script;
    for (auto frame : SvmStackTrace::getFrames())
        script.push_back(lineOf(*frame));
    // The trace of the cause is preferred, because the current one would show where the error was
    // caught instead of where it arose.
    std::string trace = cause ? cause->stackText().str() : currentStackText().str();
    std::string text =
        merged(trace, std::move(script)) + "\n.\n.\n.-----[Original Native Stack Trace]-----\n" + trace + "\n.";
    setStackText(message.isNull() ? Text(text) : message + "\n" + text);
}
