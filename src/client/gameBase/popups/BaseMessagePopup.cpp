/*
 * Shows a clip as a popup, animates it in and out, and reports when it has gone. The popup moves
 * through the states Created, Placed, Appearing, Shown, Closing and Gone. Scripts, listeners and
 * subclasses can close it in the middle of a step, so the state is checked again after such calls.
 * Content that has to load first is set up in initLazyPopup(), which continues with
 * showPopupOnStage(). Closing leads from closePopup() through hide() to
 * onHidePopupAnimationCompleted(), which ignores calls once the popup is Gone. Popups share the
 * list of open modal windows and the maps of registered clips.
 */
#include "gameBase/popups/BaseMessagePopup.h"

#include "ApplicationRestartHelper.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/geom/Dimension.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "gameBase/popups/PopupDimmer.h"
#include "gameBase/popups/PopupLoader.h"
#include "gameBase/popups/RaraClipWaitingMessage.h"
#include "gameBase/popups/WaitingPopup.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/display/Touch.h"
#include "platform/log/Log.h"
#include "platform/tween/Timeline.h"
#include "platform/tween/Tween.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/externalCommands/SwitchByCommand.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/lazy/LazyFeature.h"

static constinit Log logger(BaseMessagePopup::record);

// The clip refers back to its popup under this key. describeScreen() sets it, getPopup() reads it,
// and doPrivateDispose() removes it.
constexpr const char* kPopup = "BaseMessagePopup.this";

// If the hide animation takes longer than this, the popup is removed anyway.
constexpr int kLongestHideAnimationMs = 10'000;

// Returns a name such as "gifts::GiftPopup". Classes of scripts use a point instead of "::", which is replaced.
static Text qualifiedNameOf(BaseMessagePopup* popup)
{
    Text name = RaraUtils::getFqdnOfInstance(popup);
    int end = name.lastIndexOf(".");
    // Only the last point is replaced, so "game.gifts.GiftPopup" becomes "game.gifts::GiftPopup".
    // A name without a point stays as it is.
    return name.contains("::") || end < 0 ? name : name.substring(0, end) + "::" + name.substring(end + 1);
}

BaseMessagePopup::BaseMessagePopup() : _loader(make<PopupLoader>(this))
{
    // Only the first popup sets up what all of them share. Without this check, each new popup
    // would empty the maps and the list of open windows, and would register beginRun() for
    // restarts once more.
    if (_openModalWindows)
        return;
    popupHolders = make<HashMap>();
    waitingMessageClips = make<HashMap>();
    beginRun();
    ApplicationRestartHelper::onEveryRestart(&BaseMessagePopup::beginRun);
}

BaseMessagePopup::~BaseMessagePopup() = default;

void BaseMessagePopup::beginRun()
{
    // A new list makes the popups of the previous run count as closed. The maps are kept, because
    // a clip's entry goes when the clip leaves the stage.
    _openModalWindows = make<List<Ref<BaseMessagePopup>>>();
    PopupLoader::forgetPackageUsers();
    // This is necessary after each restart, because the signals are new.
    RaraClipSharedSignal::getSignal("System.PopupHolder.Register")
        ->add(&BaseMessagePopup::onPopupHolderRegisterRequest);
    RaraClipSharedSignal::getSignal("System.WaitingMessage.Register")
        ->add(&BaseMessagePopup::onWaitingMessageRegisterRequest);
}

// Stores the clip under its id until it leaves the stage.
static void registerClip(const Ref<HashMap>& clips, const Ref<RaraClip>& clip, const char* idProperty)
{
    // A clip without an id can't be looked up later, so it is ignored.
    if (!clip->containsClientProperty(idProperty))
        return;
    Value id = clip->getClientProperty(idProperty);
    clips->put(id, clip);
    StageHelper::onRemovedFromStage(clip, {clips, [clips, id] { clips->remove(id); }});
}

void BaseMessagePopup::onPopupHolderRegisterRequest(Ref<RaraClip> clip)
{
    registerClip(popupHolders, clip, "__popupHolderId");
}

void BaseMessagePopup::onWaitingMessageRegisterRequest(Ref<RaraClip> clip)
{
    registerClip(waitingMessageClips, clip, "__waitingMessageId");
}

// ---- The popups on the screen ----

bool BaseMessagePopup::hasOpenModalWindow() { return _openModalWindows && !_openModalWindows->isEmpty(); }

Ref<List<Ref<BaseMessagePopup>>> BaseMessagePopup::getOpenedModalWindows()
{
    // Callers get a copy, so they can close popups while they walk through it. Before the first
    // popup is created there is no list yet, and the result is empty.
    return _openModalWindows ? _openModalWindows->copy() : make<List<Ref<BaseMessagePopup>>>();
}

Ref<BaseMessagePopup> BaseMessagePopup::getPopup(Ref<Object> object)
{
    auto clip = as<RaraClip>(object);
    return clip ? clip->getClientProperty(kPopup).as<BaseMessagePopup>() : nullptr;
}

bool BaseMessagePopup::isPopup(Ref<RaraClip> clip) { return bool(getPopup(clip)); }

Ref<BaseMessagePopup> BaseMessagePopup::getParentPopup(Ref<DisplayObject> displayObject)
{
    // The search starts with the object itself and goes outwards, so for nested popups the
    // innermost one is returned.
    for (auto object = displayObject; object; object = object->parent())
        if (auto popup = getPopup(object))
            return popup;
    return nullptr;
}

// ---- Showing ----

void BaseMessagePopup::executeImpl(Ref<ExecutionContext>)
{
    if (!notifyAspect<"BaseMessagePopup.executeImpl">(this))
        show();
}

void BaseMessagePopup::showAsync(Ref<Signal<>> completeSignal)
{
    if (notifyAspect<"BaseMessagePopup.showAsync">(this))
        return;
    // The signal must be set before show(), because the popup can already be closed and complete
    // while show() is running.
    setCompleteSignal(completeSignal);
    show();
}

void BaseMessagePopup::show()
{
    if (notifyAspect<"BaseMessagePopup.show">(this))
        return;
    // Another clip would take the place of the one on the screen, which nothing could close then.
    if (_loader->isInUse())
        return logger.error("{0} is still open, so it can't be shown again", toString());
    // Takes a popup that was closed earlier back to the start. If it stayed Gone, isClosing()
    // would remain true and showPopupOnStage() would return without showing anything.
    _state = State::Created;
    _popupEvents->dispatch("show");
    showImpl();
    notifyAspect<"BaseMessagePopup.show.after">(this);
}

void BaseMessagePopup::showImpl() { showPopupOnStage(); }

void BaseMessagePopup::showPopupOnStage()
{
    if (notifyAspect<"BaseMessagePopup.showImpl.before">(this))
        return;
    _popupEvents->dispatch("showPopupOnStage");
    // The popup can have been closed during loading or by its own init function.
    if (isClosing())
        return;
    // The clip has to exist by now, for example because the init function has made it.
    if (!popup)
        throw Error(toString() + " cannot accept null 'popup' cannot be null " + getPopupSource());
    logger.info("Init popup {0}", popup->getFullyQualifiedName());
    // An orientation that was set before, for example by setDesignOrientationAsDevice(), is kept.
    // Otherwise the label of the artwork decides, and without that label the native orientation of
    // the device.
    if (!_designOrientation)
        _designOrientation = popup->hasLabel("$Portrait") ? StageOrientation::Portrait.ref()
                                                          : GameProperties::getNativeDeviceOrientation();
    // This comes before place(), so that getPopup() works and the artwork finds its properties as
    // soon as the clip is added to the stage.
    describeScreen();
    try {
        place();
    } catch (const std::exception& error) {
        // The half-placed popup is cleared away first. Otherwise it would still be in the list of
        // modal windows when the error message opens.
        giveUp();
        DebugMessagePopup::showBigPopup(
            "Error in show popup!\n" + getPopupSource() + "\n" + Error::from(error).stackText(), 0, true);
    }
}

// Sets the client properties with which artwork can adapt to the screen.
void BaseMessagePopup::describeScreen()
{
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    // The longer side is compared with the shorter one, so turning the device changes nothing.
    // 2000 by 1000 is wide, while 1920 by 1080 is narrow, because 1920 is less than 2160.
    bool isWide = std::max(width, height) >= 2 * std::min(width, height);
    auto platform = GameProperties::getPlatform();
    popup->putClientProperty(kPopup, Ref(this));
    popup->putClientProperty("screen_ratio", isWide ? "#Wide" : "#Narrow");
    popup->putClientProperty("client_type", platform->isMobile() ? "#Mobile" : "#Web");
    const char* onPhones = isWide ? "#Mobile_Wide" : "#Mobile";
    popup->putClientProperty("screen_ratio_name", platform->isCanvasOrWindows() ? "#Web" : onPhones);
}

void BaseMessagePopup::place()
{
    _state = State::Placed;
    // Both listeners have to be there before the clip is added further down. Otherwise
    // onAddedToStage() would miss that moment, and the popup would not follow later changes of the
    // screen size.
    StageHelper::onAddedToStage(popup, {this, &BaseMessagePopup::onAddedToStage});
    StageHelper::onRemovedFromStage(popup, {this, &BaseMessagePopup::onRemovedFromStage});
    if (modal)
        _openModalWindows->push(this);
    _loader->usePackages();
    // The dimmer is installed before the popup is added to the same layer, so that it lies behind
    // the popup.
    handleDimmer();
    if (!_popupContainer)
        _popupContainer = findPopupContainer();
    if (_popupContainer) {
        _popupContainer->addChild(popup);
    } else {
        // Scale and position are set before the clip becomes part of the stage, since the listener
        // for resizing is only added in onAddedToStage(). A popup in a container is skipped by
        // onResize(), so it keeps the scale and place it has there.
        onResize();
        StageHelper::addChild(popup, getStageLayer());
    }
    if (notifyAspect<"BaseMessagePopup.beforeShowPopup">(this) || isClosing())
        return;
    beforeShowPopup();
    // Without this check, a popup that was closed in beforeShowPopup() would go from Closing or
    // Gone back to Appearing and be animated in.
    if (isClosing())
        return;
    // This is set before the animation, which can end immediately.
    _state = State::Appearing;
    // From here until beginClosing(), a request to hide all popups also reaches this one.
    GameSignals::instance->hidePopupsRequest->add(this, &BaseMessagePopup::onHideAllPopupsRequest);
    // A show label comes before disableAnimation, so artwork with its own animation plays it even
    // if that flag is set.
    if (!showLabel().isNull()) {
        showPopupWithCustomizedAnimation({this, &BaseMessagePopup::onShowPopupAnimationCompleted});
    } else if (disableAnimation) {
        popup->setVisible(true);
        onShowPopupAnimationCompleted();
    } else {
        fadeInPopup({this, &BaseMessagePopup::onShowPopupAnimationCompleted});
    }
    // The second aspect contains the class name of the popup, so a script can listen for one kind
    // of popup only. It is left out if a listener has handled the general one.
    if (!notifyAspect<"BaseMessagePopup.showImpl.after">(this))
        notifyAspect(hookFor<"BaseMessagePopup.showImpl.after_">(qualifiedNameOf(this)), this);
}

Ref<RaraClip> BaseMessagePopup::findPopupContainer()
{
    Value id = popup->getClientProperty("__popupHolderId");
    // The result is null if no holder with this id is registered, for example because it has left
    // the stage. The popup then goes to its stage layer like one without an id.
    return id.isNull() ? nullptr : popupHolders->getValue(id).as<RaraClip>();
}

Ref<StageLayer> BaseMessagePopup::getStageLayer()
{
    if (auto replaced = notifyAspect<"BaseMessagePopup.getStageLayer", Ref<StageLayer>>(this))
        return *replaced;
    auto layer = StageLayer::valueOf(popup->getClientProperty("StageLayer").to<Text>());
    // A missing or unknown layer name ends here, so the result is the Popup layer unless an aspect
    // has replaced it.
    return layer ? layer : StageLayer::Popup.ref();
}

// ---- The dimmer ----

static bool isOtherPopupOpen(BaseMessagePopup* popup)
{
    // Windows that aren't visible and waiting popups don't count, because a dimmer need not hide
    // them.
    auto isOther = [popup](
                       auto& window) { return window != popup && window->popupVisible() && !as<WaitingPopup>(window); };
    return std::ranges::any_of(BaseMessagePopup::getOpenedModalWindows()->items(), isOther);
}

void BaseMessagePopup::handleDimmer()
{
    // From this opacity on, popups behind this one are hidden. Otherwise their titles and close buttons would be
    // visible too.
    constexpr double kHidesPopups = 0.95;
    if (!shouldInstallDimmer())
        return;
    double alpha = getDimmerAlpha();
    // Two values are not opacities: -2 asks for no dimmer at all, and -1 says that the artwork
    // leaves the opacity open.
    if (alpha == -2)
        return;
    // Only an open opacity is raised. If a second modal popup names none, its dimmer gets 0.95,
    // but one that asks for 0.3 keeps 0.3 even with another popup behind it. The popup is already
    // in the list of windows here, so isOtherPopupOpen() has to leave it out.
    bool hidesPopup = alpha == -1 && isOtherPopupOpen(this) && !as<WaitingPopup>(Ref(this));
    if (hidesPopup)
        alpha = kHidesPopups;
    dimmer = alpha == -1 ? make<PopupDimmer>() : make<PopupDimmer>(alpha);
    // Remembers that the opacity was raised for another popup, so that
    // onHidePopupAnimationCompleted() of that popup can lower it again.
    dimmer->hidesPopup = hidesPopup;
    dimmer->installOnStage(getStageLayer());
}

bool BaseMessagePopup::shouldInstallDimmer()
{
    // The client property wins over the label in the artwork. Without either, the popup gets a
    // dimmer.
    if (popup->containsClientProperty("dimmer_enabled"))
        return popup->getClientProperty("dimmer_enabled").toBoolean();
    return ClipUtils::readLabelPropertyBoolean(popup, "$DimmerEnabled", true);
}

double BaseMessagePopup::getDimmerAlpha()
{
    // The sources are asked in this order: the client property "dimmer_alpha", the label, and the
    // client property "$DimmerAlpha". If none of them is there, the result is -1, which
    // handleDimmer() replaces by a suitable opacity.
    if (popup->containsClientProperty("dimmer_alpha"))
        return popup->getClientProperty("dimmer_alpha").toNumber();
    double alpha = ClipUtils::readLabelPropertyNumber(popup, "$DimmerAlpha");
    return std::isnan(alpha) ? popup->getClientProperty("$DimmerAlpha", -1).toNumber() : alpha;
}

// ---- Its place ----

void BaseMessagePopup::onAddedToStage()
{
    StageHelper::resize()->add(this, &BaseMessagePopup::onResize);

    // onKeyUp() is only called while the popup is fully shown. While it appears or disappears, the Escape key must not
    // leave the full screen either.
    auto keepFullScreen = [this](Ref<KeyEvent> event) {
        bool isMoving = _state == State::Appearing || _state == State::Closing;
        if (isMoving && isCloseEvent(event) && shouldClosePopupOnCloseKey())
            event->preventDefault();
    };
    auto stage = StageHelper::stage();
    // The listener is kept in a variable because the same one is needed again to remove it when
    // the popup leaves the stage.
    EventDispatcher::Listener listener{this, keepFullScreen};
    stage->addEventListener("keyUp", listener);
    StageHelper::onRemovedFromStage(
        popup, {stage, [stage, listener] { stage->removeEventListener("keyUp", listener); }});
}

void BaseMessagePopup::onRemovedFromStage()
{
    StageHelper::resize()->remove(this, &BaseMessagePopup::onResize);
    // This also happens without closing, for example at a restart.
    StageHelper::stage()->removeEventListener("keyUp", {this, &BaseMessagePopup::onKeyUp});
    // Without this, the dimmer would stay on the stage alone and darken the game.
    if (dimmer)
        dimmer->removeFromParent();
}

// Returns the scale for a popup on a portrait screen if its artwork was made for landscape. The width comes from the
// client property "upright_width", from the child "_window" or from everything that the popup shows, so that the close
// button stays visible.
static double scaleUpright(const Ref<RaraClip>& popup, double scale)
{
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    if (width >= height || popup->hasLabel("$Portrait"))
        return scale;
    constexpr double kHeightByWidth = 1.6;
    // This width replaces the scale computed so far, so it can also enlarge the popup. With a
    // width of 1000 on a screen of 800 by 1600, the scale is min(800, 1000) / 1000 = 0.8. On 800
    // by 1200 the height is the limit, and the scale is 750 / 1000 = 0.75.
    if (double own = popup->getClientProperty("upright_width", 0).toNumber(); own > 0)
        return std::min(width, height / kHeightByWidth) / own;
    // Objects beyond this distance are only effects, which don't have to be visible.
    constexpr double kWidest = 900;
    auto window = popup->fish("_window");
    Rectangle drawn = window ? window->getBounds(popup) : popup->getBounds(popup);
    // The popup is placed by its origin, so the side that lies farther from it decides. If the
    // drawing goes from -500 to 600 on a screen 900 wide, the reach is 600 and the scale at most
    // 450 / 600 = 0.75. A glow that goes to 1500 counts as 900.
    double reach = std::min(std::max(-drawn.x, drawn.right()), kWidest);
    // Here the scale can only shrink. If nothing is drawn, the reach isn't positive, and the
    // division is avoided.
    return reach > 0 ? std::min(scale, width / 2 / reach) : scale;
}

void BaseMessagePopup::onResize()
{
    // Another listener of the same event can have closed the popup.
    if (_popupContainer || !popup)
        return;
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    bool wasUpright = std::exchange(_isUpright, height > width);
    // Refreshed before the scale is computed, because scaleUpright() measures what the popup shows
    // at that moment.
    if (wasUpright != _isUpright)
        SwitchByCommand::refresh(popup);
    // On a portrait screen, artwork that was made for landscape is scaled like artwork for portrait.
    auto design =
        StageHelper::getStageSizeByOrientation(_isUpright ? StageOrientation::Portrait.ref() : _designOrientation);
    // On desktops, this function always returns the size for landscape.
    if (_isUpright && design->width > design->height)
        design = make<Dimension>(design->height, design->width);
    // The smaller ratio lets the whole design fit. A design of 1000 by 800 on a screen of 2000 by
    // 1200 gives min(2, 1.5) = 1.5. On canvas and Windows this is limited to 1, before
    // processScaleFactor() applies its own factors.
    double scale = std::min(width / design->width, height / design->height);
    if (GameProperties::getPlatform()->isCanvasOrWindows())
        scale = std::min(scale, 1.);
    scale = processScaleFactor(scale);
    if (!withoutScale)
        scale = scaleUpright(popup, scale);
    popup->setScaleX(scale);
    popup->setScaleY(scale);

    // The offset from the artwork is added to a computed location as well as to the centre of the
    // screen.
    Point location = computePopupLocation().value_or(Point{width / 2, height / 2});
    Point offset = ClipUtils::parseOffsetLocation(popup);
    popup->setX(location.x + offset.x);
    popup->setY(location.y + offset.y);
    afterResize();
    _popupEvents->dispatch("resize");
}

double BaseMessagePopup::processScaleFactor(double scale)
{
    auto platform = GameProperties::getPlatform();
    // NaN means that the scale hasn't been read yet. It is read once and then kept, so repeated
    // resizing doesn't multiply it again, and a value that was set earlier is respected.
    if (std::isnan(popupScale))
        popupScale = ClipUtils::parseScaleByFrame(popup) * (platform->isCanvasOrWindows() ? 1.2 : 1);
    if (withoutScale)
        return 1;
    auto device = platform->isMobile() ? DeviceLayoutHelper::getInstance() : nullptr;
    auto layout = device ? device->getDeviceGameLayout() : nullptr;
    // The factors multiply: a fitting scale of 0.8, a popupScale of 1 and a layout with 1.25 give
    // 1. Without a device layout the last factor is 1.
    return scale * popupScale * (layout ? layout->popupScale : 1);
}

std::optional<Point> BaseMessagePopup::computePopupLocation()
{
    // The function for the centre of the reels can be unset. The popup is then placed in the
    // centre of the screen.
    if (popup->getClientProperty("popup_position") == Value("CenterReels")
        && OrvantaCommons::computeCenterReelsLocation)
        return OrvantaCommons::computeCenterReelsLocation();
    return {};
}

void BaseMessagePopup::setDesignOrientationAsDevice() { _designOrientation = StageHelper::deviceOrientation(); }

// ---- Coming ----

Text BaseMessagePopup::labelOr(const Text& label, const char* ofArt) const
{
    // A label that was set in code wins over the one in the artwork. The result is null if there
    // is neither, and the caller then chooses another way to show or hide the popup.
    return label.isNull() && popup->hasLabel(ofArt) ? ofArt : label;
}
Text BaseMessagePopup::showLabel() const { return labelOr(showAnimationFrameLabel, "#Popup_Show#"); }
Text BaseMessagePopup::hideLabel() const { return labelOr(hideAnimationFrameLabel, "#Popup_Hide#"); }

double BaseMessagePopup::secondsOf(const char* property, double otherwise) const
{
    return popup->getClientProperty(property, otherwise).toNumber();
}

static Ref<Tween> appearing(const Ref<DisplayObject>& object, double seconds)
{
    // The opacity is read before it is set to 0, so that the tween ends at the object's own value.
    // A dimmer with 0.95 goes back to 0.95 and not to 1.
    double alpha = object->alpha();
    object->setAlpha(0);
    object->setVisible(false);
    return Tween::to(object, seconds, {{"alpha", alpha}})->autoVisible();
}

void BaseMessagePopup::showPopupWithCustomizedAnimation(Function<void()> onComplete)
{
    // Only the dimmer fades here, because the clip brings its own animation. The end of the clip's
    // animation alone triggers onComplete, however long the dimmer takes.
    if (double seconds = secondsOf("fadeInDuration", DEFAULT_SHOW_DURATION); dimmer && seconds > 0)
        appearing(dimmer, seconds);
    ClipUtils::gotoAndPlay(popup, showLabel(), onComplete);
}

void BaseMessagePopup::fadeInPopup(Function<void()> onComplete)
{
    double seconds = secondsOf("fadeInDuration", DEFAULT_SHOW_DURATION);
    // NaN also ends here, which a check for seconds <= 0 would miss. The popup is then shown at
    // once.
    if (!(seconds > 0)) {
        popup->setVisible(true);
        onComplete();
        return;
    }
    auto both = make<Timeline>()->append(appearing(popup, seconds));
    // The negative offset moves the dimmer's tween back to the start of the popup's. With 0.3
    // seconds, it is appended at 0.3 - 0.3 = 0, so both run together.
    if (dimmer)
        both->append(appearing(dimmer, seconds), -seconds);
    both->completed->add(onComplete);
}

// Lets a button "closeButton" close the popup if no code uses this button.
static void connectCloseButton(Ref<BaseMessagePopup> popup)
{
    auto clip = as<RaraClip>(popup->getPopupRaraClip()->fish("closeButton"));
    if (!clip || !SmartButton::isSmartButtonReady(clip) || SmartButton::getSmartButton(clip)
        || clip->hasEventListener("click"))
        return;
    auto close = [popup](Ref<SmartButton> button) {
        // If there are other listeners now, the button has another purpose.
        if (button->clicked()->listenerCount() == 0)
            popup->popupCloseRequest();
    };
    // This listener is on clickedWithButton() and not on clicked(), because the check above would
    // otherwise count it and never close the popup.
    SmartButton::fromClip(clip)->clickedWithButton()->add(popup, close);
}

void BaseMessagePopup::onShowPopupAnimationCompleted()
{
    // The popup was closed during the animation.
    if (_state != State::Appearing)
        return;
    _state = State::Shown;
    // Close keys work only from this state on. beginClosing() removes the listener again.
    StageHelper::stage()->addEventListener("keyUp", {this, &BaseMessagePopup::onKeyUp});
    // Errors of listeners must not prevent popupShown(), in which many popups start.
    _popupShownSignal->dispatchInTurns();
    // A listener of the signal can have closed the popup, and popupShown() must not start anything
    // in it then.
    if (!isClosing() && !notifyAspect<"BaseMessagePopup.popupShown">(this))
        popupShown();
    // This comes after popupShown(), so that the popup can first use the button itself. The state
    // is checked again because popupShown() can also close the popup.
    if (_state == State::Shown && shouldClosePopupOnCloseKey())
        connectCloseButton(this);
}

// ---- What closes it ----

void BaseMessagePopup::popupCloseRequest(Function<void()> closeComplete, Function<void()> beforeClosing)
{
    closePopup(closeComplete, beforeClosing);
}

void BaseMessagePopup::doRequiredActionAndClosePopup() { closePopup(); }
void BaseMessagePopup::cancel() { closePopup(); }

Ref<ITask> BaseMessagePopup::createCloseTask()
{
    return MethodTask::createAsync({this, &BaseMessagePopup::closeAndTell}, arrayOf(getCompleteSignal()));
}

void BaseMessagePopup::closeAndTell(Ref<Signal<>> closed, Ref<Signal<>> completeSignal)
{
    // A popup that has gone doesn't complete again, so waiting for its signal would never end.
    if (_state == State::Gone)
        return closed->dispatch();
    // The listener has to be added first, because a popup without a hide animation can complete
    // within closePopup().
    completeSignal->addOnce(closed, &Signal<>::dispatch);
    closePopup();
}

void BaseMessagePopup::addPopupClosingListener(
    Ref<DisplayObject> object, Function<void()> closeComplete, Function<void()> beforeClosing)
{
    EventDispatcher::Listener listener{
        this, [this, closeComplete, beforeClosing] { popupCloseRequest(closeComplete, beforeClosing); }};
    object->addEventListener("click", listener);
    // Remembered so that doPrivateDispose() can take the listener off the object again.
    listenerClosers.push_back({object, listener});
}

void BaseMessagePopup::onKeyUp(Ref<KeyEvent> event)
{
    if (!isCloseEvent(event) || !shouldClosePopupOnCloseKey())
        return;
    // Otherwise, the Escape key would also leave the full screen.
    event->preventDefault();
    closePopup();
}

bool BaseMessagePopup::isCloseEvent(Ref<KeyEvent> event)
{
    return event->keyCode == KeyEvent::Escape || event->keyCode == KeyEvent::F1;
}

void BaseMessagePopup::onHideAllPopupsRequest()
{
    if (!ignoreHideAllPopupsRequest() && popup)
        closePopup();
}

void BaseMessagePopup::stopBeingModal()
{
    modal = false;
    // The popup and its dimmer stay on the screen. It only stops counting for hasOpenModalWindow()
    // and for the dimmers of other popups.
    _openModalWindows->remove(this);
}

bool BaseMessagePopup::ignoreHideAllPopupsRequest()
{
    return notifyAspect<"BaseMessagePopup.ignoreHideAllPopupsRequest", bool>(this).value_or(false);
}

// ---- Going ----

template <class Step> void BaseMessagePopup::takeStep(const char* name, Step step)
{
    // An error in one step is logged and doesn't reach the caller, so the remaining steps of
    // closing still run.
    try {
        step();
    } catch (const std::exception& error) {
        logger.error("Error caught on '{0}' {1}", name, Error::from(error).stackText());
    }
}

void BaseMessagePopup::closePopup(Function<void()> closeComplete, Function<void()> beforeClosing)
{
    if (logger.isDebugEnabled())
        logger.debug("closePopup requested ({0}) {1}", toString(), popup ? "(" + popup->name() + ")" : Text(""));
    if (notifyAspect<"BaseMessagePopup.closePopup.before">(this))
        return;
    // A further request doesn't start the closing again. Its beforeClosing runs at once, while its
    // closeComplete waits in the list until the popup has gone. If the popup is Gone already, the
    // list is run right away, since nothing else would do so.
    if (isClosing()) {
        if (beforeClosing)
            takeStep("beforeClosing", beforeClosing);
        if (closeComplete)
            _closeCallbacks.push_back(closeComplete);
        if (_state == State::Gone)
            callCloseCallbacks(nullptr);
        return;
    }
    // The state has to change before beforeClosePopup() runs. If that calls closePopup() again,
    // the call ends in the branch above and doesn't repeat the closing.
    beginClosing();
    takeStep("beforeClosePopup", [this] { beforeClosePopup(); });
    // Without a clip, for example during loading, there is nothing to animate or to remove from
    // the stage.
    if (!popup)
        return endUnseen(closeComplete);

    takeStep("beforeHidePopupAnimationStarts", [this] { beforeHidePopupAnimationStarts(); });
    if (beforeClosing)
        takeStep("beforeClosing", beforeClosing);
    try {
        hide(closeComplete);
    } catch (const std::exception& error) {
        // The popup has already gone, so the error comes from a listener.
        if (_state == State::Gone)
            throw;
        logger.error("Could not play the popup's hide animation, so it is removed immediately: {0}",
            Error::from(error).stackText());
        // Continues as if the animation had ended, so that the callbacks and the disposal still
        // follow.
        onHidePopupAnimationCompleted(closeComplete);
    }
    notifyAspect<"BaseMessagePopup.closePopup.after">(this);
}

void BaseMessagePopup::beginClosing()
{
    _state = State::Closing;
    GameSignals::instance->hidePopupsRequest->remove(this, &BaseMessagePopup::onHideAllPopupsRequest);
    StageHelper::stage()->removeEventListener("keyUp", {this, &BaseMessagePopup::onKeyUp});
    _openModalWindows->remove(this);
    _loader->stopWaiting();
    if (!popup)
        return;
    // The popup itself no longer reacts, but it still protects the objects behind it from touches.
    popup->setTouchGroup(true);
    if (auto stage = popup->stage())
        stage->cancelTouches(popup);
}

void BaseMessagePopup::hide(const Function<void()>& closeComplete)
{
    // A clip only plays if it is on the stage and has its pictures. Otherwise the animation would never end.
    bool canPlay = popup->stage() && popup->pak()->mediaState() == RaraPakMediaState::InRAM;
    // A hide label that can't be played now falls through to the other two ways, so the popup
    // still goes. As with showing, a label that can be played comes before disableAnimation.
    if (canPlay && !hideLabel().isNull()) {
        hidePopupWithCustomizedAnimation({this, &BaseMessagePopup::onHidePopupAnimationCompleted}, closeComplete);
    } else if (disableAnimation) {
        popup->setVisible(false);
        onHidePopupAnimationCompleted(closeComplete);
    } else {
        tweenPopupClosing({this, [this, closeComplete] { onHidePopupAnimationCompleted(closeComplete); }});
    }
}

void BaseMessagePopup::endUnseen(const Function<void()>& closeComplete)
{
    // The state is set before the callbacks, so that one that calls closePopup() again gets its
    // own callback run immediately.
    _state = State::Gone;
    takeStep("disposeFeatureMedia", [this] { _loader->cancel(); });
    callCloseCallbacks(closeComplete);
    if (_dispatchCompleteOnClose)
        dispatchComplete();
}

void BaseMessagePopup::callCloseCallbacks(const Function<void()>& closeComplete)
{
    if (closeComplete)
        takeStep("closeComplete", closeComplete);
    // The list is emptied before its callbacks run. One of them can call closePopup(), which adds
    // to the list and runs it, and without the exchange that would change the vector during the
    // loop and run callbacks twice.
    for (auto& callback : std::exchange(_closeCallbacks, {}))
        takeStep("closeComplete", callback);
}

void BaseMessagePopup::giveUp()
{
    if (_state == State::Gone)
        return;
    // Must be read before beginClosing() changes the state. It tells whether closePopup() has
    // already taken care of beforeClosePopup(), which would otherwise run twice.
    bool wasClosing = isClosing();
    beginClosing();
    // This step must not be left out, because some popups pay the player's prize or enable the room's controls in it.
    if (!wasClosing)
        takeStep("beforeClosePopup", [this] { beforeClosePopup(); });
    // The popup goes without an animation. There is no clip if the init function failed before it
    // made one.
    if (popup)
        onHidePopupAnimationCompleted();
    else
        endUnseen(nullptr);
}

void BaseMessagePopup::hidePopupWithCustomizedAnimation(
    Function<void(Function<void()>)> onComplete, Function<void()> closeComplete)
{
    if (dimmer)
        Tween::to(dimmer, secondsOf("fadeOutDuration", DEFAULT_HIDE_DURATION), {{"alpha", 0}})
            ->delay(secondsOf("hideDimmerDelay", DEFAULT_DELAY_BEFORE_HIDING));
    // The end of the animation, the removal from the stage, a change of the media state and the
    // timeout can all call this. The first call finishes the closing, and later ones find the
    // state Gone and return.
    Function<void()> end{this, [onComplete, closeComplete] { onComplete(closeComplete); }};
    // In these cases the clip stops playing, so the animation would never end.
    StageHelper::onRemovedFromStage(popup, end);
    // The signal is held on its own because the popup's reference to the clip, and with it the way
    // to the package, can be null when the cleanup below runs.
    auto mediaChanged = popup->pak()->mediaStateChanged();
    mediaChanged->addOnce(end);
    // The state is different if a script keeps the popup on the screen after its animation.
    unsigned timeout = TimeoutHelper::invokeLater(
        {this, [this, end] { _state == State::Closing ? end() : void(); }}, kLongestHideAnimationMs);
    // Once the clip leaves the stage, neither the media listener nor the timer may fire for it any
    // more.
    StageHelper::onRemovedFromStage(popup, {mediaChanged, [mediaChanged, end, timeout] {
                                                mediaChanged->remove(end);
                                                TimeoutHelper::clearTimeoutById(timeout);
                                            }});
    // The animation starts last, because it can end at once, and the cleanup must be registered by
    // then.
    ClipUtils::gotoAndPlay(popup, hideLabel(), end);
}

void BaseMessagePopup::tweenPopupClosing(Function<void()> onComplete)
{
    if (!popup)
        return;
    double seconds = secondsOf("fadeOutDuration", DEFAULT_HIDE_DURATION);
    // With a duration of zero or NaN there is no timeline that could end, so the popup is finished
    // directly.
    if (!(seconds > 0))
        return onComplete();
    auto both = make<Timeline>()->append(Tween::to(popup, seconds, {{"alpha", 0}}));
    if (dimmer)
        both->append(Tween::to(dimmer, seconds, {{"alpha", 0}}), -seconds);
    both->completed->add(onComplete);
}

void BaseMessagePopup::onHidePopupAnimationCompleted(Function<void()> closeComplete)
{
    // Removing the clip from the stage can call this function a second time.
    if (_state == State::Gone)
        return;
    if (notifyAspect<"BaseMessagePopup.onHidePopupAnimationCompleted">(this)) {
        // A script keeps the popup on the screen and can close it later.
        _state = State::Placed;
        // Lifts the block on touches that beginClosing() has set, so that the popup's buttons
        // react again.
        popup->setTouchGroup(false);
        return;
    }
    // Set before the clip is removed, because the removal can call this function again from within
    // removeFromParent(). The check at the top then stops the second call.
    _state = State::Gone;
    takeStep("removeFromParent", [this] { popup->removeFromParent(); });
    if (dimmer)
        takeStep("uninstall", [this] { dimmer->uninstall(); });
    // If this popup was behind another one, the game can be seen there again.
    for (auto& window : _openModalWindows->items())
        if (window->dimmer && window->dimmer->hidesPopup && !isOtherPopupOpen(window.get())) {
            // Suppose popup B hides popup A behind it with 0.95. When A goes, B is the only one
            // left, and its dimmer fades to the usual opacity. If a third popup is still open, B's
            // dimmer stays as it is. Clearing the flag keeps the next popup that closes from
            // starting this tween again.
            window->dimmer->hidesPopup = false;
            // The dimmer may still be appearing.
            Tween::to(window->dimmer, DEFAULT_SHOW_DURATION, {{"alpha", PopupDimmer::kUsualAlpha}})
                ->delay(DEFAULT_SHOW_DURATION);
        }
    callCloseCallbacks(closeComplete);
    // If a script takes over here, the clip has left the stage, but it isn't disposed of and the
    // completion isn't dispatched.
    if (notifyAspect<"BaseMessagePopup.popupHidden">(this)) {
        _state = State::Placed;
        return;
    }
    takeStep("popupHidden", [this] { popupHidden(); });
    // This has to come before the loader ends, because it reads the settings for disposing of the
    // packages from the clip and then lets go of the clip.
    takeStep("doPrivateDispose", [this] { doPrivateDispose(); });
    takeStep("disposeFeatureMedia", [this] { _loader->end(); });
    if (_dispatchCompleteOnClose)
        dispatchComplete();
}

void BaseMessagePopup::doPrivateDispose()
{
    if (notifyAspect<"BaseMessagePopup.doPrivateDispose.before">(this))
        return;
    if (popup) {
        auto read = [this](Text name, bool now) { return popup->getClientProperty(name, now).toBoolean(); };
        // A property of the clip overrides the field, and a missing one leaves the field as it
        // was, because the present value is passed as the default.
        _isDisposingRaraPakMedia = read("$Popup_isDisposingRaraPakMedia", _isDisposingRaraPakMedia);
        _isUnRegisteringRaraPaks = read("$Popup_isUnRegisteringRaraPaks", _isUnRegisteringRaraPaks);
        _isDeletingFromCache = read("$Popup_isDeletingFromCache", _isDeletingFromCache);
        _disposePaksDelay = secondsOf("dispose_popup_pak_delay", _disposePaksDelay);
        // The clip can live longer than the popup, and getPopup() must not find a disposed popup
        // through it.
        popup->removeClientProperty(kPopup);
    }
    popup = nullptr;
    dimmer = nullptr;
    showAnimationFrameLabel = hideAnimationFrameLabel = nullptr;
    // These objects can lie outside the popup's clip, so dropping the clip would not detach their
    // listeners.
    for (auto& closer : std::exchange(listenerClosers, {}))
        closer.dispatcher->removeEventListener("click", closer.listener);
    _state = State::Gone;
    notifyAspect<"BaseMessagePopup.doPrivateDispose.after">(this);
}

// ---- Loading ----

void BaseMessagePopup::initOnFeatureLoaded(
    Ref<LazyFeature> lazyFeature, Function<void()> initFunction, bool showWaitingPopup, int showCloseButtonAfterInMs)
{
    initOnRaraPaksInGpu(lazyFeature->urlsAsStrings(), initFunction, showWaitingPopup, showCloseButtonAfterInMs);
}

void BaseMessagePopup::initOnRaraPaksInGpu(
    Ref<List<Text>> pakNames, Function<void()> initFunction, bool showWaitingPopup, int showCloseButtonAfterInMs)
{
    logger.info("Loading Popup: {0}", CollectionUtils::join(pakNames));
    initOnTaskCompleted(RaraPakAvailabilityTask::getTaskRace(pakNames, AvailabilityLevel::GPU), initFunction,
        showWaitingPopup, showCloseButtonAfterInMs);
}

void BaseMessagePopup::initOnRaraPakInGpu(Text pakName, Function<void()> initFunction, bool showWaitingPopup,
    int showCloseButtonAfterInMs, Ref<IRaraPakAvailabilityHelper> helper)
{
    logger.info("Loading Popup: {0}", pakName);
    initOnTaskCompleted(make<RaraPakAvailabilityTask>(pakName, AvailabilityLevel::GPU, helper), initFunction,
        showWaitingPopup, showCloseButtonAfterInMs);
}

void BaseMessagePopup::initOnTaskCompleted(
    Ref<ITask> task, Function<void()> initFunction, bool showWaitingPopup, int showCloseButtonAfterInMs)
{
    // The functions above differ only in the task that they wait for. All of them meet here and
    // leave the waiting to the loader.
    _loader->load(task, initFunction, showWaitingPopup, showCloseButtonAfterInMs);
}

void BaseMessagePopup::onRetryResponse(Ref<RetryResponse> response)
{
    if (!notifyAspect<"BaseMessagePopup.onRetryCallback">(this))
        onRetryResponseImpl(response);
}

void BaseMessagePopup::onRetryResponseImpl(Ref<RetryResponse> response)
{
    // Any other response needs no action here.
    if (response->cancel)
        closePopup();
}

Text BaseMessagePopup::waitingPopupLinkage()
{
    if (!_waitingPopupLinkage) {
        Text name = qualifiedNameOf(this);
        // For "gifts::GiftPopup" this gives "WaitingPopup_GiftPopup". A linkage that was set
        // earlier is kept, even a blank one, with which createWaitingMessage() skips this kind of
        // message.
        _waitingPopupLinkage = "WaitingPopup_" + name.substring(name.lastIndexOf(":") + 1);
    }
    return *_waitingPopupLinkage;
}

Ref<IWaitingMessage> BaseMessagePopup::createWaitingMessage(int showCloseButtonAfterInMs)
{
    // A registered clip is preferred, but it is only found while it is on the stage. Next comes a
    // WaitingPopup, if its artwork is available. The empty message at the end spares callers a
    // check for null.
    if (isNotBlank(_waitingMessageClipId))
        if (auto clip = waitingMessageClips->getValue(_waitingMessageClipId).as<RaraClip>())
            return make<RaraClipWaitingMessage>(clip, showCloseButtonAfterInMs);
    if (isNotBlank(waitingPopupLinkage())) {
        auto waiting = make<WaitingPopup>(showCloseButtonAfterInMs, waitingPopupLinkage());
        if (waiting->isAvailable())
            return waiting;
    }
    return make<EmptyWaitingMessage>();
}

void BaseMessagePopup::cancelLazyPopup(Function<void()> cancelFunction)
{
    // A given function takes over completely, so it also has to close the popup if that is wanted.
    if (cancelFunction)
        cancelFunction();
    else
        closePopup();
}

void BaseMessagePopup::errorLoadingPopup(Text message)
{
    _loader->hideWaitingMessage();
    logger.error("Error loading popup: {0}", message);
    // Other errors than a storage failure are only logged, and the popup closes without a message
    // to the player.
    closePopup();
    // The player has to solve this problem.
    if (!message.isNull() && message.contains(ErrorPopup::STORAGE_FAILURE))
        ErrorPopup::showOnGeneralError(message);
}

void BaseMessagePopup::initLazyPopup(Function<void()> initFunction)
{
    if (notifyAspect<"BaseMessagePopup.initLazyPopup.before">(named("popup", this, "initFunction", initFunction)))
        return;
    _loader->hideWaitingMessage();
    try {
        _popupEvents->dispatch("before-init");
        initFunction();
        _popupEvents->dispatch("after-init");
        // Listeners are told after the init function but before the clip is placed, so they can
        // still change it unseen.
        _popupInitSignal->dispatch();
        // This doesn't go through show(), which would set the state back to Created and so forget
        // that the init function may have closed the popup.
        showPopupOnStage();
    } catch (const std::exception& error) {
        DebugMessagePopup::showBigPopup("Error showing popup:\n" + Error::from(error).stackText());
        // showPopupOnStage() handles errors from place() itself. What arrives here comes from the
        // init function, from listeners or from a missing clip.
        giveUp();
    }
}

// ---- Its packages ----

Ref<List<Text>> BaseMessagePopup::getPopupPakNames()
{
    // The names are appended to a copy. Otherwise each call would make the list of additional
    // packages longer.
    auto names = _additionalPakUrls->copy();
    names->append(*_loader->pakNames());
    return names;
}

Text BaseMessagePopup::getPopupSource() { return _loader->source(); }
void BaseMessagePopup::disposeFeatureMedia() { _loader->releasePackages(); }
