#pragma once

#include "common/gui/Destroyable.h"

class CountdownTimer;
class ITask;
class RaraClip;
class SmartButton;

// Base class of views that fill a clip from a model. A view finds the parts of the clip by name and ignores missing
// ones. It only listens to its model while the clip is on the stage, so nobody has to destroy it.
class ClipView : public Object, public virtual Destroyable {
    CLASS()
public:
    // The clip that the view fills. Null before bind() and after destroy().
    PROPERTY Ref<RaraClip> view() const { return _clip; }
    void destroy() override;

    // Creates a clip from exactly this package, because many packages have clips of the same name. Throws an error if
    // the package isn't loaded.
    static Ref<RaraClip> createClip(Text pakUrl, Text linkageName);
    // Loads the package, then calls the function. If the network fails, tries again until the returned task is
    // cancelled. Returns null if there is no package.
    static Ref<ITask> load(Text pakUrl, Function<void()> onLoaded);

protected:
    // Connects the view to the clip and calls refresh(): now, whenever the signal is dispatched, and when the size of
    // the screen changes.
    void bind(Ref<RaraClip> clip, Ref<SignalBase> changed = nullptr);
    virtual void refresh() {}

    // ---- The parts, by name or by a path such as "row0.nameLabel" ----
    Ref<RaraClip> part(const Text& name) const;
    void show(const Text& name, bool visible);
    // Shows the value in the text field with this name. It replaces the placeholder "{x}" in the artist's text or, if
    // there is none, the whole text.
    void write(const Text& name, const Value& value);
    // Shows a share from 0 to 1 in the progress bar with this name, a clip whose frames go from empty to full.
    void fill(const Text& name, double share);
    void stopAt(const Text& name, const Text& label);
    void onClick(const Text& name, Function<void()> listener);
    void enable(const Text& name, bool enabled);
    // Shows the remaining time in "endTimeLabel", and refreshes the view at the end. Hides "timer" if the time has
    // already passed.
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
