#pragma once

#include "common/tasks/AbstractTask.h"

class GreenThreadPriority;
class RaraPak;

// Makes a registered package of its bytes. One that is registered already only gets back the bytes of its pictures and
// sounds.
class RaraPakReadTask : public AbstractTask {
    CLASS()
public:
    // Without a priority all is read at once.
    RaraPakReadTask(
        Text pakName, Text id, Ref<Bytes> byteArray, Ref<GreenThreadPriority> greenThreadPriority = nullptr);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void readPak();
    void registerPak(Ref<RaraPak> pak);
    bool loadPakBinaryDefinitions();
    // Completes after the work, or fails with its error.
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
