#pragma once

#include "runtime/Runtime.h"

// How patient a download is. The server can change it at each application login.
class DownloadAssetConfiguration : public Object {
    CLASS()
public:
    PROPERTY static Ref<DownloadAssetConfiguration> instance();

    // Each a list such as "5000,10000"; one without a number stands for the default.
    void init(Text staleTimeouts, Text minKBPSs);

    // Milliseconds without progress after which an attempt fails: one entry an attempt.
    PROPERTY Ref<List<int>> downloadAttemptStaleTimeouts() const { return _staleTimeouts; }
    // The least average speed of an attempt, after its first ten seconds; 0, or no entry, is no limit.
    PROPERTY Ref<List<int>> downloadAttemptMinKBPSs() const { return _minKBPSs; }

private:
    Ref<List<int>> _staleTimeouts = make<List<int>>(std::initializer_list<int>{5000, 10000, 10000});
    Ref<List<int>> _minKBPSs = make<List<int>>(std::initializer_list<int>{50});
};
