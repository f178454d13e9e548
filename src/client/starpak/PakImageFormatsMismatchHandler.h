#pragma once

#include "runtime/Runtime.h"

class RaraPak;
class Stage;

// Tells developers and test players of packages whose pictures are not stored the way they were asked for.
class PakImageFormatsMismatchHandler : public Object {
    CLASS()
public:
    // Once for the whole process.
    static void init(Ref<Stage> stage);
    PROPERTY static Ref<PakImageFormatsMismatchHandler> instance() { return _instance; }

private:
    void listen();
    void onApplicationLogin();
    void report(Ref<RaraPak> pak);

    static inline Ref<PakImageFormatsMismatchHandler> _instance;
};
