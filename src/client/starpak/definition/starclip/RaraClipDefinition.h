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
    // The index of the first frame with each label, and the labels in the order of their frames.
    Ref<Map<Text, int>> frameLabels;
    Ref<List<Text>> frameLabelNames;
    // The blocks of commands that artwork and code can run by name. Null if the clip has none.
    Ref<List<Ref<OrvixFunction>>> orvixFunctions;
    // The client properties (named values that artwork and code store in a clip) that every new clip starts with, or
    // null.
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

    // Returns a copy of `properties` for a new clip, or null if there are none.
    Ref<Record> cloneProperties() const { return properties ? properties->copy() : nullptr; }
    void setClientProperty(Text name, Value value);
    // Stores a command that every clip runs in its first frame. Frame labels are read before the frames exist, so
    // commitFirstFrameCommands() adds the command to the frame later.
    void addCommandToFirstFrame(Ref<OrvixCommand> command);
    void commitFirstFrameCommands();

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    // readPart1() reads the fields of the clip that are stored before its timeline, readPart2_sync() the timeline, and
    // readPart3() the fields after it.
    void readPart1(Ref<RaraPakInputStream> stream);
    void readPart2_sync(Ref<RaraPakInputStream> stream);
    void readPart3(Ref<RaraPakInputStream> stream);
    void destroy() override;

private:
    Weak<RaraPak> _pak;
};
