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

// A frame label, and the first frame that has it.
class FrameLabel : public Object {
    CLASS()
public:
    FrameLabel(Text name, int frame) : name(std::move(name)), frame(frame) {}
    const Text name;
    const int frame;
};

// Counts how often clips have changed their frame, and how many clips were created.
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
// When the clip changes its frame, code is called in this order: listeners of objects that leave the stage, listeners
// and first commands of new objects, `frameChanged`, the frame's commands, and its scripts. If code of the first two
// steps sends the clip to another frame, the clip stays there, and the rest of the first change is dropped.
class RaraClip : public Container, public virtual ILocalizedDisplayObject {
    CLASS()
public:
    static constexpr int TYPE_INT = 100;
    PROPERTY static Ref<RaraClipStats> STATS();

    // Sets up the clip for its definition. If performInit is false, the clip stays empty. A parent clip initialises the
    // clips that it places itself.
    void constructRaraClip(Ref<RaraPak> pak, Ref<RaraClipDefinition> definition, bool performInit);
    // Creates the display object for an item of a package, such as a picture, a text or another clip. If it is a clip,
    // it is still empty, and the caller must initialise it.
    static Ref<DisplayObject> createChild(Ref<RaraPak> pak, Ref<IRaraPakMediaDefinition> definition, int clipDepth = -1,
        Text localizationKey = nullptr, Ref<List<Ref<RaraPakFilter>>> filters = nullptr);

    PROPERTY Ref<RaraClipDefinition> definition() const { return _definition; }
    PROPERTY Ref<RaraPak> pak() const { return _pak; }
    PROPERTY int totalFrames() const { return _totalFrames; }
    // The index of the current frame, starting with 0, or -1 if no frame is shown.
    PROPERTY int currentFrame() const { return _currentFrame; }
    PROPERTY bool isPlaying() const { return _isPlaying; }

    // ---- Playing ----
    void play();
    void stop();
    void gotoAndPlay(Text label);
    void gotoAndStop(Text label);
    // gotoAndPlayIfExists() and gotoAndStopIfExists() go to the frame with the label or, if the clip doesn't have it,
    // with the default label. They return whether the clip has the first label.
    bool gotoAndPlayIfExists(Text label, Text defaultLabel = nullptr);
    bool gotoAndStopIfExists(Text label, Text defaultLabel = nullptr);
    void gotoAndPlayFrame(int frame);
    void gotoAndStopFrame(int frame);
    // gotoFrame() and gotoFrameNumber() change the frame, but neither start nor stop the clip.
    void gotoFrame(Text label);
    void gotoFrameNumber(int frame);
    // nextFrame() goes to the next frame, and prevFrame() to the previous one. They stop the clip there.
    void nextFrame();
    void prevFrame();
    // Plays from the label, unless the clip is already between this label and the one with "_End" appended. Returns
    // whether it has started to play.
    bool gotoAndPlayOnce(Text label);
    // Stops the clip and removes everything that it shows.
    void gotoEmpty();
    void requestToPlayWhenAddedToStage();
    void runFunction(Text functionName);
    // Adds a function that is called each time the frame is shown, after the frame's commands.
    void addFrameScript(int frame, Function<void()> script);
    // Dispatched after each change of the frame, before the frame's commands run.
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

    // ---- Client properties: values that art and code store in the clip ----
    void putClientProperty(Text key, Value value);
    // Returns the client property with this key. Returns the default value only if the key is missing, not if its value
    // is null.
    Value getClientProperty(Text key, Value defaultValue = nullptr) const;
    bool containsClientProperty(Text key) const;
    void removeClientProperty(Text key);

    // ---- Children ----
    Ref<RaraClip> getRaraClipAt(int index) const;
    Ref<RaraClip> getRaraClip(Text instanceName) const;
    void removeAll();

    // ---- Finding the parts that the artists have named, at any depth ----
    // Finds a part of the clip, at any depth, by its instance name. Returns null if there is none. fishRaraClip() does
    // the same, but throws an error if the part isn't a clip.
    UNLISTED Ref<DisplayObject> fish(Text name);
    Ref<RaraClip> fishRaraClip(Text instanceName);
    // Returns the button with this name. Only the next click calls the function.
    Ref<SmartButton> fishSmartButton(Text name, Function<void()> onClickedOnce = nullptr);
    // Returns a text field, which can be used as an ITextField.
    Ref<Object> fishSmartTextField(Text name);
    // Returns all clips with this name. The name can also be a path, such as "panel.icon", or the beginning of a name,
    // such as "icon_*".
    UNLISTED Ref<List<Ref<RaraClip>>> fishRaraClips(Text name);
    // Returns the clips prefix0, prefix1 and so on, until a number is missing.
    UNLISTED Ref<List<Ref<RaraClip>>> fishClipsByIndex(Text prefix, int firstIndex = 0);

    // If this is set, it decides what a touch hits. It receives a point in the clip's coordinates, and returns the
    // object that was touched, or null.
    Function<Ref<DisplayObject>(Point)> hitTestCallback;
    // The helper to which the hitTestCallback belongs. This reference keeps it alive.
    Ref<AlphaHitTestHelper> hitTestAlphaHelper;
    Ref<DisplayObject> hitTest(Point point) override;

    int typeInt() const override { return TYPE_INT; }
    Text getFullyQualifiedName() const;
    Text toStringSpecial() const;
    void logMessage(Text message);
    // Shows the frame of the new language, if the clip has a frame for each language.
    void localizationChanged() override;
    void dispose() override;

private:
    struct ChildInstance {
        int instanceId;
        Ref<DisplayObject> displayObject;
        // The position and look that the timeline has given to the object last.
        Ref<DepthState> depthState;
        // Whether the object has been positioned before.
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
    // removeOldChildren() removes the objects that aren't in the new frame, and addOrUpdateChildren() adds and updates
    // the others. They return false if code has changed the frame again in the meantime. The current change must then
    // stop.
    bool removeOldChildren(const Ref<RaraClipFrame>& frame, int change);
    bool addOrUpdateChildren(const Layers& layers, int change);
    void place(int position, const Ref<DepthState>& layer);
    static void updateInstance(ChildInstance& instance, const Ref<DepthState>& layer);
    void applyMasks(const Layers& layers);
    // Returns the child with this id, or null. The child at likelyPlace is checked first.
    ChildInstance* findInstance(int instanceId, size_t likelyPlace);
    void invokeFrameScripts();

    const List<Ref<RaraClipFrame>>& frames() const;
    // Returns the index of the last frame up to the current one for which `test` returns true, or -1.
    template <class Test> int lastFrameWhere(Test test) const;

    Ref<RaraClipDefinition> _definition;
    int _totalFrames = 0;
    int _currentFrame = -1;
    // The children of the current frame, in the order of its layers.
    std::vector<ChildInstance> _instances;
    // Counts the changes of the frame, so that a change notices when another one has begun in the meantime.
    int _changes = 0;
    Ref<RaraPak> _pak;
    bool _isPlaying = false;
    Ref<Record> _clientProperties;
    std::map<int, std::vector<Function<void()>>> _frameScripts;
    Ref<Signal<>> _frameChanged;
};
