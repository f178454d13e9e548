#pragma once

#include "common/gui/Destroyable.h"

class CountdownTimer;
class RaraClip;
class SmartButton;

// The base of a view that fills a clip from a model, by the names of its parts. A part that the art lacks is passed
// over. It follows its model only while the clip is on the stage, so nobody has to end it.
class ClipView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Null before it has a clip, and once it is destroyed.
    PROPERTY Ref<RaraClip> view() const { return _clip; }
    void destroy() override;

    // Of that very package: many have clips of the same name. An error when it is not loaded.
    static Ref<RaraClip> createClip(Text pakUrl, Text linkageName);
    // Nothing is called when the package can't be had.
    static void load(Text pakUrl, Function<void()> onLoaded);

protected:
    // Becomes the clip's manager, and fills it: now, whenever the signal tells of a change, and when
    // the screen has another size.
    void bind(Ref<RaraClip> clip, Ref<SignalBase> changed = nullptr);
    virtual void refresh() {}

    // ---- The parts, by name or by a path such as "row0.nameLabel" ----
    Ref<RaraClip> part(const Text& name) const;
    void show(const Text& name, bool visible);
    // In place of the "{x}" that the art wrote there, or as the whole text.
    void write(const Text& name, const Value& value);
    // A clip whose frames go from empty to full; the share from 0 to 1.
    void fill(const Text& name, double share);
    void stopAt(const Text& name, const Text& label);
    void onClick(const Text& name, Function<void()> listener);
    void enable(const Text& name, bool enabled);
    // In "endTimeLabel", and refreshes at the end. Without a time to come the "timer" is hidden.
    void countDownTo(double endTime);

private:
    Ref<RaraClip> holderOf(Text& path) const;
    void onShown();
    void onGone();

    Ref<RaraClip> _clip;
    Ref<SignalBase> _changed;
    Ref<Callable> _listener;
    Ref<CountdownTimer> _countdown;
    double _endTime = NaN;
};
