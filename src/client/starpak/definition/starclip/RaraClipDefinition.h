#pragma once

#include "starpak/definition/ExportedDefinition.h"
#include "starpak/definition/starclip/ManagedAtlas.h"
#include "starpak/definition/starclip/RaraClipFrame.h"

class OrvixFunction;
class RaraClip;
class RaraPak;

// The position and length of a clip's record, while the clip is read over several frames of the game.
class RaraClipDefinitionAsyncReadData : public Object {
    CLASS()
public:
    RaraClipDefinitionAsyncReadData(int bytesAvailableOnStart, int tagLength)
        : bytesAvailableOnStart(bytesAvailableOnStart), tagLength(tagLength)
    {
    }
    const int bytesAvailableOnStart, tagLength;
};

// A clip as its package describes it. Its frames are built from the timeline while the package is read. Any number of
// clips on the screen can use the same definition.
class RaraClipDefinition : public ExportedDefinition {
    CLASS()
public:
    // The frames of the clip. Null until the timeline has been read.
    Ref<List<Ref<RaraClipFrame>>> frames;
    // The first frame of each label, and the labels in the order of their frames.
    Ref<Map<Text, int>> frameLabels;
    Ref<List<Text>> frameLabelNames;
    // Blocks of commands that can be called by name, or null.
    Ref<List<Ref<OrvixFunction>>> orvixFunctions;
    // The client properties that every new clip starts with, or null.
    Ref<Record> properties;
    // Whether the clip has a frame for each language.
    bool isLocalized = false;
    // The initial frame that is stored in the package, or -1.
    int initialFrame = -1;
    Ref<ManagedAtlas> managedAtlas;
    // The position and length of the clip's record in the package. Null except while the clip is read over several
    // frames of the game.
    Ref<RaraClipDefinitionAsyncReadData> asyncReadData;

    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }
    void initModel(Ref<RaraPak> pak);
    // Creates a clip that shows its initial frame.
    Ref<RaraClip> createRaraClip();

    bool hasFrameLabel(Text label) const { return frameLabels && frameLabels->has(label); }
    // Returns the first frame with this label, or -1 if there is none.
    int getFrameNumberByLabel(Text label) const { return frameLabels ? frameLabels->get(label, -1) : -1; }
    // Returns the frame that a new clip shows first. If the clip has a frame for each language, it is that of the
    // player's language.
    int getInitialFrame() const;

    // Returns a copy of the properties, or null if there are none.
    Ref<Record> cloneProperties() const { return properties ? properties->copy() : nullptr; }
    void setClientProperty(Text name, Value value);
    // Adds a command to the first frame. Used by frame labels while the frames don't exist yet.
    void addCommandToFirstFrame(Ref<OrvixCommand> command);
    void commitFirstFrameCommands();

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    // These functions read what is stored before the timeline, the timeline itself, and what is stored after it.
    void readPart1(Ref<RaraPakInputStream> stream);
    void readPart2_sync(Ref<RaraPakInputStream> stream);
    void readPart3(Ref<RaraPakInputStream> stream);
    void destroy() override;

private:
    Weak<RaraPak> _pak;
};
