#pragma once

#include "runtime/Runtime.h"

class ITask;
class RaraClip;

// A switch that shows or hides something by the labels "#Show", "#Hide", "#Shown" and "#Hidden" of a clip, each with a
// prefix behind the "#".
class VisibilityHelper : public Object {
    CLASS()
public:
    // A clip that shows more than what is switched has to stay visible itself.
    explicit VisibilityHelper(Ref<RaraClip> clip, Text prefix = "", bool contentAlwaysVisible = false)
        : _clip(clip), _prefix(prefix), _contentAlwaysVisible(contentAlwaysVisible)
    {
    }

    // As it was asked for last.
    bool isHidden() const { return !_isShown; }
    // The caller executes it. What is so already is not animated again.
    Ref<ITask> getVisibilityTask(bool visible, bool animate);

private:
    const Ref<RaraClip> _clip;
    const Text _prefix;
    const bool _contentAlwaysVisible;
    bool _isShown = false;
};
