#pragma once

#include "common/tasks/AbstractTask.h"

class GreenThreadPriority;
class RaraPak;

// Creates a package from the content of its file, and registers it. If the package is already registered, only its
// pictures and sounds are loaded again.
class RaraPakReadTask : public AbstractTask {
    CLASS()
public:
    // If `greenThreadPriority` is given, the package is read over several frames; otherwise it is read at once.
    RaraPakReadTask(
        Text pakName, Text id, Ref<Bytes> byteArray, Ref<GreenThreadPriority> greenThreadPriority = nullptr);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void readPak();
    void registerPak(Ref<RaraPak> pak);
    bool loadPakBinaryDefinitions();
    // Calls `work`. The task completes if it returns true, and fails if it throws an error.
    template <class F> void attempt(F&& work);
    void fail(const Error& error);

    static inline double _totalTime = 0, _totalBinariesTime = 0;
    static inline int _count = 0, _binariesCount = 0;

    Text _pakName;
    Text _id;
    Ref<Bytes> _byteArray;
    Ref<GreenThreadPriority> _greenThreadPriority;
    int _startTime = 0;
};
