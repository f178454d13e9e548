#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class Container;
class Event;

// These change how a clip or a part of it looks, and where it stands.

// ---- Whether it is there ----

// "@Hide": the clip stops, and can't be seen. "@HideOnce": until it shows another frame.
class HideRaraClipCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit HideRaraClipCommand(bool once = false) : _once(once) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    bool _once;
};

// "@Show"
class ShowRaraClipCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@show path.to.part" and "@hide path.to.part"
class ShowHideCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    ShowHideCommand(Text path, bool visible) : _path(std::move(path)), _visible(visible) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _path;
    bool _visible;
};

// "@RemoveAll" and "@blank": the clip stops and is empty. "@done" also tells that it is complete.
class RemoveAllCommand : public ExternalOrvixCommand {
    CLASS()
public:
    PROPERTY static Ref<RemoveAllCommand> shared();

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// ---- Where it stands ----

// "@moveToFront": above all that it stands among.
class MoveToFrontCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@moveToBack"
class MoveToBackCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@moveToCenter": of the screen, as soon as the clip is on it.
class MoveToCenterCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@StageFront_Move" lifts the clip above the whole screen, where it keeps its place and size; "@StageFront_Restore"
// puts it back. "@StageFront_Dispose" takes it away.
class StageFrontCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // Where the clip keeps the DisplayObjectMover that lifted it.
    static constexpr const char* Mover = "$StageFrontCommand_Mover";

    explicit StageFrontCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _word;
};

// ---- How it looks ----

// "@rotate_right 4" and "@rotate_left 4": what the clip holds turns once in 4 seconds, until the clip leaves the stage.
// A clip does that once.
class RotateCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<RotateCommand> fromLabel(Text label, bool rotateRight = true);
    RotateCommand(double durationSeconds, bool rotateRight)
        : _durationSeconds(durationSeconds), _rotateRight(rotateRight)
    {
    }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    void onRemovedFromStage(Ref<Event> event);

    double _durationSeconds;
    bool _rotateRight;
    // Whether testers know that there is more than one thing to turn.
    bool _alerted = false;
};

// "@saturation icon -100": the part of that name is grey. 0 is as it was drawn, 100 the strongest.
class SaturationCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    SaturationCommand(Text instanceName, double saturation)
        : _instanceName(std::move(instanceName)), _saturation(saturation)
    {
    }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    void onAddedToStage(Ref<Event> event);
    void onRemovedFromStage(Ref<Event> event);
    void apply(DisplayObject& part) const;

    Text _instanceName;
    double _saturation;
};

// "@tint icon gold": the pictures and texts of that part take the colour.
class TintCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit TintCommand(Text label);

    // All that is below the container.
    static void applyTint(Ref<Container> container, uint32_t color);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _instanceName;
    uint32_t _color;
};
