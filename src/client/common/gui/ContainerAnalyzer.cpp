/*
 * Walks a display tree from the given object downwards and collects one line of text per object,
 * which is then logged at debug level. The recursion shares the depth, the counter and the text as
 * fields. The counter and the text aren't cleared between calls, so a second analysis with the
 * same analyzer adds to the first.
 */
#include "common/gui/ContainerAnalyzer.h"

#include "platform/log/Log.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "starpak/ui/Images.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(ContainerAnalyzer::record);

void ContainerAnalyzer::analyzeDisplayObject(Ref<DisplayObject> displayObject)
{
    // The walk runs even if debug logging is off, so text() and count() are filled in either way.
    analyzeDisplayObjectImpl(displayObject);
    if (!logger.isDebugEnabled())
        return;
    logger.debug("================== Stage Items Begin ==============");
    logger.debug("{0}", text());
    logger.debug("================== Stage Items End - counted {0} elements ==============", _count);
}

// Returns the details that only this kind of object has.
static Text specialsOf(const Ref<DisplayObject>& object)
{
    if (auto clip = as<RaraClip>(object))
        return Text(", frame[") + clip->currentFrame() + "], qualifiedName=" + clip->getFullyQualifiedName();
    if (auto sprite = as<ImageSprite>(object))
        return Text(" spriteImages: ") + sprite->definition()->imagePlacements->size();
    auto image = as<PakImage>(object);
    auto atlas = image && !is<AtlasDividedImage>(image) ? image->getTextureAtlasData() : nullptr;
    return atlas ? ", atlas=" + atlas->name : "";
}

void ContainerAnalyzer::analyzeDisplayObjectImpl(Ref<DisplayObject> displayObject)
{
    ++_count;
    // Indents by seven spaces per level and pads the level to two digits: at level 2, the line
    // begins with 14 spaces and then " #02. ".
    Text line = Text(std::string(size_t(_level) * 7, ' ')) + " #" + (_level < 10 ? "0" : "") + _level + ". "
        + displayObject->classOf().simpleName() + ": name=" + displayObject->name()
        + ", visible=" + Text::of(displayObject->visible());
    if (displayObject->mask())
        line += ", masked";
    if (displayObject->blendMode() != "auto")
        line += ", blendMode=" + displayObject->blendMode();
    _text += (line + specialsOf(displayObject) + "\n").view();

    auto container = as<Container>(displayObject);
    if (!container)
        return;
    ++_level;
    // A hidden child is left out with everything in it. The object at which the analysis starts is
    // written even if it is hidden.
    for (auto& child : container->children())
        if (child->visible())
            analyzeDisplayObjectImpl(child);
    --_level;
}
