/*
 * Moves a text to the left behind its mask and back again. The constructor checks and prepares the
 * field, then ties start() and stop() to the clip's time on the stage. start() measures how far
 * the text sticks out and calls slide(), at once or after a first pause.
 */
#include "ui/utils/MarqueeTextFieldHelper.h"

#include "common/gui/StageHelper.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/display/TextField.h"
#include "platform/tween/Tween.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/ui/RaraClip.h"

void MarqueeTextFieldHelper::install()
{
    ViewInitRequestCommand::register_("Marquee", [](Ref<RaraClip> clip) { make<MarqueeTextFieldHelper>(clip); });
}

// Looks at direct children alone and takes the first match, so a text that is nested deeper isn't
// found.
static Ref<DisplayObject> firstTextField(const Ref<RaraClip>& clip)
{
    for (auto& child : clip->children())
        if (is<TextField>(child) || is<OrvixTextField>(child))
            return child;
    throw Error("MarqueeTextFieldHelper couldn't find textfield!");
}

// The initial pause falls back to `_stopDurationInMs`, so that member must remain declared before
// `_initialStopDurationInMs`.
MarqueeTextFieldHelper::MarqueeTextFieldHelper(Ref<RaraClip> clip)
    : _textField(firstTextField(clip)), _pixelsPerSecond(clip->getClientProperty("pixels_per_second", 50).toInt()),
      _stopDurationInMs(clip->getClientProperty("stop_duration_in_ms", 500).toInt()),
      _initialStopDurationInMs(clip->getClientProperty("initial_stop_duration_in_ms", _stopDurationInMs).toInt())
{
    // start() and slide() use absolute positions, from 0 to `-way`, so another start position
    // would be lost.
    if (_textField->x() != 0)
        throw Error("MarqueeTextFieldHelper textfield must have x=0");
    if (!_textField->mask())
        throw Error("MarqueeTextFieldHelper textfield must have a mask!");
    if (auto field = as<TextField>(_textField)) {
        field->setAutoScale(false);
        field->setWordWrap(false);
    } else if (auto field = as<OrvixTextField>(_textField)) {
        field->setAutoScale(false);
        field->setHAlign(Align::Left);
    }
    StageHelper::listenToStage(clip, {this, &MarqueeTextFieldHelper::start}, {this, &MarqueeTextFieldHelper::stop});
}

void MarqueeTextFieldHelper::start()
{
    // Make the field as wide as its text, whatever the alignment is.
    if (auto field = as<TextField>(_textField))
        field->setWidth(field->textBounds().width * field->scaleX());
    _textField->setX(0);
    // A text of 300 pixels behind a mask of 200 gives a way of 100, which takes 2 seconds at 50
    // pixels per second. A text that fits stays still, and a speed of 0 must not reach the
    // division in slide().
    double way = _textField->width() - _textField->mask()->width();
    if (way <= 0 || _pixelsPerSecond <= 0)
        return;
    if (_initialStopDurationInMs > 0)
        _initialStop =
            TimeoutHelper::invokeLater({this, &MarqueeTextFieldHelper::slide}, _initialStopDurationInMs, {way});
    else
        slide(way);
}

void MarqueeTextFieldHelper::slide(double way)
{
    _tween = Tween::to(_textField, way / _pixelsPerSecond, {{"x", -way}}, {Easing::linear})
                 ->repeat(std::numeric_limits<int>::max(), true, _stopDurationInMs / 1000.);
}

// The clip can leave the stage during the first pause or during the slide, so both the timer and
// the tween are ended.
void MarqueeTextFieldHelper::stop()
{
    TimeoutHelper::clearTimeoutById(std::exchange(_initialStop, 0));
    if (_tween)
        _tween->kill();
    _tween = nullptr;
}
