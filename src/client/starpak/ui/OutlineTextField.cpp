/*
 * Gives a text field its glows and shadows and ties its texture to the stage. The constructor
 * turns the package's filters into a compositor, then registers the stage listeners through
 * setTexturePersistent(). A stage event passes through GpuAccessState to updateTexture(), which
 * redraws the text or releases the texture. The static helpers check a font and build a text
 * format, and both accept a null font.
 */
#include "starpak/ui/OutlineTextField.h"

#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "gpu/GpuAccessState.h"
#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/filters/RaraPakFilter.h"
#include "starpak/definition/text/GpuFonts.h"

static constinit Log logger(OutlineTextField::record);

// The pak must not be null, because its name goes into the message. A null font counts as not
// registered.
void OutlineTextField::checkFont(Ref<FontDefinition> font, Ref<RaraPak> pak, int definitionId)
{
    if (font && GpuFonts::isFontRegistered(font->name))
        return;
    Text message =
        "Font not registered: '" + (font ? font->name : Text()) + "' " + pak->name() + "/fontId=" + definitionId;
    logger.error("{0}", message);
    if (OrvixEnvironment::isNotInProduction())
        CommonSignals::notifyError->dispatch(message);
}

TextFormat OutlineTextField::formatOf(const Ref<FontDefinition>& font, int size, int color)
{
    return {font ? GpuFonts::getFontName(font->name) : Text(), double(size), color};
}

OutlineTextField::OutlineTextField(double width, double height, Text text, TextFormat format, TextOptions options,
    Ref<List<Ref<RaraPakFilter>>> filters)
    : TextField(width, height, std::move(text), std::move(format), options)
{
    setCompositor(make<RaraPakTrueTypeCompositor>(RaraPakFilter::toHostFilterArray(filters)));
    setTexturePersistent(true);
}

void OutlineTextField::setTexturePersistent(bool persistent)
{
    if (persistent == _texturePersistent)
        return;
    _texturePersistent = persistent;
    listenToStage(persistent);
}

void OutlineTextField::listenToStage(bool listen)
{
    for (const char* event : {"addedToStage", "removedFromStage"})
        if (listen)
            addEventListener(event, {this, &OutlineTextField::onStageChanged});
        else
            removeEventListener(event, {this, &OutlineTextField::onStageChanged});
}

void OutlineTextField::onStageChanged() { GpuAccessState::invokeWhenAllowed({this, &OutlineTextField::updateTexture}); }

// The field can have been added or removed while the GPU was not available.
void OutlineTextField::updateTexture()
{
    // The stage is read when this call runs, not when the event came. A field that was added and
    // removed again in the meantime thus releases its texture.
    if (stage())
        redraw();
    else
        releaseTexture();
}

void OutlineTextField::dispose()
{
    TextField::dispose();
    listenToStage(_texturePersistent);
}
