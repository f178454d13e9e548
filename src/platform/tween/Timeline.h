#pragma once

#include "platform/tween/Playing.h"

// Plays tweens and other timelines, at the same time or one after the other. Completes when the last of them has
// completed.
//
//     make<Timeline>()->append(grow)->append(shrink, -0.1)->completed->add(this, &Popup::shown);
class Timeline final : public Playing {
    CLASS()
public:
    // Adds a part that begins this many seconds after the end of all earlier parts, or before their end if the offset
    // is negative. Returns the timeline itself, like the functions below.
    Ref<Timeline> append(Ref<Playing> part, double offset = 0);
    // Adds several parts that begin at the same time.
    UNLISTED Ref<Timeline> appendAll(const std::vector<Ref<Playing>>& parts, double offset = 0);
    // Adds a pause.
    Ref<Timeline> appendGap(double seconds);
    Ref<Timeline> paused();

protected:
    double length() const override;
    void show(double time) override;
    void killParts() override;
    bool belongsTo(const EndingOwners& owners) const override;
    void endTweensOf(const Ref<Object>& target, bool complete) override;

private:
    struct Part {
        Ref<Playing> playing;
        double at;
    };
    void place(Ref<Playing> part, double at);

    std::vector<Part> _parts;
    // The timeline takes at least this long, even if its parts end earlier. Increased by appendGap().
    double _least = 0;
};
