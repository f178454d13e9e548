#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class Container;
class Event;
class RaraClipFrame;

// Base class of the commands that artists can write into frame labels, such as "@fly_to target 0.5". A target is the id
// that a clip has set with "@Id", or a path from the stage ("topBar.balance"). A command does nothing if its target or
// part doesn't exist.
class ModuleCommand : public ExternalOrvixCommand {
    CLASS()
public:
    using ExternalOrvixCommand::installed;

    explicit ModuleCommand(Text label);

protected:
    // Returns a word of the frame label, counted from 0 after the command's name, or null if it is missing. number()
    // converts the word to a number, and returns the given number if it is missing.
    Text word(int position) const;
    double number(int position, double otherwise) const;
    static Ref<Container> findTarget(Text target);
    // Moves the clip into the container without changing its position on the screen.
    static void lift(Ref<RaraClip> clip, Ref<Container> container);

private:
    Ref<List<Text>> _words;
};

// "@move_to_popup": moves the clip to the front of the popup that contains it. If it isn't in a popup, moves it to the
// topmost popup.
class MoveToPopupCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit MoveToPopupCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@move_to target": moves the clip into the target without changing its position on the screen.
class MoveToCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit MoveToCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override { lift(clip, findTarget(word(0))); }
};

// "@move_to_restore": moves the clip back to the container from which another command moved it.
class MoveToRestoreCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit MoveToRestoreCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@fly_to target 0.5": stops the clip at this frame and lets it fly to the target within 0.5 seconds. It then plays
// on, unless it has changed its frame meanwhile.
class FlyToCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit FlyToCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@register_idle #Idle 8": plays the clip from the label "#Idle" every 8 seconds, if it is on the stage and stopped.
class IdleAnimationCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit IdleAnimationCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    void playLater(Ref<RaraClip> clip);
};

// "@glow icon gold 50": lets the part "icon" glow in gold with a strength of 50 %. A strength of 0 removes the glow.
class GlowFilterCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit GlowFilterCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@brightness icon -40": sets the brightness of the part "icon", from -100 (black) to 100 (white).
class BrightnessCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit BrightnessCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@sleep_random 500 2000": stops the clip for a random time between 500 and 2000 milliseconds. It then plays on,
// unless it has changed its frame meanwhile.
class SleepRandomCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit SleepRandomCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@hide_dimmer": makes the dark layer behind the clip's popup invisible. It still blocks touches.
class HideDimmerCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit HideDimmerCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@mute" silences the game's own sounds until "@unmute", or until the clip leaves the stage.
class MuteSoundCommand : public Object {
    CLASS()
public:
    static void processMute(Text label, Ref<RaraClipFrame> frame);
    static void processUnmute(Text label, Ref<RaraClipFrame> frame);
};

// "@Id chest" or "@Id=chest": gives the clip an id. Paths in scripts and in other labels can then refer to the clip as
// ":chest:".
class RegisterIdCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit RegisterIdCommand(Text label) : ModuleCommand(label) {}

    // Returns the last registered clip with this id that is on the stage, or null.
    static Ref<RaraClip> find(Text id);
    static void add(Text id, Ref<RaraClip> clip);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text key() const { return "RegisterIdCommand__" + word(0); }
    void onAddedToStage(Ref<Event> event);
    void onRemovedFromStage(Ref<Event> event);
};

// "@CurrencyLauncherTarget Gems": marks the clip as the place to which gems fly when the player gets some. Works for
// any currency.
class CurrencyLauncherTarget : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit CurrencyLauncherTarget(Text label) : ModuleCommand(label) {}

    // Returns the clip to which this currency flies, or null if there is none on the stage.
    static Ref<RaraClip> find(Text programName) { return RegisterIdCommand::find("Currency:" + programName); }

protected:
    void invokeImpl(Ref<RaraClip> clip) override { RegisterIdCommand::add("Currency:" + word(0), clip); }
};
