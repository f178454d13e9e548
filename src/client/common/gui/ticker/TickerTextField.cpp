/*
 * Shows a number as a row of character clips, which are created on demand and reused.
 * updateValue() splits the number into digits from the right, then either sets them at once or
 * prepares the changed ones and plays their clips in one task. When that task completes,
 * onRolled() dispatches completeSignal, which a TickerFieldTickupTask uses to start its next step.
 * _value already holds the new number while the digits still roll.
 */
#include "common/gui/ticker/TickerTextField.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/ticker/TickerFieldTickupTask.h"
#include "common/tasks/TaskRace.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starclip/commands/EventCommands.h"
#include "starpak/ui/RaraClip.h"

// ---- One character ----

TickerFieldCharacter::TickerFieldCharacter(Ref<RaraClip> view)
    : _view(view), _bounds(ContainerUtils::fishAndHideBounds(view).value_or(view->getBounds(view)))
{
}

// Counts from the label's frame to the first frame from there on that dispatches "complete", or to
// the end of the clip if none does. With the label at index 10 and the event at 18, the result is
// 8. A missing label gives 0, which makes TickerFieldTickupTask go to its target in one roll.
int TickerFieldCharacter::framesOf(const Text& label) const
{
    int first = _view->definition()->getFrameNumberByLabel(label);
    if (first < 0)
        return 0;
    auto& frames = _view->definition()->frames->items();
    for (size_t i = size_t(first); i < frames.size(); ++i)
        for (auto command : frames[i]->commands ? frames[i]->commands->items() : std::vector<Ref<OrvixCommand>>())
            if (auto event = as<DispatchEventCommand>(command); event && event->eventName == "complete")
                return int(i) - first;
    return int(frames.size()) - first;
}

void TickerFieldCharacter::show(const Text& digit, const Text& nextDigit, const Text& sign)
{
    ContainerUtils::updateSmartTextField(_view, "digit", digit);
    ContainerUtils::updateSmartTextField(_view, "nextDigit", nextDigit);
    ContainerUtils::updateSmartTextField(_view, "sign", sign);
}

bool TickerFieldCharacter::prepareAnimation(Text digit)
{
    if (digit == _digit)
        return false;
    // The old digit goes into the first text and the new one into the second, so the clip has both
    // while it rolls.
    show(_digit, digit, "");
    _digit = digit;
    return true;
}

void TickerFieldCharacter::setValue(Text digit)
{
    // After rolling, the second text is the visible one.
    show(digit, digit, "");
    _digit = digit;
}

void TickerFieldCharacter::setValueNoMask(Text character)
{
    show("", "", character);
    _digit = "";
}

// ---- The row of characters ----

TickerTextField::TickerTextField(Ref<RaraClip> view) : _view(view)
{
    // This child only serves as a template: its definition, scale and roll lengths are kept, and
    // characterAt() creates the characters that are shown.
    auto character = as<RaraClip>(view->getChildByName("tickerCharacter"));
    if (!character)
        throw Error("No clip \"tickerCharacter\" in " + view->toString());
    _definition = character->definition();
    _scaleX = character->scaleX();
    _scaleY = character->scaleY();
    auto measured = make<TickerFieldCharacter>(character);
    _tickUpFrameDuration = measured->tickUpFrameDuration();
    _tickDownFrameDuration = measured->tickDownFrameDuration();
    view->removeChild(character);
}

double TickerTextField::shownOf(double value) { return std::isfinite(value) ? std::max(std::floor(value), 0.) : NaN; }

void TickerTextField::tickup(double newValue, double durationSeconds)
{
    make<TickerFieldTickupTask>(this, newValue, durationSeconds)->execute();
}

void TickerTextField::updateValue(double value, bool animated)
{
    // NaN never equals itself, so a field that stays empty needs its own test. An unchanged number
    // returns without dispatching completeSignal, so whoever waits for the signal must roll to a
    // different one.
    value = shownOf(value);
    if (value == _value || (std::isnan(value) && std::isnan(_value)))
        return;
    Text label = _value < value ? "#TickUp" : "#TickDown";
    _value = value;
    auto rolls = animated && !std::isnan(value) ? make<TaskRace>() : nullptr;
    _animationTask = rolls;

    int slots = 0;
    // The first slot is filled even for 0, while NaN fills none. For 1234, the digits 4, 3 and 2
    // take slots 0 to 2, the comma slot 3, and 1 slot 4. For 123, the loop ends before a comma is
    // due.
    for (double rest = value; slots == 0 ? !std::isnan(rest) : rest > 0; rest = std::floor(rest / 10)) {
        // Put a comma between groups of three digits.
        if (slots % 4 == 3)
            characterAt(slots++)->setValueNoMask(",");
        auto character = characterAt(slots++);
        Text digit = Text::of(std::fmod(rest, 10));
        if (!rolls)
            character->setValue(digit);
        else if (character->prepareAnimation(digit))
            rolls->appendClipPlay(character->view(), label);
    }
    // Characters left over from a longer number are hidden but stay in the list, and characterAt()
    // shows them again when the number grows.
    for (int i = slots; i < _characters->size(); ++i) {
        _characters[i]->setValue("");
        _characters[i]->view()->setVisible(false);
    }

    if (!rolls)
        return;
    rolls->getCompleteSignal()->addOnce(this, &TickerTextField::onRolled);
    rolls->execute();
}

void TickerTextField::onRolled()
{
    // Clear this before telling the listeners, because they may start the next roll.
    _animationTask = nullptr;
    _completeSignal->dispatch();
}

// New slots must be requested in order, because a new character is appended and its index has to
// match its slot. With a width of 20 and a scale of 0.5, slot 2 is placed at x = -20.
Ref<TickerFieldCharacter> TickerTextField::characterAt(int slot)
{
    if (slot < _characters->size()) {
        _characters[slot]->view()->setVisible(true);
        return _characters[slot];
    }
    auto clip = _definition->createRaraClip();
    auto character = make<TickerFieldCharacter>(clip);
    clip->setScaleX(_scaleX);
    clip->setScaleY(_scaleY);
    clip->setX(-(slot * character->bounds().width * _scaleX));
    _characters->push(character);
    _view->addChild(clip);
    return character;
}
