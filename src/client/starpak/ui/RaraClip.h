#pragma once

#include "platform/display/Container.h"

class ChildInstance;
class DepthState;
class RaraClipDefinition;
class RaraPak;
class SmartButton;

// The animated clip that every screen, popup and button is built from. It plays the timeline of a definition of
// an asset package: on each frame it places the frame's objects and runs the frame's commands. Code finds its
// children by instance name, and its states by frame labels such as "#Up".
class RaraClip : public Container {
    CLASS()
public:
    static constexpr int TYPE_INT = 100;

    void constructRaraClip(Ref<RaraPak> pak, Ref<RaraClipDefinition> definition, bool performInit);
    // The display object for a placed definition of any kind.
    static Ref<DisplayObject> createChild(Ref<RaraPak> pak, Ref<Object> definition, int clipDepth = -1,
        Text localizationKey = nullptr, Ref<Array> filters = nullptr);

    PROPERTY Ref<RaraClipDefinition> definition() const { return _definition; }
    PROPERTY Ref<RaraPak> pak() const { return _pak; }
    PROPERTY int totalFrames() const { return _totalFrames; }
    // From 0; -1 while no frame is shown.
    PROPERTY int currentFrame() const { return _currentFrame; }
    PROPERTY bool isPlaying() const { return _isPlaying; }

    // ---- Playing ----
    void play();
    void stop();
    void gotoAndPlay(Text label);
    void gotoAndStop(Text label);
    // Answer whether the clip has the label; if not, they go to the default label.
    bool gotoAndPlayIfExists(Text label, Text defaultLabel = nullptr);
    bool gotoAndStopIfExists(Text label, Text defaultLabel = nullptr);
    void gotoAndPlayFrame(int frame);
    void gotoAndStopFrame(int frame);
    // Without touching whether it plays.
    void gotoFrame(Text label);
    void gotoFrameNumber(int frame);
    void nextFrame();
    void prevFrame();
    // Plays from the label to the one with "_End" behind it.
    bool gotoAndPlayOnce(Text label);
    // Shows no frame and nothing in it.
    void gotoEmpty();
    void requestToPlayWhenAddedToStage();
    void runFunction(Text functionName);
    // Runs after the frame's commands each time that the frame is shown.
    void addFrameScript(int frame, Function<void()> script);
    // After every completed change of the frame.
    PROPERTY Ref<Signal<>> frameChanged();

    // ---- Labels ----
    bool hasLabel(Text label) const;
    PROPERTY Ref<List<Text>> labels() const;
    PROPERTY Ref<List<Text>> frameLabels() const;
    PROPERTY Ref<Array> allFrameLabels() const;
    int getFrameNumber(Text label) const;
    int getFrameDistance(Text labelA, Text labelB) const;
    PROPERTY Text currentLabel() const;
    PROPERTY Ref<List<Text>> currentLabels() const;
    PROPERTY Text currentFrameLabel() const;
    PROPERTY Text currentHashFrameLabel() const;
    bool isCurrentFrameHasLabel(Text label) const;
    bool isFrameHasLabel(Text label, int frame) const;
    bool isAfterLabel(Text label) const;

    // ---- Client properties: values that art and code keep on the clip ----
    void putClientProperty(Text key, Value value);
    // A stored null is found; the default is for a missing key.
    Value getClientProperty(Text key, Value defaultValue = nullptr) const;
    bool containsClientProperty(Text key) const;
    void removeClientProperty(Text key);

    // ---- Children ----
    Ref<RaraClip> getRaraClipAt(int index) const;
    Ref<RaraClip> getRaraClip(Text instanceName) const;
    // The first descendant of that name.
    Ref<RaraClip> fishRaraClip(Text instanceName);
    Ref<SmartButton> fishSmartButton(Text name);
    Ref<Object> fishSmartTextField(Text name);
    void removeAll();

    // Replaces the hit test: given the local point, answers what is touched.
    Function<Ref<DisplayObject>(Point)> hitTestCallback;
    Ref<DisplayObject> hitTest(Point point) override;

    int typeInt() const override { return TYPE_INT; }
    Text getFullyQualifiedName() const;
    Text toStringSpecial() const;
    void logMessage(Text message);
    virtual void localizationChanged();
    void dispose() override;

private:
    Ref<RaraClipDefinition> _definition;
    int _totalFrames = 0;
    int _currentFrame = -1;
    Ref<RaraPak> _pak;
    bool _isPlaying = false;
    Ref<Record> _clientProperties;
    Ref<Signal<>> _frameChanged;
};
