#pragma once

#include "runtime/Geometry.h"
#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@stage_shake": the whole screen moves as the clip's hidden part "shakeGuide" does.
class StageShakeCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// One shake. It begins when the clip is on the stage, and ends when the clip or its guide leaves it.
class StageShakeHelper : public Object {
    CLASS()
public:
    void performShake(Ref<RaraClip> source);

private:
    void start();
    void onFrame();
    void end();

    Ref<RaraClip> _source, _guide;
    Point _guideRests;
};
