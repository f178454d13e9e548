#pragma once

#include "platform/display/Stage.h"

// Counts frames, for developers' views.
class CurrentFrameHelper : public Object {
    CLASS()
public:
    PROPERTY static Ref<CurrentFrameHelper> instance()
    {
        static const auto& helper = *new Ref(make<CurrentFrameHelper>());
        return helper;
    }

    // Nothing while it counts already.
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
    // The first one is 0.
    PROPERTY int currentFrame() const { return _currentFrame; }

private:
    void onExitFrame() { ++_currentFrame; }

    Ref<Stage> _stage;
    int _currentFrame = -1;
};
