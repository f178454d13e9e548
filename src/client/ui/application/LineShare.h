#pragma once

#include "runtime/Class.h"

// A download's share of the network line. All downloads use the same line, so a single one can be slow or stand still
// although the line is fine. Therefore, this class compares it with the others.
//
// Only a few files are received at once. Otherwise, all of them would seem to stand still on a slow line, because
// encrypted data is reported in whole records of up to 16 kB.
class LineShare : public Object {
    CLASS()
public:
    LineShare();

    // Calls the function when the download may send its request, for the first time or again. The download that was
    // created last comes first, because the player may be waiting for it. It usually begins at once, because the
    // running ones may never arrive. Downloads that were created together keep their order.
    void begin(Function<void()> sendRequest);
    // Lets the next download begin. Call this when the file has been received, or if it isn't needed any more.
    void end();

    // Takes note of how many bytes of the file have been received.
    void receive(double loaded);
    int lastProgressTime() const { return _lastProgressTime; }
    // Returns whether another file has made progress after this time, and was requested at the same time or earlier.
    // The server may send that one first.
    bool othersProgressedAfter(int time) const { return _othersProgressTime > time; }
    // Returns the speed of the line, in kB/s, if it is below the limit and this file should be requested again.
    std::optional<int> checkSpeed(int leastSpeed);

private:
    // The speed is the average of this time, because it says little about a shorter one.
    static constexpr int kBetweenSpeedChecksMs = 10000;

    static void beginNext();
    bool mayBegin() const;
    bool isNewerThan(const Ref<LineShare>& other) const;

    // About all downloads together: how many bytes they have received, when one was last given up because they were too
    // slow, and how long the others are then left alone.
    static inline double _allBytes = 0;
    static inline int _lastTooSlowTime = 0, _pauseMs = kBetweenSpeedChecksMs;

    const int _creationTime;
    // Null once it was called.
    Function<void()> _sendRequest;
    int _startTime = 0;
    int _lastProgressTime = 0, _othersProgressTime = 0;
    double _bytes = 0, _bytesAtLastProgress = 0;
    int _lastSpeedCheckTime = 0;
    double _bytesAtLastSpeedCheck = 0, _allBytesAtLastSpeedCheck = 0;
};
