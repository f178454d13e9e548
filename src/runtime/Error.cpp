#include "runtime/Error.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

constexpr int kMostCalls = 64;

// Returns only addresses. The names are looked up when somebody reads the text.
static std::vector<void*> currentCalls(int without)
{
    void* calls[kMostCalls];
    int count = backtrace(calls, kMostCalls);
    return std::vector<void*>(calls + std::min(without, count), calls + count);
}

// Returns the name of the function at an address, or "" if it has none. This is slow: it searches all names of the
// program.
static const std::string& nameOf(void* call)
{
    static thread_local std::unordered_map<void*, std::string> names;
    auto [known, isNew] = names.try_emplace(call);
    Dl_info info;
    if (isNew && dladdr(call, &info) && info.dli_sname) {
        char* plain = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
        known->second = plain ? plain : info.dli_sname;
        std::free(plain);
    }
    return known->second;
}

static Text textOf(const std::vector<void*>& calls)
{
    std::string text;
    for (void* call : calls)
        if (auto& name = nameOf(call); !name.empty())
            text.append(text.empty() ? "" : "\n").append("\tat ").append(name);
    return text;
}

Error::~Error() = default;

Error::Error(Text message, int id)
    : _message(std::move(message)), _id(id), _calls(std::make_shared<std::vector<void*>>(currentCalls(2)))
{
}

Error::Error(Text message, const Error& cause) : Error(std::move(message), cause.id())
{
    _cause = std::make_shared<const Error>(cause);
}

Error Error::from(const std::exception& exception)
{
    if (auto* error = dynamic_cast<const Error*>(&exception))
        return *error;
    return Error(exception.what());
}

Text Error::stackText() const
{
    if (!_stackText.isNull())
        return _stackText;
    Text calls = textOf(*_calls);
    return calls.isEmpty() ? _message : _message + "\n" + calls;
}

NullError::NullError(const char* wanted) : Error(Text("expected ") + wanted + ", but found null", 1009) {}

Text currentStackText() { return textOf(currentCalls(2)); }
