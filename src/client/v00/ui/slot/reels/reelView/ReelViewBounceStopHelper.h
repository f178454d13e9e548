#pragma once

#include "common/gui/Destroyable.h"

class Event;
class ReelSymbol;

// Ends the stop of a reel with a bounce: its symbols follow, frame by frame, the child "tweenObject" of a clip of the
// machine that is never shown.
class ReelViewBounceStopHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    void init();
    // Whether the machine has such a clip.
    PROPERTY bool isInitiated();
    // Null when it has none.
    PROPERTY Ref<Signal<>> bounceCompleted();

    // By the other clip, if that exists.
    void performBounceStop(Ref<List<Ref<ReelSymbol>>> symbols, Text overrideFqdn = nullptr);
    // Leaves the symbols where they are, and tells nobody.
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

    // Where the child stands in each frame of the clip that was read last.
    UNSEEN std::vector<Point> _frameLabelPoints;
    Text _pointsFqdn;

    // Null while it does not bounce.
    Ref<List<Ref<ReelSymbol>>> _visibleSymbols;
    UNSEEN std::vector<Point> _originalPoints;
    int _totalFrames = 0;
    int _index = 0;
};
