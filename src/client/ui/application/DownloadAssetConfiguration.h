#pragma once

#include "runtime/Runtime.h"

// How long downloads may stall, and how slow they may be. The server can change this at each application login.
class DownloadAssetConfiguration : public Object {
    CLASS()
public:
    PROPERTY static Ref<DownloadAssetConfiguration> instance();

    // Sets the limits from lists such as "5000,10000", with one entry per attempt. A list without any number stands for
    // the default values.
    void init(Text staleTimeouts, Text minKBPSs);

    // How many milliseconds without progress make an attempt fail. There is one entry per attempt.
    PROPERTY Ref<List<int>> downloadAttemptStaleTimeouts() const { return _staleTimeouts; }
    // The lowest speed of all downloads together. If they were slower during the last ten seconds, one of them is tried
    // again. There is one entry per attempt; if it is 0 or missing, there is no limit.
    PROPERTY Ref<List<int>> downloadAttemptMinKBPSs() const { return _minKBPSs; }

private:
    Ref<List<int>> _staleTimeouts = make<List<int>>(std::initializer_list<int>{5000, 10000, 10000});
    Ref<List<int>> _minKBPSs = make<List<int>>(std::initializer_list<int>{50});
};
