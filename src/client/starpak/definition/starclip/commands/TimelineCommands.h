#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Stops the clip for some time, and then plays it.
class TimelineSleepCommand : public RecordedCommand {
    CLASS()
public:
    int milliseconds = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Plays parts of the clip one after another. Each part begins at its label, and ends at the same label with "_End"
// appended.
class PlaybackSequenceCommand : public RecordedCommand {
    CLASS()
public:
    Ref<List<Text>> frameLabels = make<List<Text>>();
    bool loops = false;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Turns a clip inside this one into a button. The clip is found by its instance name, at any depth.
class InitSmartButtonCommand : public RecordedCommand {
    CLASS()
public:
    Text instanceName = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
