#pragma once

#include "platform/tween/Playing.h"

// Tweens, and other timelines, side by side and one after the other. It completes when the last of them has.
//
//     make<Timeline>()->append(grow)->append(shrink, -0.1)->completed->add(this, &Popup::shown);
class Timeline final : public Playing {
    CLASS()
public:
    // So many seconds after the present end; a negative offset begins before the others have ended. These
    // return the timeline itself.
    Ref<Timeline> append(Ref<Playing> part, double offset = 0);
    // All of them begin together.
    UNLISTED Ref<Timeline> appendAll(const std::vector<Ref<Playing>>& parts, double offset = 0);
    // Nothing moves for so long.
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
    // The length that gaps have asked for.
    double _least = 0;
};
