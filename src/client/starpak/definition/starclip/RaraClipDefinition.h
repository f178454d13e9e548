#pragma once

#include "starpak/definition/ExportedDefinition.h"
#include "starpak/definition/starclip/ManagedAtlas.h"
#include "starpak/definition/starclip/RaraClipFrame.h"

class OrvixFunction;
class RaraClip;
class RaraPak;

// Where the record of a clip began that is read piece by piece.
class RaraClipDefinitionAsyncReadData : public Object {
    CLASS()
public:
    RaraClipDefinitionAsyncReadData(int bytesAvailableOnStart, int tagLength)
        : bytesAvailableOnStart(bytesAvailableOnStart), tagLength(tagLength)
    {
    }
    const int bytesAvailableOnStart, tagLength;
};

// A clip as its package describes it: ready frames, made from the timeline while the package is read. Any number of
// clips play it.
class RaraClipDefinition : public ExportedDefinition {
    CLASS()
public:
    // Null until the timeline is compiled.
    Ref<List<Ref<RaraClipFrame>>> frames;
    // The first frame of each label, and the labels in the order in which they come.
    Ref<Map<Text, int>> frameLabels;
    Ref<List<Text>> frameLabelNames;
    // Blocks of commands that are called by name; or null.
    Ref<List<Ref<OrvixFunction>>> orvixFunctions;
    // What every new clip begins with as its client properties; or null.
    Ref<Record> properties;
    // Has a frame for each language.
    bool isLocalized = false;
    // The recorded one, or -1.
    int initialFrame = -1;
    Ref<ManagedAtlas> managedAtlas;
    // Only while the clip is read piece by piece.
    Ref<RaraClipDefinitionAsyncReadData> asyncReadData;

    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }
    void initModel(Ref<RaraPak> pak);
    // A new clip, on its first frame.
    Ref<RaraClip> createRaraClip();

    bool hasFrameLabel(Text label) const { return frameLabels && frameLabels->has(label); }
    // -1 when there is none.
    int getFrameNumberByLabel(Text label) const { return frameLabels ? frameLabels->get(label, -1) : -1; }
    // Where a new clip begins: for a localized one, the frame of the player's language.
    int getInitialFrame() const;

    // Null when there are none.
    Ref<Record> cloneProperties() const { return properties ? properties->copy() : nullptr; }
    void setClientProperty(Text name, Value value);
    // For commands that frame labels add while there are no frames yet.
    void addCommandToFirstFrame(Ref<OrvixCommand> command);
    void commitFirstFrameCommands();

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    // What stands before the timeline, the timeline, and what stands behind it.
    void readPart1(Ref<RaraPakInputStream> stream);
    void readPart2_sync(Ref<RaraPakInputStream> stream);
    void readPart3(Ref<RaraPakInputStream> stream);
    void destroy() override;

private:
    Weak<RaraPak> _pak;
};
