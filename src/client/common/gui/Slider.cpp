/*
 * Runs a timing game on a clip: start() swings a marker between the ends of a track, stop()
 * freezes it, and accuracy() rates where it stands. The tween drives the property "position", so
 * its steps go through setPosition(), which moves the marker. stop() has an effect only after
 * start().
 */
#include "common/gui/Slider.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "platform/tween/Easing.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"

Slider::Slider(Ref<RaraClip> clip)
    : _clip(clip), _marker(clip->fish("marker")), _track(clip->fish("track")->getBounds(_marker->parent()))
{
    setPosition(-1);
}

void Slider::start()
{
    constexpr int kEndless = 1'000'000;
    double seconds = _clip->getClientProperty("swingSeconds", 0.9).toNumber();
    _swing = Tween::to(Ref(this), seconds, {{"position", 1}}, {Easing::linear})->repeat(kEndless, true);
    // Stop when the finger comes down. If the player had to lift it first, the middle would be too hard to hit.
    _clip->fishSmartButton("stopButton")->mouseDown()->add(this, &Slider::stop);
}

void Slider::stop()
{
    // Taking the tween out of the field first makes a second call return early, so `stopped` is
    // dispatched once per swing.
    auto swing = std::exchange(_swing, nullptr);
    if (!swing)
        return;
    swing->kill();
    _clip->fishSmartButton("stopButton")->setEnabled(false);
    stopped->dispatch();
}

void Slider::setPosition(double position)
{
    _position = position;
    // Maps -1 to 1 onto the track: with x 100 and width 200, -1 gives 100, 0 gives 200 and 1 gives
    // 300.
    _marker->setX(_track.x + _track.width * (position + 1) / 2);
}

double Slider::accuracy() const
{
    double off = std::abs(_position);
    // With the default zone of 0.08, a marker at -0.05 gives 1, and one at 0.254 gives 0.746,
    // rounded to 0.75.
    return off <= _clip->getClientProperty("perfectZone", 0.08).toNumber() ? 1 : std::round((1 - off) * 100) / 100;
}

Ref<ITask> Slider::createShowPercentageTask()
{
    constexpr double kCountingSeconds = 0.7;
    auto tasks = make<TaskSequence>();
    // The accuracy is read when the task runs, not when it is created.
    tasks->appendMethod({this, [this] {
                             if (auto count = TickupHelper::fish(_clip, "percentageLabel", nullptr, "%"))
                                 count->tickup(std::round(accuracy() * 100), kCountingSeconds);
                         }});
    tasks->appendClipPlay(_clip, "#ShowPercentage");
    return tasks;
}

void Slider::destroy()
{
    _swing = nullptr;
    endCallbacks(this);
}
