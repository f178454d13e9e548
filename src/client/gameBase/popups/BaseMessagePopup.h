#pragma once

#include "common/retry/RetryManager.h"
#include "common/tasks/AbstractTask.h"
#include "common/utils/HashMap.h"
#include "platform/events/EventDispatcher.h"
#include "runtime/Geometry.h"
#include "runtime/Optional.h"
#include "starpak/ui/RaraClip.h"

class DisplayObject;
class IRaraPakAvailabilityHelper;
class IWaitingMessage;
class KeyEvent;
class LazyFeature;
class PopupDimmer;
class PopupLoader;
class RaraClip;
class StageLayer;
class StageOrientation;

// The base of all popups: a task that shows a clip above the screen, and completes once the player has closed it and it
// has disappeared. A popup appears as soon as show() is called. To show several popups one after the other, put them
// into a sequence.
//
//     class GiftPopup : public BaseMessagePopup {
//         CLASS()
//     protected:
//         void showImpl() override { initOnRaraPakInGpu("gpu/core/gift.starpak", {this, &GiftPopup::init}); }
//
//     private:
//         void init()
//         {
//             popup = GuiUtils::createClip("com.orvanta.GiftPopup");
//             addPopupClosingListener(popup->fish("okButton"));
//         }
//     };
//     make<GiftPopup>()->show();
//
// A popup object can be shown only once. Frame labels and client properties of the clip determine how it looks, where
// it stands, and how it appears and disappears.
class BaseMessagePopup : public AbstractTask {
    CLASS(scriptable except registerRetry onRetryResponseImpl)
public:
    // How long popups take to appear, in seconds, if their clips don't set a value of their own. DEFAULT_HIDE_DURATION
    // is how long they take to disappear, and DEFAULT_DELAY_BEFORE_HIDING how long the dark layer behind them stays
    // before it fades.
    static inline double DEFAULT_SHOW_DURATION = 0.3;
    static inline double DEFAULT_HIDE_DURATION = 0.4;
    static inline double DEFAULT_DELAY_BEFORE_HIDING = 0;

    BaseMessagePopup();
    ~BaseMessagePopup() override;

    // ---- Showing and closing ----
    void show();
    // Shows the popup. Dispatches the given signal when the popup has been closed and its task completes.
    void showAsync(Ref<Signal<>> completeSignal);
    // Closes the popup. closeComplete is called when it has disappeared, beforeClosing before its hide animation
    // starts. If the popup is closing already, the animation doesn't start again.
    virtual void popupCloseRequest(Function<void()> closeComplete = nullptr, Function<void()> beforeClosing = nullptr);
    // Closes the popup when the player presses the device's Back key. Called on the topmost popup whose
    // closePopupOnBackButton is set.
    virtual void doRequiredActionAndClosePopup();
    PROPERTY virtual bool closePopupOnBackButton() const { return _closePopupOnBackButton; }
    PROPERTY void setClosePopupOnBackButton(bool close) { _closePopupOnBackButton = close; }
    void cancel() override;
    // Returns a task that closes the popup, and completes when the popup's own task completes.
    virtual Ref<ITask> createCloseTask();

    // Returns true from the start of the show animation until the popup begins to close.
    PROPERTY virtual bool popupVisible() const { return _state == State::Appearing || _state == State::Shown; }
    virtual Ref<RaraClip> getPopupRaraClip() { return popup; }
    virtual void setPopupRaraClip(Ref<RaraClip> clip) { popup = std::move(clip); }
    // Returns the signal that is dispatched when the show animation has ended.
    virtual Ref<Signal<>> getShownSignal() { return _popupShownSignal; }
    virtual void setShownSignal(Ref<Signal<>> signal) { _popupShownSignal = std::move(signal); }
    // Dispatched when a popup that had to load its packages first has created its clip.
    PROPERTY Ref<Signal<>> popupInitSignal() const { return _popupInitSignal; }
    // Dispatched with the name of each step: "show", "showPopupOnStage", "before-init", "after-init" or "resize".
    PROPERTY Ref<Signal<Text>> popupEvents() const { return _popupEvents; }
    // Any data that callers and scripts want to keep with the popup.
    PROPERTY virtual Ref<HashMap> extraData() const { return _extraData; }

    virtual void setShowAnimationFrameLabel(Text label) { showAnimationFrameLabel = std::move(label); }
    virtual void setHideAnimationFrameLabel(Text label) { hideAnimationFrameLabel = std::move(label); }

    // ---- The popups on the screen ----
    static bool hasOpenModalWindow();
    // Returns the open modal popups as a new list. The last one is the topmost.
    static Ref<List<Ref<BaseMessagePopup>>> getOpenedModalWindows();
    // Returns the popup that shows this clip. Returns null if the object isn't the clip of a popup.
    static Ref<BaseMessagePopup> getPopup(Ref<Object> object);
    static bool isPopup(Ref<RaraClip> clip);
    // Returns the popup that contains this display object, or null if it isn't in a popup.
    static Ref<BaseMessagePopup> getParentPopup(Ref<DisplayObject> displayObject);

    // Lets popups use this clip, which is already on the screen, to ask the player to wait while they load. They find
    // it by its client property "__waitingMessageId".
    static void onWaitingMessageRegisterRequest(Ref<RaraClip> clip);

    // ---- The popup's packages ----
    // Returns the names of all packages that are released when the popup has disappeared: those that it has loaded, and
    // _additionalPakUrls.
    virtual Ref<List<Text>> getPopupPakNames();
    // Returns the names of the loaded packages as text for the log.
    virtual Text getPopupSource();
    // Names of packages that stay loaded when the popup has disappeared. Callers add to this list.
    PROPERTY virtual Ref<List<Text>> disposeExcludedPakUrls() const { return _disposeExcludedPakUrls; }
    PROPERTY virtual void setIsDisposingRaraPakMedia(bool dispose) { _isDisposingRaraPakMedia = dispose; }
    // How long the packages stay loaded after the popup has disappeared, in seconds.
    PROPERTY int disposePaksDelay() const { return toInt32(_disposePaksDelay); }
    PROPERTY void setDisposePaksDelay(int seconds) { _disposePaksDelay = seconds; }
    // Name of the clip that is shown while the popup loads. The default is "WaitingPopup_" and the name of the popup's
    // class. If no package has that clip, a general one is shown.
    PROPERTY virtual Text waitingPopupLinkage();
    PROPERTY void setWaitingPopupLinkage(Text linkage) { _waitingPopupLinkage = std::move(linkage); }
    // What happens when the network fails while the popup loads: whether the player is asked to try again, or loading
    // is repeated automatically.
    PROPERTY virtual Ref<RetryType> retryType() const { return _retryType; }
    PROPERTY virtual void setRetryType(Ref<RetryType> type) { _retryType = std::move(type); }

protected:
    // ---- What subclasses override ----
    // Creates the clip and shows it, or first loads what the clip needs. By default, shows the clip that is already
    // set.
    virtual void showImpl();
    // Called when the clip is on the stage but not yet visible.
    virtual void beforeShowPopup() {}
    // Called when the show animation has ended.
    virtual void popupShown() {}
    // Called when the popup begins to close.
    virtual void beforeClosePopup() {}
    // Called before the hide animation starts.
    virtual void beforeHidePopupAnimationStarts() {}
    // Called when the popup has disappeared.
    virtual void popupHidden() {}
    // Called each time the popup has been scaled and positioned for the size of the stage.
    virtual void afterResize() {}

    // Returns true once the popup has begun to close, and after it has gone. The buttons on its clip no longer react
    // then, but timers and late answers of the server still call the popup.
    bool isClosing() const { return _state >= State::Closing; }
    virtual void closePopup(Function<void()> closeComplete = nullptr, Function<void()> beforeClosing = nullptr);
    // Closes the popup when the player clicks the object.
    virtual void addPopupClosingListener(
        Ref<DisplayObject> object, Function<void()> closeComplete = nullptr, Function<void()> beforeClosing = nullptr);

    // ---- Loading before the popup is shown ----
    // Loads a feature, calls initFunction, which creates the popup's clip, and then shows the popup. The functions
    // below load packages or run a task instead. The player can cancel the loading after showCloseButtonAfterInMs
    // milliseconds, or never if that is -1. Use kPatienceMs for popups that open by themselves, unless the player could
    // lose a prize.
    static constexpr int kPatienceMs = 7000;
    virtual void initOnFeatureLoaded(Ref<LazyFeature> lazyFeature, Function<void()> initFunction,
        bool showWaitingPopup = true, int showCloseButtonAfterInMs = -1);
    virtual void initOnRaraPaksInGpu(Ref<List<Text>> pakNames, Function<void()> initFunction,
        bool showWaitingPopup = true, int showCloseButtonAfterInMs = -1);
    virtual void initOnRaraPakInGpu(Text pakName, Function<void()> initFunction, bool showWaitingPopup = true,
        int showCloseButtonAfterInMs = -1, Ref<IRaraPakAvailabilityHelper> helper = nullptr);
    virtual void initOnTaskCompleted(
        Ref<ITask> task, Function<void()> initFunction, bool showWaitingPopup, int showCloseButtonAfterInMs = -1);
    virtual void noOp() {}

    // Lets the player use the rest of the game, as if the popup were not open.
    void stopBeingModal();

    // ---- The single steps, which subclasses can replace ----
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual void showPopupOnStage();
    // Returns the clip on the screen in which the popup stands. Returns null if the popup doesn't stand in a clip, but
    // in a layer of the stage.
    virtual Ref<RaraClip> findPopupContainer();
    virtual void handleDimmer();
    virtual Ref<StageLayer> getStageLayer();
    virtual void onHideAllPopupsRequest();
    PROPERTY virtual bool ignoreHideAllPopupsRequest();
    virtual void showPopupWithCustomizedAnimation(Function<void()> onComplete);
    // Returns the opacity of the dark layer behind the popup. -1 stands for the default opacity, -2 for no such layer.
    virtual double getDimmerAlpha();
    virtual bool shouldInstallDimmer();
    virtual void onAddedToStage();
    virtual void onRemovedFromStage();
    virtual void onResize();
    // Returns the factor by which the popup's clip is scaled. The parameter is the scale at which the size that the
    // clip was designed for fits the stage.
    virtual double processScaleFactor(double scale);
    // Returns the popup's position on the stage, or nothing to place it in the middle.
    virtual std::optional<Point> computePopupLocation();
    virtual void fadeInPopup(Function<void()> onComplete);
    virtual void onShowPopupAnimationCompleted();
    // Plays the clip's hide animation, and then calls onComplete with closeComplete as its argument.
    virtual void hidePopupWithCustomizedAnimation(
        Function<void(Function<void()>)> onComplete, Function<void()> closeComplete);
    virtual void tweenPopupClosing(Function<void()> onComplete);
    virtual void onHidePopupAnimationCompleted(Function<void()> closeComplete = nullptr);
    virtual void doPrivateDispose();
    virtual void onKeyUp(Ref<KeyEvent> event);
    virtual bool isCloseEvent(Ref<KeyEvent> event);
    virtual bool shouldClosePopupOnCloseKey() { return _shouldClosePopupOnCloseKey; }
    // Declares that the clip was designed for the current orientation of the device.
    virtual void setDesignOrientationAsDevice();

    // Creates the message that is shown while the popup loads.
    virtual Ref<IWaitingMessage> createWaitingMessage(int showCloseButtonAfterInMs);
    virtual void initLazyPopup(Function<void()> initFunction);
    virtual void errorLoadingPopup(Text message);
    // Called when the player doesn't want to wait for the popup any longer. Calls the function, or closes the popup if
    // there is none.
    virtual void cancelLazyPopup(Function<void()> cancelFunction = nullptr);
    void onRetryResponse(Ref<RetryResponse> response);
    virtual void onRetryResponseImpl(Ref<RetryResponse> response);
    virtual void disposeFeatureMedia();

    // ---- What subclasses set in the constructor or when the clip is created ----
    Ref<RaraClip> popup;
    // How much the popup's clip is scaled. When it is NaN, the scale is read from the clip's frame labels.
    double popupScale = NaN;
    bool withoutScale = false;
    bool modal = true;
    bool disableAnimation = false;
    Text showAnimationFrameLabel, hideAnimationFrameLabel;
    Ref<StageOrientation> _designOrientation;
    // Whether the screen was taller than wide when the popup was last laid out.
    bool _isUpright = false;
    bool _closePopupOnBackButton = false;
    // Whether the keys Escape and F1 close the popup.
    bool _shouldClosePopupOnCloseKey = true;
    // Whether closing completes this task. When false, the subclass calls dispatchComplete at a time of its own.
    bool _dispatchCompleteOnClose = true;
    // The clip that contains the popup. If it is null, the popup stands in a layer of the stage.
    Ref<RaraClip> _popupContainer;

    Ref<IWaitingMessage> _waitingMessage;
    // Id of a clip on the screen that shows the waiting message while the popup loads.
    Text _waitingMessageClipId;
    Ref<List<Text>> _additionalPakUrls = make<List<Text>>();
    // How long the packages are kept after the popup has gone, in seconds.
    double _disposePaksDelay = 0;
    bool _isDisposingRaraPakMedia = true;
    bool _isUnRegisteringRaraPaks = false;
    bool _isDeletingFromCache = false;

    Ref<PopupDimmer> dimmer;

private:
    friend class PopupLoader;

    // The states of a popup. They follow each other in this order, but a popup that is closed early skips some of them.
    enum class State {
        // Nothing is on the stage yet. The popup may be loading its packages.
        Created,
        // The clip is on the stage, but beforeShowPopup() has not returned yet.
        Placed,
        // The show animation runs.
        Appearing,
        Shown,
        // The hide animation runs.
        Closing,
        Gone,
    };

    struct ListenerCloser {
        Ref<EventDispatcher> dispatcher;
        EventDispatcher::Listener listener;
        void visitReferences(ReferenceVisitor& visitor)
        {
            visitor.visit(dispatcher);
            visitor.visit(listener);
        }
    };

    static void beginRun();
    static void onPopupHolderRegisterRequest(Ref<RaraClip> clip);
    void describeScreen();
    void place();
    // The first step of all ways to close the popup.
    void beginClosing();
    // Runs one step of closing the popup, and logs its error. An error must not leave the popup on the screen, or tasks
    // waiting for it.
    template <class Step> void takeStep(const char* name, Step step);
    void hide(const Function<void()>& closeComplete);
    void endUnseen(const Function<void()>& closeComplete);
    void callCloseCallbacks(const Function<void()>& closeComplete);
    // Removes the popup immediately because it couldn't be set up, so that neither the player nor any task waits for
    // it.
    void giveUp();
    // Returns the label. If it is null, returns the label `ofArt` instead, provided that the popup's clip has it.
    Text labelOr(const Text& label, const char* ofArt) const;
    Text showLabel() const;
    Text hideLabel() const;
    double secondsOf(const char* property, double otherwise) const;
    void closeAndTell(Ref<Signal<>> closed, Ref<Signal<>> completeSignal);

    Ref<Signal<>> _popupShownSignal = make<Signal<>>();
    Ref<Signal<>> _popupInitSignal = make<Signal<>>();
    Ref<Signal<Text>> _popupEvents = make<Signal<Text>>();
    Ref<HashMap> _extraData = make<HashMap>();
    std::vector<ListenerCloser> listenerClosers;
    // Linkage name of the clip that is shown while the popup loads. Unless it is set, it is computed when it is first
    // needed, because the class isn't known during construction.
    std::optional<Text> _waitingPopupLinkage;
    Ref<List<Text>> _disposeExcludedPakUrls = make<List<Text>>();
    Ref<RetryType> _retryType = RetryType::Prompt;
    State _state = State::Created;
    // Functions to call when the popup has disappeared. They come from requests to close it while it was already
    // closing.
    std::vector<Function<void()>> _closeCallbacks;
    Ref<PopupLoader> _loader;

    static inline Ref<List<Ref<BaseMessagePopup>>> _openModalWindows;
    // Clips that have registered as containers of popups and as waiting messages, by their ids.
    static inline Ref<HashMap> popupHolders, waitingMessageClips;
};
