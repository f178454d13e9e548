#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Holds the clip on its frame for a time, then it plays on.
class TimelineSleepCommand : public RecordedCommand {
    CLASS()
public:
    int milliseconds = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Plays parts of the clip one after another, each from its label to the one with "_End" behind it.
class PlaybackSequenceCommand : public RecordedCommand {
    CLASS()
public:
    Ref<List<Text>> frameLabels = make<List<Text>>();
    bool loops = false;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Makes a button of a clip that is somewhere in this one.
class InitSmartButtonCommand : public RecordedCommand {
    CLASS()
public:
    Text instanceName = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
