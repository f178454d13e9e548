#pragma once

#include "v00/ui/table/TableView.h"

class TimeoutInfo;

// The time that is left for a bet or a move. Its clip is seen only while it runs, and may have a "bar", whose last
// frame is full, and a "secondsLabel".
class TableCountdown : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> clip) override;

    // Until that time of the server's clock. One that runs already goes on; one that has run out doesn't run again.
    void runUntil(double endTime);
    void stop();
    PROPERTY bool isRunning() const { return bool(_timeout); }

    // At the beginning of each second, with the seconds that are left.
    const Ref<Signal<int>> ticked = make<Signal<int>>();
    // Never from within runUntil().
    const Ref<Signal<>> elapsed = make<Signal<>>();

private:
    double show();
    void tick();

    Ref<RaraClip> _clip, _bar;
    Ref<TimeoutInfo> _timeout;
    double _endTime = NaN, _elapsedAt = NaN, _length = 0;
    int _seconds = 0;
};
