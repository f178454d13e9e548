#pragma once

#include "runtime/Runtime.h"

class RaraPak;
class Stage;

// Notifies developers and test players of packages whose pictures don't have the requested format.
class PakImageFormatsMismatchHandler : public Object {
    CLASS()
public:
    // Starts to watch for packages whose pictures don't have the requested format. Only the first call has an effect.
    static void init(Ref<Stage> stage);
    PROPERTY static Ref<PakImageFormatsMismatchHandler> instance() { return _instance; }

private:
    void listen();
    void onApplicationLogin();
    void report(Ref<RaraPak> pak);

    static inline Ref<PakImageFormatsMismatchHandler> _instance;
};
