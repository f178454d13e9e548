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
// is gone. It goes on the screen the moment it is shown; who wants one after the other puts them into a sequence.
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
// Each object is shown once. What it looks like, where it stands and how it comes and goes is up to labels and client
// properties of the clip.
class BaseMessagePopup : public AbstractTask {
    CLASS(scriptable except registerRetry onRetryResponseImpl)
public:
    // In seconds. With 0 it comes and goes at once.
    static inline double DEFAULT_SHOW_DURATION = 0.3;
    static inline double DEFAULT_HIDE_DURATION = 0.4;
    static inline double DEFAULT_DELAY_BEFORE_HIDING = 0;

    BaseMessagePopup();

    // ---- Showing and closing, for everybody ----
    void show();
    // The given signal tells when it is gone.
    void showAsync(Ref<Signal<>> completeSignal);
    // Calls the first function when the popup has gone, and the second one before its hide animation starts. Further
    // requests don't restart that animation.
    virtual void popupCloseRequest(Function<void()> closeComplete = nullptr, Function<void()> beforeClosing = nullptr);
    // What the device's Back key does with the topmost popup that has this set.
    virtual void doRequiredActionAndClosePopup();
    PROPERTY virtual bool closePopupOnBackButton() const { return _closePopupOnBackButton; }
    PROPERTY void setClosePopupOnBackButton(bool close) { _closePopupOnBackButton = close; }
    void cancel() override;
    // Closes the popup, and ends with it.
    virtual Ref<ITask> createCloseTask();

    // Returns true from the start of the show animation until the popup begins to close.
    PROPERTY virtual bool popupVisible() const { return _state == State::Appearing || _state == State::Shown; }
    virtual Ref<RaraClip> getPopupRaraClip() { return popup; }
    virtual void setPopupRaraClip(Ref<RaraClip> clip) { popup = std::move(clip); }
    // When its show animation has ended.
    virtual Ref<Signal<>> getShownSignal() { return _popupShownSignal; }
    virtual void setShownSignal(Ref<Signal<>> signal) { _popupShownSignal = std::move(signal); }
    // When the clip of a popup that had to load is there.
    PROPERTY Ref<Signal<>> popupInitSignal() const { return _popupInitSignal; }
    // "show", "showPopupOnStage", "before-init", "after-init" and "resize".
    PROPERTY Ref<Signal<Text>> popupEvents() const { return _popupEvents; }
    // Free for callers and scripts.
    PROPERTY virtual Ref<HashMap> extraData() const { return _extraData; }

    virtual void setShowAnimationFrameLabel(Text label) { showAnimationFrameLabel = std::move(label); }
    virtual void setHideAnimationFrameLabel(Text label) { hideAnimationFrameLabel = std::move(label); }

    // ---- The popups on the screen. Those that are not modal don't count ----
    static bool hasOpenModalWindow();
    // A new list; the last one is the topmost.
    static Ref<List<Ref<BaseMessagePopup>>> getOpenedModalWindows();
    // Whose clip the object is; null for any other.
    static Ref<BaseMessagePopup> getPopup(Ref<Object> object);
    static bool isPopup(Ref<RaraClip> clip);
    // In which the object stands.
    static Ref<BaseMessagePopup> getParentPopup(Ref<DisplayObject> displayObject);

    // A clip on the screen that shows how popups load, by its client property "__waitingMessageId".
    static void onWaitingMessageRegisterRequest(Ref<RaraClip> clip);

    // ---- Its packages ----
    // Those that it has loaded, and further ones that go with it.
    virtual Ref<List<Text>> getPopupPakNames();
    // For logs.
    virtual Text getPopupSource();
    // The list itself: what is put there stays when the popup goes.
    PROPERTY virtual Ref<List<Text>> disposeExcludedPakUrls() const { return _disposeExcludedPakUrls; }
    PROPERTY virtual void setIsDisposingRaraPakMedia(bool dispose) { _isDisposingRaraPakMedia = dispose; }
    // In whole seconds.
    PROPERTY int disposePaksDelay() const { return toInt32(_disposePaksDelay); }
    PROPERTY void setDisposePaksDelay(int seconds) { _disposePaksDelay = seconds; }
    // What is shown while it loads: the clip of that name, if a package has it. It begins with "WaitingPopup_" and the
    // name of the class.
    PROPERTY virtual Text waitingPopupLinkage();
    PROPERTY void setWaitingPopupLinkage(Text linkage) { _waitingPopupLinkage = std::move(linkage); }
    // How the player is asked when the network fails meanwhile.
    PROPERTY virtual Ref<RetryType> retryType() const { return _retryType; }
    PROPERTY virtual void setRetryType(Ref<RetryType> type) { _retryType = std::move(type); }

protected:
    // ---- What a popup does itself ----
    // Creates its clip, or loads what it needs for that; by default the clip is there.
    virtual void showImpl();
    // On the screen, before it comes into sight; in sight; about to close; about to go; gone.
    virtual void beforeShowPopup() {}
    virtual void popupShown() {}
    virtual void beforeClosePopup() {}
    virtual void beforeHidePopupAnimationStarts() {}
    virtual void popupHidden() {}
    // Each time that it was placed.
    virtual void afterResize() {}

    // Returns true once the popup has begun to close, and after it has gone. The buttons on its clip no longer react
    // then, but timers and late answers of the server still call the popup.
    bool isClosing() const { return _state >= State::Closing; }
    virtual void closePopup(Function<void()> closeComplete = nullptr, Function<void()> beforeClosing = nullptr);
    // A click on the object closes the popup.
    virtual void addPopupClosingListener(
        Ref<DisplayObject> object, Function<void()> closeComplete = nullptr, Function<void()> beforeClosing = nullptr);

    // ---- Loading first: the function creates the clip, then the popup is shown ----
    // The player can cancel after that time in milliseconds; never with -1.
    virtual void initOnFeatureLoaded(Ref<LazyFeature> lazyFeature, Function<void()> initFunction,
        bool showWaitingPopup = true, int showCloseButtonAfterInMs = -1);
    virtual void initOnRaraPaksInGpu(Ref<List<Text>> pakNames, Function<void()> initFunction,
        bool showWaitingPopup = true, int showCloseButtonAfterInMs = -1);
    virtual void initOnRaraPakInGpu(Text pakName, Function<void()> initFunction, bool showWaitingPopup = true,
        int showCloseButtonAfterInMs = -1, Ref<IRaraPakAvailabilityHelper> helper = nullptr);
    virtual void initOnTaskCompleted(
        Ref<ITask> task, Function<void()> initFunction, bool showWaitingPopup, int showCloseButtonAfterInMs = -1);
    virtual void noOp() {}

    // ---- The steps, each of which a popup may do its own way ----
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual void showPopupOnStage();
    // The clip that has offered itself as the place for this popup; null for a layer of the stage.
    virtual Ref<RaraClip> findPopupContainer();
    virtual void handleDimmer();
    virtual Ref<StageLayer> getStageLayer();
    virtual void onHideAllPopupsRequest();
    PROPERTY virtual bool ignoreHideAllPopupsRequest();
    virtual void showPopupWithCustomizedAnimation(Function<void()> onComplete);
    // -1 is the dimmer's own, -2 is none.
    virtual double getDimmerAlpha();
    virtual bool shouldInstallDimmer();
    virtual void onAddedToStage();
    virtual void onRemovedFromStage();
    virtual void onResize();
    // Given how far the stage is from the size that the clip was designed for.
    virtual double processScaleFactor(double scale);
    // Null is the middle of the stage.
    virtual std::optional<Point> computePopupLocation();
    virtual void fadeInPopup(Function<void()> onComplete);
    virtual void onShowPopupAnimationCompleted();
    // When the clip has been played, the first function is called with the second.
    virtual void hidePopupWithCustomizedAnimation(
        Function<void(Function<void()>)> onComplete, Function<void()> closeComplete);
    virtual void tweenPopupClosing(Function<void()> onComplete);
    virtual void onHidePopupAnimationCompleted(Function<void()> closeComplete = nullptr);
    virtual void doPrivateDispose();
    virtual void onKeyUp(Ref<KeyEvent> event);
    virtual bool isCloseEvent(Ref<KeyEvent> event);
    virtual bool shouldClosePopupOnCloseKey() { return _shouldClosePopupOnCloseKey; }
    // The clip was designed for the way in which the device is held now.
    virtual void setDesignOrientationAsDevice();

    // With the time of initOnTaskCompleted().
    virtual Ref<IWaitingMessage> createWaitingMessage(int showCloseButtonAfterInMs);
    virtual void initLazyPopup(Function<void()> initFunction);
    virtual void errorLoadingPopup(Text message);
    // Calls the function, or else closes.
    virtual void cancelLazyPopup(Function<void()> cancelFunction = nullptr);
    void onRetryResponse(Ref<RetryResponse> response);
    virtual void onRetryResponseImpl(Ref<RetryResponse> response);
    virtual void disposeFeatureMedia();

    // ---- What a popup sets in its constructor or when its clip is made ----
    Ref<RaraClip> popup;
    // How much the popup's clip is scaled. When it is NaN, the scale is read from the clip's frame labels.
    double popupScale = NaN;
    bool withoutScale = false;
    bool modal = true;
    bool disableAnimation = false;
    Text showAnimationFrameLabel, hideAnimationFrameLabel;
    Ref<StageOrientation> _designOrientation;
    // The art is arranged for such a screen.
    bool _isUpright = false;
    bool _closePopupOnBackButton = false;
    // Escape and F1.
    bool _shouldClosePopupOnCloseKey = true;
    // Whether closing completes this task. When false, the subclass calls dispatchComplete at a time of its own.
    bool _dispatchCompleteOnClose = true;
    // In which the clip is placed, in place of a layer of the stage.
    Ref<RaraClip> _popupContainer;

    Ref<IWaitingMessage> _waitingMessage;
    // A clip on the screen that shows the waiting, by the id under which it has registered.
    Text _waitingMessageClipId;
    Ref<List<Text>> _additionalPakUrls = make<List<Text>>();
    // Duration in seconds.
    double _disposePaksDelay = 0;
    bool _isDisposingRaraPakMedia = true;
    bool _isUnRegisteringRaraPaks = false;
    bool _isDeletingFromCache = false;

    Ref<PopupDimmer> dimmer;

private:
    friend class PopupLoader;

    // The states follow each other in this order. A popup that is closed early skips some of them.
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
    // Every way to end begins with it.
    void beginClosing();
    // What is called on the way out. An error must not leave the popup on the screen, or tasks waiting for it.
    template <class Step> void takeStep(const char* name, Step step);
    void hide(const Function<void()>& closeComplete);
    void endUnseen(const Function<void()>& closeComplete);
    void tellThatItIsGone(const Function<void()>& closeComplete);
    // What could not be set up must keep neither the player from the game nor tasks waiting: it goes at once.
    void giveUp();
    // The one that is set, or else that of the art.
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
    // Not set, it goes by the class, which is not known while the object is made.
    std::optional<Text> _waitingPopupLinkage;
    Ref<List<Text>> _disposeExcludedPakUrls = make<List<Text>>();
    Ref<RetryType> _retryType = RetryType::Prompt;
    State _state = State::Created;
    // From requests to close a popup that was closing already; called when it has gone.
    std::vector<Function<void()>> _closeCallbacks;
    Ref<PopupLoader> _loader;

    static inline Ref<List<Ref<BaseMessagePopup>>> _openModalWindows;
    // Clips that offer themselves as a place for popups, and as waiting messages, by their ids.
    static inline Ref<HashMap> popupHolders, waitingMessageClips;
};
