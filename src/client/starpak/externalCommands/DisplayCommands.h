#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class Container;
class Event;

// Frame labels that change the look and position of a clip, or of a part of it.

// ---- Visibility ----

// "@Hide" stops and hides the clip. "@HideOnce" shows it again when its frame changes.
class HideRaraClipCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit HideRaraClipCommand(bool once = false) : _once(once) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    bool _once;
};

// "@Show" makes the clip visible.
class ShowRaraClipCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@show path.to.part" and "@hide path.to.part" show and hide a part of the clip.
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

// "@RemoveAll" and "@blank" stop the clip and remove everything in it. "@done" also dispatches the event "complete".
class RemoveAllCommand : public ExternalOrvixCommand {
    CLASS()
public:
    PROPERTY static Ref<RemoveAllCommand> shared();

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// ---- Position ----

// "@moveToFront" moves the clip above its siblings.
class MoveToFrontCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@moveToBack" moves the clip below its siblings.
class MoveToBackCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@moveToCenter" moves the clip to the middle of the screen each time it is added to the stage.
class MoveToCenterCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@StageFront_Move" lifts the clip above the whole screen without changing its place and size. "@StageFront_Restore"
// puts it back, and "@StageFront_Dispose" removes it.
class StageFrontCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // The client property in which the clip stores the DisplayObjectMover that has lifted it.
    static constexpr const char* Mover = "$StageFrontCommand_Mover";

    explicit StageFrontCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _word;
};

// ---- Appearance ----

// "@rotate_right 4" and "@rotate_left 4" keep rotating the clip's only child, with 4 seconds for each turn, until the
// clip leaves the stage. Each clip does that only once.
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
    // Whether the command has already reported a clip that doesn't have exactly one child.
    bool _alerted = false;
};

// "@saturation icon -100" changes the saturation of the part "icon": -100 is grey, 0 is unchanged, 100 is the
// strongest.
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

// "@tint icon gold" colours the pictures and texts in the part "icon".
class TintCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit TintCommand(Text label);

    // Colours all pictures and texts in the container.
    static void applyTint(Ref<Container> container, uint32_t color);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _instanceName;
    uint32_t _color;
};
