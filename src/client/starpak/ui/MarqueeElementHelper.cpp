/*
 * Scrolls a text that is wider than its box by moving the text field behind a fixed mask. create()
 * wraps the field in a proxy that can measure its letters, and gives it to a
 * MarqueeDynamicTextField. There, restart() measures the text and sets the start time, and
 * onEnterFrame() derives the position from the time that has passed since then.
 */
#include "starpak/ui/MarqueeElementHelper.h"

#include "platform/clock/Clock.h"
#include "platform/display/Image.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/DynamicTextField.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/ui/RaraClip.h"

// A text that scrolls doesn't need to be scaled down.
TextFieldMarqueeProxy::TextFieldMarqueeProxy(Ref<DynamicTextField> field) : _field(field)
{
    field->setAutoScale(false);
}
Ref<ITextField> TextFieldMarqueeProxy::textField() { return _field; }
Rectangle TextFieldMarqueeProxy::textBounds() { return _field->textBounds(); }

OrvixTextFieldMarqueeProxy::OrvixTextFieldMarqueeProxy(Ref<OrvixTextField> field) : _field(field)
{
    // With automatic scaling, OrvixTextField would shrink the letters to the width of the box, and
    // nothing would be left to scroll.
    field->setAutoScale(false);
}
Ref<ITextField> OrvixTextFieldMarqueeProxy::textField() { return _field; }
Rectangle OrvixTextFieldMarqueeProxy::textBounds() { return _field->getBounds(); }

MarqueeDynamicTextField::MarqueeDynamicTextField(
    Ref<MarqueeElementDefinition> definition, Ref<MarqueeText> marqueeText, Rectangle box)
    : _marqueeText(marqueeText), _field(as<DisplayObject>(marqueeText->textField())), _box(box),
      _pixelsPerSecond(definition->pixelsPerSecond > 0 ? definition->pixelsPerSecond : 60),
      _stopMs(definition->stopDurationMillis >= 0 ? definition->stopDurationMillis : 2000)
{
    // Nothing is measured here. The first frame finds that the text differs from _shown and calls
    // restart().
    addChild(_field);
    auto window = make<Canvas>();
    // The mask is higher than the text, because letters and their glow can exceed the box.
    window->drawRectangle(box.x, box.y - box.height, box.width, box.height * 3);
    addChild(window);
    _field->setMask(window);
    addEventListener("enterFrame", {this, &MarqueeDynamicTextField::onEnterFrame});
}

void MarqueeDynamicTextField::setTemplateText(Text templateText)
{
    // The wrapped field has to implement ITemplateText. The next frame notices the changed text.
    as<ITemplateText>(_field)->setTemplateText(templateText);
}

void MarqueeDynamicTextField::restart()
{
    Rectangle letters = _marqueeText->textBounds();
    _shown = text();
    _started = Clock::the().uptime();
    _way = std::max(letters.width - _box.width, 0.);
    // With letters at x 5, 300 wide, and a box at 0, 200 wide, _way is 100 and the field starts at
    // -5, which puts the first letter at the box's left edge. A text that fits stays at 0 and
    // keeps its own alignment.
    _start = _way > 0 ? _box.x - letters.x : 0;
    _field->setX(_start);
}

// The text stops for a while at both ends.
void MarqueeDynamicTextField::onEnterFrame()
{
    // Negative during the first stop, which the clamp below turns into no movement. With 120
    // pixels to go, 60 pixels per second and stops of 2000 ms, the text moves from 2 s to 4 s and
    // restarts after 6 s.
    double running = Clock::the().uptime() - _started - _stopMs;
    bool isOver = running > _way / _pixelsPerSecond * 1000 + _stopMs;
    if (text() != _shown || (isOver && _way > 0))
        restart();
    else
        _field->setX(_start - std::clamp(running / 1000 * _pixelsPerSecond, 0., _way));
}

Ref<DisplayObject> MarqueeElementHelper::create(Ref<RaraPak> pak, Ref<MarqueeElementDefinition> marquee)
{
    auto object = RaraClip::createChild(pak, pak->getDefinition(marquee->scrolledObjectDefinitionId), 0);
    if (auto field = as<DynamicTextField>(object)) {
        Rectangle box = field->definition()->bounds;
        return make<MarqueeDynamicTextField>(
            marquee, make<TextFieldMarqueeProxy>(field), Rectangle{0, 0, box.width, box.height});
    }
    // OrvixTextField lays out its letters from the x and y of its bounds, so this box keeps them,
    // while the box above starts at 0.
    if (auto field = as<OrvixTextField>(object))
        return make<MarqueeDynamicTextField>(
            marquee, make<OrvixTextFieldMarqueeProxy>(field), field->definition()->bounds);
    return object;
}
