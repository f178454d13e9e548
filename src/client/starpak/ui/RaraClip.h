#pragma once

#include "platform/display/Container.h"
#include "starpak/definition/text/LocalizedStrings.h"

class AlphaHitTestHelper;
class DepthState;
class RaraClipDefinition;
class RaraClipFrame;
class RaraPak;
class RaraPakFilter;
class SmartButton;

// A label of a timeline with its first frame.
class FrameLabel : public Object {
    CLASS()
public:
    FrameLabel(Text name, int frame) : name(std::move(name)), frame(frame) {}
    const Text name;
    const int frame;
};

// Counted over all clips.
class RaraClipStats : public Object {
    CLASS()
public:
    int framesChanged = 0;
    int instancesCreated = 0;
};

// The animated clip that every screen, popup and button is built from. It plays the timeline of a definition of
// an asset package: on each frame it places the frame's objects and runs the frame's commands. Code finds its
// children by instance name, and its states by frame labels such as "#Up".
//
// A change of the frame tells others in this order: what leaves the stage, what comes and its first commands, then
// `frameChanged`, the commands and the frame's scripts. If one of the first two sends the clip to another frame, it
// stays there, and the rest of the change is dropped.
class RaraClip : public Container, public virtual ILocalizedDisplayObject {
    CLASS()
public:
    static constexpr int TYPE_INT = 100;
    PROPERTY static Ref<RaraClipStats> STATS();

    // Shows nothing before it is initialised: its parent does that with a clip that it places.
    void constructRaraClip(Ref<RaraPak> pak, Ref<RaraClipDefinition> definition, bool performInit);
    // The display object for a placed definition of any kind. A clip is not initialised yet.
    static Ref<DisplayObject> createChild(Ref<RaraPak> pak, Ref<IRaraPakMediaDefinition> definition, int clipDepth = -1,
        Text localizationKey = nullptr, Ref<List<Ref<RaraPakFilter>>> filters = nullptr);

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
    void removeAll();

    // ---- Finding the parts that the artists have named, at any depth ----
    // These return the first part of that name, or null. A part of another kind than asked for is an error.
    UNLISTED Ref<DisplayObject> fish(Text name);
    Ref<RaraClip> fishRaraClip(Text instanceName);
    // The callback is called on the next click only.
    Ref<SmartButton> fishSmartButton(Text name, Function<void()> onClickedOnce = nullptr);
    // A text field, to be used as an ITextField.
    Ref<Object> fishSmartTextField(Text name);
    // Returns all clips of that name. The name can be a path ("panel.icon") or a beginning ("icon_*").
    UNLISTED Ref<List<Ref<RaraClip>>> fishRaraClips(Text name);
    // Returns the clips prefix0, prefix1 and so on, up to the first number that is missing.
    UNLISTED Ref<List<Ref<RaraClip>>> fishClipsByIndex(Text prefix, int firstIndex = 0);

    // Replaces the hit test: given the local point, answers what is touched.
    Function<Ref<DisplayObject>(Point)> hitTestCallback;
    // Keeps the one whose test that is.
    Ref<AlphaHitTestHelper> hitTestAlphaHelper;
    Ref<DisplayObject> hitTest(Point point) override;

    int typeInt() const override { return TYPE_INT; }
    Text getFullyQualifiedName() const;
    Text toStringSpecial() const;
    void logMessage(Text message);
    // Of a clip with a frame for each language.
    void localizationChanged() override;
    void dispose() override;

private:
    struct ChildInstance {
        int instanceId;
        Ref<DisplayObject> displayObject;
        // As it was placed last.
        Ref<DepthState> depthState;
        // False while its own first frame runs.
        bool isInPlace = false;
        void visitReferences(ReferenceVisitor& visitor)
        {
            visitor.visit(displayObject);
            visitor.visit(depthState);
        }
    };
    using Layers = Ref<List<Ref<DepthState>>>;

    void init();
    void bringAtlasBack();
    void onAddedToStagePlayAgain();
    void onRemovedFromStage();
    void advancePlayHead();

    void changeFrame(int frame);
    // Both answer whether the change may go on.
    bool removeOldChildren(const Ref<RaraClipFrame>& frame, int change);
    bool addOrUpdateChildren(const Layers& layers, int change);
    void place(int position, const Ref<DepthState>& layer);
    static void updateInstance(ChildInstance& instance, const Ref<DepthState>& layer);
    void applyMasks(const Layers& layers);
    // The likely place is looked at first.
    ChildInstance* findInstance(int instanceId, size_t likelyPlace);
    void invokeFrameScripts();

    const List<Ref<RaraClipFrame>>& frames() const;
    // The last one up to the current frame of which that is true; -1 without one.
    template <class Test> int lastFrameWhere(Test test) const;

    Ref<RaraClipDefinition> _definition;
    int _totalFrames = 0;
    int _currentFrame = -1;
    // Those of the frame that is shown, in the order of its layers.
    std::vector<ChildInstance> _instances;
    // Counts the changes of the frame, so that one knows when another has come in between.
    int _changes = 0;
    Ref<RaraPak> _pak;
    bool _isPlaying = false;
    Ref<Record> _clientProperties;
    std::map<int, std::vector<Function<void()>>> _frameScripts;
    Ref<Signal<>> _frameChanged;
};
