#pragma once

#include "v00/ui/table/TableView.h"

class TimeoutInfo;

// Shows the time that is left for a bet or a move. Its clip is visible only while the countdown runs. It may have a
// "bar", whose last frame shows a full bar, and a "secondsLabel".
class TableCountdown : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> clip) override;

    // Runs until this time of the server's clock. Does nothing if the countdown already runs until then, or has already
    // elapsed at that time.
    void runUntil(double endTime);
    void stop();
    PROPERTY bool isRunning() const { return bool(_timeout); }

    // Dispatched every second, with the number of seconds left.
    const Ref<Signal<int>> ticked = make<Signal<int>>();
    // Dispatched when the time is over, but never during runUntil().
    const Ref<Signal<>> elapsed = make<Signal<>>();

private:
    double show();
    void tick();

    Ref<RaraClip> _clip, _bar;
    Ref<TimeoutInfo> _timeout;
    double _endTime = NaN, _elapsedAt = NaN, _length = 0;
    int _seconds = 0;
};
