#pragma once

#include "runtime/Runtime.h"

class ITask;
class RaraClip;

// Shows and hides something by the clip's labels "#Show", "#Hide", "#Shown" and "#Hidden". With the prefix "Panel", the
// labels are "#PanelShow" and so on.
class VisibilityHelper : public Object {
    CLASS()
public:
    // Set `contentAlwaysVisible` if the clip also contains other things: then the clip itself is never hidden.
    explicit VisibilityHelper(Ref<RaraClip> clip, Text prefix = "", bool contentAlwaysVisible = false)
        : _clip(clip), _prefix(prefix), _contentAlwaysVisible(contentAlwaysVisible)
    {
    }

    // Returns true if hiding was requested last, or if nothing has been requested yet.
    bool isHidden() const { return !_isShown; }
    // Returns a task that shows or hides the clip; the caller has to execute it. With `animate`, the task does nothing
    // if the last call has asked for the same.
    Ref<ITask> getVisibilityTask(bool visible, bool animate);

private:
    const Ref<RaraClip> _clip;
    const Text _prefix;
    const bool _contentAlwaysVisible;
    bool _isShown = false;
};
