#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class Container;
class Event;
class RaraClipFrame;

// The commands of the modules' frame labels. A target is the id that a clip has given itself with "@Id", or a path from
// the stage ("topBar.balance"). A command whose target or part is not there does nothing.
class ModuleCommand : public ExternalOrvixCommand {
    CLASS()
public:
    using ExternalOrvixCommand::installed;

    explicit ModuleCommand(Text label);

protected:
    // The words behind the command, from 0; null, or the default, for one that is missing.
    Text word(int position) const;
    double number(int position, double otherwise) const;
    static Ref<Container> findTarget(Text target);
    // Lifts the clip into the container, where it stays at its place on the screen.
    static void lift(Ref<RaraClip> clip, Ref<Container> container);

private:
    Ref<List<Text>> _words;
};

// "@move_to_popup": above all else in the popup that the clip stands in; outside of one, above the topmost popup.
class MoveToPopupCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit MoveToPopupCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@move_to target"
class MoveToCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit MoveToCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override { lift(clip, findTarget(word(0))); }
};

// "@move_to_restore": back to where it was before it was moved.
class MoveToRestoreCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit MoveToRestoreCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@fly_to target 0.5": the clip waits at this frame while it flies there, in so many seconds.
class FlyToCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit FlyToCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@register_idle #Idle 8": while the clip is on the stage and stands still, it plays from that label each so many
// seconds.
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

// "@glow icon gold 50": that part shines in the colour, by so many per cent. With 0 it no longer does.
class GlowFilterCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit GlowFilterCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@brightness icon -40": in per cent, from black at -100 to white at 100.
class BrightnessCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit BrightnessCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@sleep_random 500 2000": plays on after a time between the two, in milliseconds, unless it was sent elsewhere.
class SleepRandomCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit SleepRandomCommand(Text label) : ModuleCommand(label) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@hide_dimmer": the screen behind the clip's popup is no longer darkened. Touches still don't reach it.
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

// "@Id chest" or "@Id=chest". Object paths reach the clip as ":chest:".
class RegisterIdCommand : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit RegisterIdCommand(Text label) : ModuleCommand(label) {}

    // The last one of that id that is on the stage; null without one.
    static Ref<RaraClip> find(Text id);
    static void add(Text id, Ref<RaraClip> clip);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text key() const { return "RegisterIdCommand__" + word(0); }
    void onAddedToStage(Ref<Event> event);
    void onRemovedFromStage(Ref<Event> event);
};

// "@CurrencyLauncherTarget Gems": where that currency flies to.
class CurrencyLauncherTarget : public ModuleCommand {
    CLASS()
public:
    static void process(Text label, Ref<RaraClipFrame> frame);
    explicit CurrencyLauncherTarget(Text label) : ModuleCommand(label) {}

    // Null while none is on the stage.
    static Ref<RaraClip> find(Text programName) { return RegisterIdCommand::find("Currency:" + programName); }

protected:
    void invokeImpl(Ref<RaraClip> clip) override { RegisterIdCommand::add("Currency:" + word(0), clip); }
};
