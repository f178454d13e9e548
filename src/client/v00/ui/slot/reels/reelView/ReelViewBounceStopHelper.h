#pragma once

#include "common/gui/Destroyable.h"

class Event;
class ReelSymbol;

// Makes a reel bounce when it stops. The reel's symbols follow the movement of the child "tweenObject" in one of the
// machine's clips, which itself is never shown.
class ReelViewBounceStopHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    void init();
    // Returns whether the machine has a clip with a bounce animation.
    PROPERTY bool isInitiated();
    // Dispatched when the bounce has ended. Null if the machine has no clip with a bounce animation.
    PROPERTY Ref<Signal<>> bounceCompleted();

    // Starts the bounce. Uses the clip `overrideFqdn` instead of the machine's if it exists.
    void performBounceStop(Ref<List<Ref<ReelSymbol>>> symbols, Text overrideFqdn = nullptr);
    // Stops the bounce with the symbols at their current positions, without dispatching a signal.
    void cancel();

    void destroy() override;

private:
    Text getFQDN();
    Text getAlternateFQDN();
    Text findFqdn(Text overrideFqdn);
    void readPoints(const Text& fqdn);
    void onEnterFrame(Ref<Event> event);

    bool _isInitiated = false;
    Text _fqdn;
    Ref<Signal<>> _bounceCompleted;

    // The positions of "tweenObject" in each frame of the clip with the bounce animation that was read last.
    UNSEEN std::vector<Point> _frameLabelPoints;
    Text _pointsFqdn;

    // The bouncing symbols, or null while nothing bounces.
    Ref<List<Ref<ReelSymbol>>> _visibleSymbols;
    UNSEEN std::vector<Point> _originalPoints;
    int _totalFrames = 0;
    int _index = 0;
};
