/*
 * Reads a clip's record and prepares the definition for creating clips. The three read steps must
 * run in order on the same stream, since each continues where the previous one stopped. While the
 * timeline is read, frame labels can change the definition, so `properties` and `initialFrame` can
 * hold values from there as well as from the record's own fields. initModel() then connects the
 * definition to its package and atlas.
 */
#include "starpak/definition/starclip/RaraClipDefinition.h"

#include "starpak/definition/RaraPak.h"
#include "starpak/definition/RecordLayouts.h"
#include "starpak/definition/starclip/RaraClipFrameReader.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/ui/RaraClip.h"

static constexpr const char* kFirstFrameCommands = "RaraClipDefinition.addCommandToFirstFrame";

void RaraClipDefinition::readFromStream(Ref<RaraPakInputStream> stream)
{
    readPart1(stream);
    readPart2_sync(stream);
    readPart3(stream);
}

void RaraClipDefinition::readPart1(Ref<RaraPakInputStream> stream)
{
    RecordReader reader(*stream);
    Ref<List<Ref<OrvixGetterFunction>>> getters;
    RecordLayouts::beforeTimeline(reader, *this, getters);
    properties = OrvixGetterFunction::toDictionary(getters);
}

void RaraClipDefinition::readPart2_sync(Ref<RaraPakInputStream> stream)
{
    make<RaraClipFrameReader>(stream, this)->processAllFrames();
}

void RaraClipDefinition::readPart3(Ref<RaraPakInputStream> stream)
{
    RecordReader reader(*stream);
    // Reading the timeline may already have set the initial frame. The field is reset to show
    // whether the record stores one too, which takes precedence: with 5 from the timeline and 2
    // stored, the result is 2; with nothing stored, it is 5.
    int ofLabel = std::exchange(initialFrame, -1);
    RecordLayouts::afterTimeline(reader, *this);
    if (initialFrame == -1)
        initialFrame = ofLabel;
}

void RaraClipDefinition::initModel(Ref<RaraPak> pak)
{
    _pak = pak;
    // If no atlas has this name, `textureAtlasDefinition` isn't set here.
    if (managedAtlas)
        for (auto atlas : pak->texturesAtlasDefinitions())
            if (atlas->name == managedAtlas->atlasName)
                managedAtlas->textureAtlasDefinition = atlas;
}

Ref<RaraClip> RaraClipDefinition::createRaraClip()
{
    auto clip = make<RaraClip>();
    clip->constructRaraClip(pak(), this, true);
    return clip;
}

int RaraClipDefinition::getInitialFrame() const
{
    if (initialFrame != -1)
        return initialFrame;
    // The labels are tried in order: the current language, then "#Other", then the default
    // language. If the clip has none of them, it starts at frame 0.
    if (isLocalized)
        for (Text label : {RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL, Text("#Other"),
                 RaraPakLanguage::DEFAULT_LANGUAGE_FRAME_LABEL})
            if (hasFrameLabel(label))
                return getFrameNumberByLabel(label);
    return 0;
}

void RaraClipDefinition::setClientProperty(Text name, Value value)
{
    if (!properties)
        properties = make<Record>();
    properties->set(name, value);
}

void RaraClipDefinition::addCommandToFirstFrame(Ref<OrvixCommand> command)
{
    // The commands wait in `properties` under a reserved name until the frames exist.
    auto waiting = properties ? properties->get(kFirstFrameCommands).as<Array>() : nullptr;
    if (!waiting)
        setClientProperty(kFirstFrameCommands, waiting = make<Array>());
    waiting->push(command);
}

void RaraClipDefinition::commitFirstFrameCommands()
{
    auto waiting = properties ? properties->get(kFirstFrameCommands).as<Array>() : nullptr;
    if (!waiting)
        return;
    for (Value command : waiting)
        frames->first()->addCommand(command.to<Ref<OrvixCommand>>());
    // Without this, cloneProperties() would hand the waiting list to every new clip, and a second
    // call would add the commands again.
    properties->remove(kFirstFrameCommands);
}

void RaraClipDefinition::destroy()
{
    if (orvixFunctions)
        for (auto function : orvixFunctions)
            function->destroy();
    setLinkageName(nullptr);
    frames = nullptr;
    frameLabels = nullptr;
    frameLabelNames = nullptr;
    orvixFunctions = nullptr;
    properties = nullptr;
    _pak = {};
}
