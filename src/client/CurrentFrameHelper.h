#pragma once

#include "platform/display/Stage.h"

// Counts frames, for developer tools.
class CurrentFrameHelper : public Object {
    CLASS()
public:
    PROPERTY static Ref<CurrentFrameHelper> instance()
    {
        static const auto& helper = *new Ref(make<CurrentFrameHelper>());
        return helper;
    }

    // Starts counting, unless it has been started already.
    void init(Ref<Stage> stage)
    {
        if (_stage)
            return;
        _stage = stage;
        _stage->addEventListener("exitFrame", {this, &CurrentFrameHelper::onExitFrame});
    }
    void destroy()
    {
        if (_stage)
            _stage->removeEventListener("exitFrame", {this, &CurrentFrameHelper::onExitFrame});
        _stage = nullptr;
        _currentFrame = -1;
    }
    // The number of the current frame, counted from 0; -1 before the first frame.
    PROPERTY int currentFrame() const { return _currentFrame; }

private:
    void onExitFrame() { ++_currentFrame; }

    Ref<Stage> _stage;
    int _currentFrame = -1;
};
