/*
 * Follows popups from show() to their completion and checks the order of their callbacks, what is
 * left on the stage, and which packages are released. GiftPopup has its clip from the start and
 * writes down each step, while LazyPopup first waits for a Parcel that the test delivers, fails or
 * abandons. Many tests repeat the same course with animations of different length, with errors or
 * with a restart, because a popup has to end exactly once in each case. Objects in the popup layer
 * are counted as pairs of a dimmer and a clip.
 */
#include "tests/client/gameBase/popups/PopupFixture.h"

#include "common/gui/SmartButton.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ScriptingUtils.h"
#include "gameBase/popups/WaitingPopup.h"
#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "tools/starpak/PackageWriter.h"

// A popup that records in `told` what happens to it.
class GiftPopup : public BaseMessagePopup {
    CLASS()
public:
    // The clip exists before show(), so tests can set its client properties first. addOnce()
    // limits the button to one closing, and a clip without that button is accepted.
    explicit GiftPopup(Text linkage = "Plain")
    {
        popup = GuiUtils::createClip(linkage);
        if (auto button = popup->getRaraClip("closeButton"))
            SmartButton::fromClip(button)->clicked()->addOnce(this, [this] { closePopup(); });
        getCompleteSignal()->add(this, [this] { told += "complete "; });
        getShownSignal()->add(this, [this] { tell("signal"); });
    }
    using BaseMessagePopup::addPopupClosingListener;
    // Popups that aren't modal stay out of the list of open windows, so the Back key passes them
    // by.
    void setModal(bool isModal) { modal = isModal; }
    std::string take() { return std::exchange(told, ""); }

    std::string told;
    // The step at which the popup raises an error, or closes itself.
    Text failsAt, closesAt;

protected:
    void beforeShowPopup() override { tell("before"); }
    void popupShown() override { tell("shown"); }
    void beforeClosePopup() override { tell("closing"); }
    void beforeHidePopupAnimationStarts() override { tell("hiding"); }
    void popupHidden() override { tell("hidden"); }

private:
    // The step is recorded before the error or the closing, so `told` also contains the step that
    // fails. If the step closes the popup, the steps of the closing follow it directly.
    void tell(Text step)
    {
        told += step.str() + " ";
        if (step == failsAt)
            throw Error("no luck");
        if (step == closesAt)
            closePopup();
    }
};

// A task that has loaded the popup's packages when the test calls arrive().
class Parcel : public AbstractTask, public virtual IRaraPaksLoadingTask {
    CLASS()
public:
    // Read by the popup to learn which packages it uses. The names needn't exist, because this
    // task loads nothing.
    Ref<List<Text>> raraPakUrls() override { return names; }
    void arrive() { dispatchComplete(); }

    Ref<List<Text>> names = make<List<Text>>();
    bool raises = false;

protected:
    // Returns without completing, so the popup goes on waiting until the test calls arrive() or
    // reports an error.
    void executeImpl(Ref<ExecutionContext>) override
    {
        if (raises)
            throw Error("no such package");
    }
};

// A popup that has to load its packages before it is shown.
class LazyPopup : public BaseMessagePopup {
    CLASS()
public:
    LazyPopup()
    {
        getCompleteSignal()->add(this, [this] { ++completed; });
    }
    void setModal(bool isModal) { modal = isModal; }
    void waitAt(Text clipId) { _waitingMessageClipId = clipId; }
    // Until init() has run there is no clip, so a popup that is still loading counts as not on the
    // screen.
    bool isOnScreen() { return popup && popup->stage(); }

    Ref<Parcel> parcel = make<Parcel>();
    // If this is set, the popup runs this group instead of `parcel`.
    Ref<AbstractTaskAggregator> group;
    Text linkage = "Plain";
    bool hasNothingToShow = false;
    int completed = 0, closings = 0;

protected:
    void beforeClosePopup() override { ++closings; }
    void showImpl() override
    {
        // init() runs when the task completes. Until then the player sees a waiting popup, whose
        // close button appears after the 1000 ms given here.
        initOnTaskCompleted(group ? Ref<ITask>(group) : Ref<ITask>(parcel), {this, &LazyPopup::init}, true, 1000);
    }
    void init()
    {
        popup = GuiUtils::createClip(linkage);
        // Closes the popup from within its own initialization, before it has reached the stage.
        if (hasNothingToShow)
            closePopup();
    }
};

class CachedPopup : public BaseMessagePopup {
    CLASS()
protected:
    void showImpl() override
    {
        // Uses the real loading of a package, unlike LazyPopup, so the number of frames until it
        // appears can be measured.
        initOnRaraPakInGpu("gift.starpak", {this, [this] { popup = GuiUtils::createClip("Gift"); }});
    }
};

// Keeps the last retry callback, so that a test can answer in the player's place. It knows a
// single session with the number 7.
class PopupRetries : public Object, public virtual IRetryManager {
    CLASS()
public:
    int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback) override
    {
        asked = type->name() + " " + name;
        member = callback;
        return 7;
    }
    bool registerToSession(int, Text, RetryCallback) override { return true; }
    void unregisterFromSession(int id, RetryCallback callback) override
    {
        // The callback is dropped only if it is the one that was registered. A null `member` at
        // the end therefore shows that the popup has signed off properly.
        if (id == 7 && callback == member)
            member = nullptr;
    }
    void destroyRetrySession(int) override {}
    void onNetworkError(int, Text) override {}

    Text asked;
    RetryCallback member;
};

struct PopupsTest : PopupTest {
    PopupsTest()
    {
        width = 480;
        height = 270;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        // Registered before the clips are loaded, so the commands in their frames are known when
        // the first clip is created.
        RaraClipCommandInjectionManager::instance()->addRaraClipCommandInjector(make<ByOstrevo>());
        loadClips();
    }
    Ref<GiftPopup> show(Text linkage = "Plain")
    {
        auto popup = make<GiftPopup>(linkage);
        popup->show();
        return popup;
    }
};

TEST_F(PopupsTest, ComesAndGoes)
{
    // The ways in which a popup can be closed from outside. They all have to lead to the same
    // steps in the same order.
    struct {
        const char* how;
        Function<void(Ref<GiftPopup>)> close;
    } ways[] = {
        {"its button",
            {stage, [this](Ref<GiftPopup> popup) { tap(popup->getPopupRaraClip()->getRaraClip("closeButton")); }}},
        {"the Back key", {stage, [this] { goBack(); }}},
        {"Escape", {stage, [this] { press(KeyEvent::Escape); }}},
        {"F1", {stage, [this] { press(KeyEvent::F1); }}},
        {"the lobby", [] { GameSignals::instance->hidePopupsRequest->dispatch(); }},
        {"a click in its clip",
            {stage, [](Ref<GiftPopup> popup) { popup->getPopupRaraClip()->dispatchEventWith("click"); }}},
        {"whoever ran it", [](Ref<GiftPopup> popup) { popup->cancel(); }},
    };
    for (auto& way : ways) {
        SCOPED_TRACE(way.how);
        auto popup = make<GiftPopup>();
        // By default goBack() might be refused, and one of the ways depends on it.
        popup->setClosePopupOnBackButton(true);
        Ref<DisplayObject> clip = popup->getPopupRaraClip();
        // A popup is also a task. execute() starts it as a task sequence would, and cancel() ends
        // it.
        popup->execute();
        EXPECT_EQ(popup->take(), "before ");
        EXPECT_TRUE(popup->popupVisible());
        EXPECT_FALSE(clip->visible()) << "it fades in";
        // The dimmer lies below and the clip above it.
        EXPECT_EQ(shown()->size(), 2);
        EXPECT_EQ(shown()->last(), clip);
        EXPECT_TRUE(BaseMessagePopup::hasOpenModalWindow());
        pass(0.35);
        // Listeners of the signal hear of the popup before its own popupShown() runs. Both come
        // when the 0.3 s animation is over.
        EXPECT_EQ(popup->take(), "signal shown ");
        EXPECT_EQ(clip->alpha(), 1);
        EXPECT_DOUBLE_EQ(shown()->first()->alpha(), 0.7);

        // The listener turns clicks in the clip into a closing. It is added for this case alone,
        // so that the others don't close by it.
        if (way.how == std::string("a click in its clip"))
            popup->addPopupClosingListener(clip);
        way.close(popup);
        // Closing counts from the request on: the popup is no longer open although its clip fades
        // for another 0.4 s.
        EXPECT_EQ(popup->take(), "closing hiding ");
        EXPECT_FALSE(popup->popupVisible());
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
        pass(0.45);
        EXPECT_EQ(popup->take(), "hidden complete ");
        EXPECT_EQ(shown()->size(), 0);
        // Neither a key nor destroy() may start the steps again after the popup has completed.
        press(KeyEvent::Escape);
        popup->destroy();
        EXPECT_EQ(popup->take(), "") << "it is gone already";
    }
    turn([] {});
    // Fails if a signal, the stage or a list still holds one of the popups after it has ended.
    EXPECT_EQ(Lives::census()["GiftPopup"], 0);
}

TEST_F(PopupsTest, ItsCloseButtonClosesItUnlessCodeHasAnotherUseForIt)
{
    for (bool hasOtherUse : {false, true}) {
        auto popup = make<GiftPopup>();
        auto clip = popup->getPopupRaraClip()->getRaraClip("closeButton");
        // GiftPopup has made a button with its own close handler. Without it, the test sees what
        // the popup does with the button by itself.
        SmartButton::getSmartButton(clip)->destroy();
        popup->show();
        pass(0.5);
        // A listener from elsewhere marks the button as taken. The popup must then leave the tap
        // to that code and stay open.
        if (hasOtherUse)
            SmartButton::fromClip(clip)->clicked()->add([] {});
        tap(clip);
        EXPECT_EQ(popup->popupVisible(), hasOtherUse);
        popup->cancel();
        pass(0.5);
    }
}

TEST_F(PopupsTest, ClosesWhileItComes)
{
    auto popup = show();
    pass(0.1);
    popup->cancel();
    pass(0.5);
    // There is no "signal shown" because the popup was closed 0.1 s into an animation of 0.3 s.
    EXPECT_EQ(popup->take(), "before closing hiding hidden complete ");
    // The popup listens for keys on the stage and has to remove that listener, or Escape would
    // reach a popup that is gone.
    EXPECT_FALSE(StageHelper::stage()->hasEventListener("keyUp"));

    // The popup closes itself at each of its steps, once with animations and once without. At 0 s
    // the steps run nested within show(), which is the harder case.
    for (double seconds : {0.4, 0.})
        for (const char* step : {"signal", "before", "shown", "closing", "hiding", "hidden"}) {
            BaseMessagePopup::DEFAULT_SHOW_DURATION = BaseMessagePopup::DEFAULT_HIDE_DURATION = seconds;
            auto hasty = make<GiftPopup>();
            hasty->closesAt = step;
            hasty->show();
            pass(0.5);
            // If the step belongs to the closing, the popup doesn't reach it by itself and has to
            // be closed from here. Its nested request then comes in the middle of the closing.
            if (hasty->popupVisible())
                hasty->cancel();
            pass(0.5);
            // Only the end is compared, because the beginning depends on the step: "before" leads
            // to "before closing ...", while "shown" leads to "before signal shown closing ...".
            EXPECT_TRUE(hasty->take().ends_with("closing hiding hidden complete ")) << step << " " << seconds;
            EXPECT_EQ(shown()->size(), 0);
            EXPECT_FALSE(hasty->popupVisible());
            EXPECT_EQ(GameSignals::instance->hidePopupsRequest->listenerCount(), 0);
        }
}

// Callbacks of a closing popup may close it again.
TEST_F(PopupsTest, IsClosedByItsOwnCallbacks)
{
    for (double seconds : {0.4, 0.}) {
        BaseMessagePopup::DEFAULT_SHOW_DURATION = BaseMessagePopup::DEFAULT_HIDE_DURATION = seconds;
        auto popup = show();
        pass(0.5);
        popup->take();
        // Makes a callback that notes when it ran, asks for another closing and then raises an
        // error. None of this may stop the steps that follow. The lambda holds a plain pointer, so
        // it doesn't keep the popup alive by itself.
        auto closeAgain = [&](const char* when) {
            return Function<void()>{popup, [popup = popup.get(), when] {
                                        popup->told += when;
                                        popup->popupCloseRequest({popup, [popup] { popup->told += "again "; }});
                                        throw Error("no luck");
                                    }};
        };
        // The first callback belongs to the end of the hiding and the second to its start, so
        // "going" comes before "gone". The requests made inside of them wait in line: both "again"
        // follow after "gone" and still before "hidden".
        popup->popupCloseRequest(closeAgain("gone "), closeAgain("going "));
        pass(0.5);
        EXPECT_EQ(popup->take(), "closing hiding going gone again again hidden complete ") << seconds;
        EXPECT_EQ(shown()->size(), 0);

        bool hasEnded = false;
        // The popup has been closed by now. A task that waited for another closing would block its
        // sequence forever, so it has to complete at once.
        auto closing = popup->createCloseTask();
        closing->getCompleteSignal()->add(popup, [&] { hasEnded = true; });
        closing->execute();
        EXPECT_TRUE(hasEnded) << "nobody waits for a popup that is gone";
    }
}

TEST_F(PopupsTest, EndEvenIfCallbacksDestroyThemOrRestartTheGame)
{
    // A restart drops the stage and the clips, so both are set up again for the next round.
    auto restart = [this] {
        ApplicationRestartHelper::restartApplication(
            {stage, [this] { StageHelper::init(stage, window->nativeStage()); }});
        loadClips();
    };
    for (double seconds : {0.4, 0.})
        for (bool restarts : {false, true})
            for (bool isGone : {false, true}) {
                BaseMessagePopup::DEFAULT_SHOW_DURATION = BaseMessagePopup::DEFAULT_HIDE_DURATION = seconds;
                auto popup = show();
                pass(0.5);
                popup->take();
                // Captures local variables by reference. That holds because the closing ends
                // within this round.
                Function<void()> callback{popup, [&] { restarts ? restart() : popup->destroy(); }};
                // Passes the callback either for the end of the hiding or for its start, so the
                // popup is interrupted at two different moments.
                popup->popupCloseRequest(isGone ? callback : nullptr, isGone ? nullptr : callback);
                pass(0.5);
                // destroy() removes the listeners of the popup, so nobody hears that it is
                // complete. After a restart the completion still arrives.
                EXPECT_EQ(popup->take(), restarts ? "closing hiding hidden complete " : "closing hiding hidden ")
                    << seconds << restarts << isGone;
                EXPECT_EQ(shown()->size(), 0);
                EXPECT_FALSE(hasLogged("Error caught"));
            }
}

// The answer may arrive after the player has left the room, which closes all popups.
TEST_F(PopupsTest, TheTaskAfterAWaitingPopupRunsEvenIfPopupsWereHidden)
{
    // The three rounds: the popup is still open, it is 0.1 s into its closing, or it has been gone
    // for a while. The callback has to run exactly once in each of them, because the game would
    // otherwise stop or go on twice.
    for (double hiddenBefore : {0., 0.1, 1.}) {
        auto waiting = make<WaitingPopup>();
        waiting->show();
        pass(1);
        if (hiddenBefore > 0)
            GameSignals::instance->hidePopupsRequest->dispatch();
        pass(hiddenBefore);
        int followed = 0;
        waiting->close({waiting, [&] { ++followed; }});
        pass(1);
        EXPECT_EQ(followed, 1) << hiddenBefore;
    }
}

TEST_F(PopupsTest, AreForgottenAtARestart)
{
    auto popup = show();
    pass(0.4);
    popup->take();
    // The popup is still open at the restart. It has to lose its key listener without any of its
    // closing steps.
    ApplicationRestartHelper::restartApplication({stage, [this] { StageHelper::init(stage, window->nativeStage()); }});
    press(KeyEvent::Escape);
    // Drops listeners on this signal, so the count below shows what other places keep.
    GameSignals::instance->hidePopupsRequest->removeAll();
    EXPECT_EQ(popup->take(), "") << "keys are for the popups of this run";
    // Gives up the test's own reference. A popup that is still counted afterwards is held by
    // something that outlived the restart.
    popup = nullptr;
    turn([] {});
    EXPECT_EQ(Lives::census()["GiftPopup"], 0);
}

TEST_F(PopupsTest, PlaysTheArtistsAnimations)
{
    auto popup = show("Animated");
    auto clip = popup->getPopupRaraClip();
    // After 0.4 s the dimmer has finished its fade of 0.3 s, but the animation of the clip is
    // still running. It must end before 0.6 s.
    pass(0.4);
    EXPECT_EQ(popup->take(), "before ");
    EXPECT_DOUBLE_EQ(shown()->first()->alpha(), 0.7) << "the dimmer has its own animation";
    pass(0.2);
    EXPECT_EQ(popup->take(), "signal shown ");
    popup->cancel();
    pass(0.4);
    // The clip has its own closing animation, longer than the default of 0.4 s, and stays on the
    // stage until that has ended.
    EXPECT_TRUE(clip->stage());
    pass(0.2);
    EXPECT_EQ(popup->take(), "closing hiding hidden complete ");
    EXPECT_EQ(shown()->size(), 0);
}

TEST_F(PopupsTest, CloseEvenIfTheirAnimationNeverReportsItsEnd)
{
    // This clip doesn't announce the end of its closing animation, so a time limit has to remove
    // the popup. The limit must lie between 5 s and 11 s after the request.
    auto popup = show("Forgetful");
    pass(1);
    popup->cancel();
    pass(5);
    EXPECT_EQ(shown()->size(), 2);
    pass(6);
    EXPECT_EQ(shown()->size(), 0);
}

TEST_F(PopupsTest, CanCloseInTheTurnInWhichTheyOpen)
{
    for (const char* linkage : {"Plain", "Animated", "Brief"}) {
        // Nothing in the test holds the popup after this turn, so it has to bring its closing to
        // an end by itself, although its opening had no frame to begin.
        turn([&] { show(linkage)->cancel(); });
        pass(1);
        EXPECT_EQ(shown()->size(), 0) << linkage;
    }
}

TEST_F(PopupsTest, NotifyEveryCallerThatClosesThem)
{
    for (const char* linkage : {"Plain", "Animated"}) {
        auto popup = show(linkage);
        pass(1);
        popup->take();
        // The second request comes 0.1 s after the first, when the popup is already closing. Its
        // callback is added to the waiting ones, and the steps of the closing don't run again.
        for (const char* who : {"one ", "other "}) {
            popup->popupCloseRequest({popup, [popup, who] { popup->told += who; }});
            pass(0.1);
        }
        pass(1);
        EXPECT_EQ(popup->take(), "closing hiding one other hidden complete ") << linkage;
    }
}

TEST_F(PopupsTest, CloseInTheSameTimeHoweverOftenThePlayerTaps)
{
    for (const char* linkage : {"Plain", "Animated"}) {
        auto popup = show(linkage);
        pass(1);
        // Six requests within 0.6 s. If each of them started the animation anew, the last one, at
        // 0.5 s, would keep a plain popup on the screen until 0.9 s.
        for (int tenth = 0; tenth < 6; ++tenth) {
            popup->popupCloseRequest();
            pass(0.1);
        }
        EXPECT_EQ(shown()->size(), 0) << linkage;
    }
}

TEST_F(PopupsTest, ButtonsOfAClosingPopupDoNothing)
{
    auto behind = GuiUtils::createClip("Holder");
    StageHelper::addChild(behind, StageLayer::Default);
    auto popup = make<GiftPopup>("Plain");
    // A dimmer would catch the touches. Without it, a touch that the closing popup lets through
    // arrives at the clip behind it.
    popup->getPopupRaraClip()->putClientProperty("dimmer_enabled", false);
    popup->show();
    pass(1);
    int clicks = 0, touchesBehind = 0;
    behind->addEventListener("touch", {behind, [&] { ++touchesBehind; }});
    auto button = popup->getPopupRaraClip()->getRaraClip("closeButton");
    // A second listener on the button that GiftPopup already uses, just to count clicks.
    SmartButton::fromClip(button)->clicked()->add(button, [&] { ++clicks; });
    Rectangle bounds = button->getBounds(stage);
    Point middle{bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};

    // A finger is still on the button when the popup closes.
    stage->reportTouch(1, TouchPhase::Began, middle);
    stage->deliverInput();
    // The clock stands still from here on, so the clip is still on the stage and under the finger.
    popup->cancel();
    stage->reportTouch(1, TouchPhase::Ended, middle);
    stage->deliverInput();
    // A complete new tap on the fading button must be swallowed as well, neither clicking it nor
    // reaching the clip behind.
    tap(middle);
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(touchesBehind, 0);
}

// When the lobby closes, for example, it releases packages that an open popup still uses.
TEST_F(PopupsTest, CloseEvenIfTheirPackageWasReleased)
{
    for (const char* linkage : {"Plain", "Animated"})
        for (double closedBefore : {0., 0.1}) {
            auto pak = RaraPakLibrary::getLibrary("clips.starpak");
            // The round before has released the package, so its pictures are made available again
            // before a new popup is built.
            pak->setMediaState(RaraPakMediaState::InRAM);
            auto popup = show(linkage);
            pass(1);
            // In one round the package goes before the popup is closed, in the other one 0.1 s
            // into the closing animation.
            if (closedBefore > 0)
                popup->cancel();
            pass(closedBefore);
            pak->disposeAllMediaFromGpuAndRam();
            if (closedBefore == 0)
                popup->cancel();
            pass(1);
            EXPECT_TRUE(popup->take().ends_with("closing hiding hidden complete ")) << linkage << closedBefore;
            EXPECT_EQ(shown()->size(), 0);
            // A popup that watches its package has to stop doing so when it ends, because the
            // package lives longer than the popup.
            EXPECT_EQ(pak->mediaStateChanged()->listenerCount(), 0);
        }
}

TEST_F(PopupsTest, CloseWithTheClipThatContainsThem)
{
    make<GiftPopup>(); // Popups listen for the signal below as soon as the first popup has been created.
    // The holder disappears once while the popup is closing and once while it is simply open. The
    // steps must be the same, though in the second round nobody has asked the popup to close.
    for (bool isClosing : {true, false}) {
        auto holder = GuiUtils::createClip("Holder");
        holder->putClientProperty("__popupHolderId", "gifts");
        StageHelper::addChild(holder, StageLayer::Default);
        // Announces the holder under its id. The popup below carries the same id and is therefore
        // placed in the holder instead of on the stage.
        RaraClipSharedSignal::dispatch("System.PopupHolder.Register", holder);
        auto popup = make<GiftPopup>("Animated");
        popup->getPopupRaraClip()->putClientProperty("__popupHolderId", "gifts");
        popup->show();
        pass(1);
        popup->take();
        if (isClosing)
            popup->cancel();
        pass(0.1);
        // Takes the popup off the stage together with the holder. The dimmer is in the popup layer
        // and has to be removed separately.
        holder->removeFromParent();
        EXPECT_EQ(shown()->size(), 0) << "a dimmer that nobody can close";
        // The game sends this signal when the lobby is shown again.
        GameSignals::instance->hidePopupsRequest->dispatch();
        pass(0.5);
        EXPECT_EQ(popup->take(), "closing hiding hidden complete ");
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
    }
}

TEST_F(PopupsTest, AppearAtOnceWithoutAnimations)
{
    // With a duration of 0 the steps run within show() and cancel() themselves, so the test needs
    // no clock.
    BaseMessagePopup::DEFAULT_SHOW_DURATION = BaseMessagePopup::DEFAULT_HIDE_DURATION = 0;
    auto popup = show();
    EXPECT_EQ(popup->take(), "before signal shown ");
    EXPECT_TRUE(popup->popupVisible());
    popup->cancel();
    EXPECT_EQ(popup->take(), "closing hiding hidden complete ");
}

TEST_F(PopupsTest, TheArtChoosesItsLayerAndDimmer)
{
    // A row sets one client property on a clip and gives the layer and the dimmer that follow from
    // it. An unknown layer or a negative alpha falls back to the default. "Dark" brings its own
    // alpha of 0.5, which the property overrides, and an alpha of 0 means that no dimmer is
    // expected at all.
    struct {
        const char *linkage, *property;
        Value value;
        Ref<StageLayer> layer;
        double alpha;
    } cases[] = {
        {"Plain", "", {}, StageLayer::Popup, 0.7},
        {"Plain", "StageLayer", "TopBar", StageLayer::TopBar, 0.7},
        {"Plain", "StageLayer", "Cellar", StageLayer::Popup, 0.7},
        {"Plain", "dimmer_alpha", 0.2, StageLayer::Popup, 0.2},
        {"Plain", "dimmer_alpha", -1, StageLayer::Popup, 0.7},
        {"Plain", "$DimmerAlpha", 0.3, StageLayer::Popup, 0.3},
        {"Dark", "", {}, StageLayer::Popup, 0.5},
        {"Dark", "dimmer_alpha", 0.2, StageLayer::Popup, 0.2},
        {"Dark", "dimmer_enabled", false, StageLayer::Popup, 0},
        {"Bright", "", {}, StageLayer::Popup, 0},
        {"Open", "", {}, StageLayer::Popup, 0},
        {"Open", "dimmer_enabled", true, StageLayer::Popup, 0.7},
    };
    for (auto& [linkage, property, value, layer, alpha] : cases) {
        SCOPED_TRACE(std::string(linkage) + " " + property + " " + value.toText().str());
        auto popup = make<GiftPopup>(linkage);
        popup->getPopupRaraClip()->putClientProperty(property, value);
        popup->show();
        pass(0.35);
        // Stops the test at a wrong count, because first() below would otherwise be the clip and
        // not the dimmer.
        ASSERT_EQ(shown(layer)->size(), alpha > 0 ? 2 : 1);
        if (alpha > 0) {
            EXPECT_NEAR(shown(layer)->first()->alpha(), alpha, 1e-9);
        }
        popup->cancel();
        pass(0.45);
    }
}

TEST_F(PopupsTest, FitsEveryScreen)
{
    // The expected values belong to the size after the resize. On Android a screen of 960 x 540
    // gives 960 / 1920 = 0.5. On the web the same screen gives 0.6 and 3840 x 2160 gives 1.2
    // instead of 2, so the factor is limited at both ends. A ratio of 2 counts as wide, one of
    // 16:9 doesn't.
    struct {
        Ref<Platform> platform;
        const char* linkage;
        double width, height, scale, x, y;
        const char *ratio, *name;
    } cases[] = {
        {Platform::ANDROID, "Plain", 960, 540, 0.5, 480, 270, "#Narrow", "#Mobile"},
        {Platform::ANDROID, "Plain", 1080, 540, 0.5, 540, 270, "#Wide", "#Mobile_Wide"},
        {Platform::ANDROID, "Upright", 1080, 960, 0.25, 520, 480, "#Narrow", "#Mobile"},
        {Platform::WEB, "Plain", 3840, 2160, 1.2, 1920, 1080, "#Narrow", "#Web"},
        {Platform::ANDROID, "Shining", 540, 960, 0.5, 270, 480, "#Narrow", "#Mobile"},
        {Platform::WEB, "Plain", 960, 540, 0.6, 480, 270, "#Narrow", "#Web"},
        {Platform::WEB, "Plain", 540, 960, 0.6, 270, 480, "#Narrow", "#Web"},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.platform->name().str() + " " + c.linkage + " " + std::to_string(c.width));
        GameProperties::putProperty(GameProperties::PLATFORM, c.platform);
        auto popup = show(c.linkage);
        // The popup is open already, so this checks that it follows a change of the window and not
        // just the size at its start.
        stage->setStageWidth(c.width);
        stage->setStageHeight(c.height);
        stage->dispatchEventWith("resize");
        auto clip = popup->getPopupRaraClip();
        EXPECT_NEAR(clip->scaleX(), c.scale, 1e-9);
        EXPECT_EQ(clip->x(), c.x);
        EXPECT_EQ(clip->y(), c.y);
        auto dimmer = shown()->first();
        EXPECT_EQ(dimmer->x(), -200);
        // The dimmer is larger than the screen and begins outside of it, so no edge stays
        // uncovered.
        EXPECT_NEAR(dimmer->width(), c.width * 2, 1e-6);
        EXPECT_NEAR(dimmer->height(), c.height * 2, 1e-6);

        // The names of the screen ratio are read from a popup that is opened after the resize.
        auto next = show(c.linkage);
        EXPECT_EQ(next->getPopupRaraClip()->getClientProperty("screen_ratio"), Value(c.ratio));
        EXPECT_EQ(next->getPopupRaraClip()->getClientProperty("screen_ratio_name"), Value(c.name));
        next->cancel();
        popup->cancel();
        pass(0.45);
    }
}

TEST_F(PopupsTest, AppearInFrontOfTheReels)
{
    for (bool inRoom : {true, false}) {
        // The room supplies this function. Without it, the popup falls back to the middle of the
        // screen, which is 240, 135 here.
        if (inRoom)
            OrvantaCommons::computeCenterReelsLocation = [] { return Point{100, 50}; };
        auto popup = make<GiftPopup>();
        popup->getPopupRaraClip()->putClientProperty("popup_position", "CenterReels");
        popup->show();
        EXPECT_EQ(GuiUtils::location(popup->getPopupRaraClip()), (inRoom ? Point{100, 50} : Point{240, 135}));
        // The function is global and would otherwise affect the next round and later tests.
        OrvantaCommons::computeCenterReelsLocation = nullptr;
    }
}

TEST_F(PopupsTest, CanBeInFrontOfEachOther)
{
    auto first = show(), second = show();
    first->setClosePopupOnBackButton(true);
    second->setClosePopupOnBackButton(true);
    pass(0.4);
    // Tap the close button of the lower popup, at a place that the upper popup doesn't cover.
    first->getPopupRaraClip()->setX(100);
    tap(first->getPopupRaraClip()->getRaraClip("closeButton"));
    EXPECT_TRUE(first->popupVisible()) << "the dimmer catches the touch";
    // The layer now holds dimmer, clip, dimmer, clip, from back to front. Index 0 is the dimmer of
    // the lower popup and index 2 that of the upper one.
    EXPECT_DOUBLE_EQ(shown()->first()->alpha(), 0.7);
    EXPECT_DOUBLE_EQ(shown()[2]->alpha(), 0.95) << "it hides the lower popup";
    EXPECT_EQ(BaseMessagePopup::getParentPopup(second->getPopupRaraClip()->getRaraClip("closeButton")), second);
    // An object that isn't inside of a popup has no parent popup.
    EXPECT_EQ(BaseMessagePopup::getParentPopup(StageHelper::virtualStage()), nullptr);

    auto notice = make<GiftPopup>();
    // The notice lies on top but isn't modal, so goBack() passes it by and closes `second`, the
    // topmost modal popup.
    notice->setModal(false);
    notice->show();
    goBack();
    EXPECT_FALSE(second->popupVisible());
    EXPECT_TRUE(first->popupVisible());
    EXPECT_TRUE(notice->popupVisible());
    pass(0.5);
    // The key event goes to the stage, where the popups listen themselves. Escape therefore closes
    // the notice together with `first`.
    press(KeyEvent::Escape);
    EXPECT_FALSE(first->popupVisible());
    EXPECT_FALSE(notice->popupVisible());
}

TEST_F(PopupsTest, ATapOnTheDimmerCanCloseThem)
{
    auto popup = show();
    auto dimmer = shown()->first();
    pass(0.4);
    // A way out for players whose popup is stuck: 49 taps change nothing, and the 50th removes the
    // dimmer. The point lies outside of the clip.
    for (int i = 0; i < 49; ++i)
        tap(Point{10, 10});
    EXPECT_TRUE(dimmer->stage());
    tap(Point{10, 10});
    EXPECT_FALSE(dimmer->stage());
    // Just the dimmer goes. The popup stays open and must still close normally without it.
    EXPECT_TRUE(popup->popupVisible());
    popup->cancel();
    pass(0.5);
    EXPECT_EQ(shown()->size(), 0);
}

TEST_F(PopupsTest, CanBeShownInsideOfAClip)
{
    auto holder = GuiUtils::createClip("Holder");
    holder->putClientProperty("__popupHolderId", "gifts");
    make<GiftPopup>(); // Popups listen for the signal below as soon as the first popup has been created.
    // The second round shows that popups listen for holders again after a restart, which has
    // dropped the shared signals and their listeners.
    for (bool restarts : {false, true}) {
        if (restarts) {
            RaraClipSharedSignal::reset();
            ApplicationRestartSignal::signal()->dispatch();
        }
        StageHelper::addChild(holder, StageLayer::Default);
        RaraClipSharedSignal::dispatch("System.PopupHolder.Register", holder);
        // The holder is first on the stage and then removed. A popup that still names it must not
        // be added to a clip that nobody sees, so it goes to the stage directly.
        for (bool isThere : {true, false}) {
            if (!isThere)
                holder->removeFromParent();
            auto popup = make<GiftPopup>();
            auto clip = popup->getPopupRaraClip();
            clip->putClientProperty("__popupHolderId", "gifts");
            popup->show();
            EXPECT_EQ(clip->parent() == holder, isThere);
            // Inside of the holder the clip keeps a scale of 1, because the holder's own scale
            // already applies. On the stage the popup scales itself.
            EXPECT_EQ(clip->scaleX() == 1, isThere) << "the holder scales it";
            EXPECT_TRUE(shown()->first()->name() == "__$___PopupDimmer___$__");
            popup->cancel();
            pass(0.5);
        }
    }
}

TEST_F(PopupsTest, ThatFailDoNotBlockTheScreen)
{
    auto failing = make<GiftPopup>();
    failing->failsAt = "before";
    // The caller gets the error, but the popup still runs its closing first. There is no "hiding"
    // because nothing was on the stage to be hidden.
    EXPECT_THROW(failing->show(), Error);
    // beforeClosePopup() must be called, because some popups pay the player's prize there.
    EXPECT_EQ(failing->take(), "before closing hidden complete ");

    auto empty = make<GiftPopup>();
    // A popup without a clip can't be shown at all and reports that to its caller too.
    empty->setPopupRaraClip(nullptr);
    EXPECT_THROW(empty->show(), Error);

    auto popup = show();
    // An error in the last step is caught and logged. The completion still follows, so whoever
    // waits for the popup goes on.
    popup->failsAt = "hidden";
    popup->cancel();
    pass(0.5);
    EXPECT_EQ(popup->take(), "before closing hiding hidden complete ");
    EXPECT_TRUE(hasLogged("Error caught on 'popupHidden' no luck"));

    auto lazy = make<LazyPopup>();
    // The package arrives, but the clip can't be shown. As there is no caller to receive the error
    // at that time, the popup has to close and complete by itself.
    lazy->linkage = "Nothing";
    lazy->show();
    lazy->parcel->arrive();
    EXPECT_EQ(lazy->completed, 1);
    EXPECT_EQ(lazy->closings, 1);
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow() && shown()->size() > 0);
    pass(0.5);
    EXPECT_EQ(shown()->size(), 0);
}

// ---- Loading ----

TEST_F(PopupsTest, ThePlayerWaitsForThePackage)
{
    auto keeper = make<PopupRetries>();
    RetryManager::instance = keeper;
    enum Way { Arrives, Fails, Canceled, GivenUp, Closed };
    // The ways in which the loading can end. The waiting popup must close in each of them, but
    // only the arrival brings the popup itself to the screen.
    for (Way way : {Arrives, Fails, Canceled, GivenUp, Closed}) {
        SCOPED_TRACE(way);
        auto popup = make<LazyPopup>();
        popup->parcel->names->push("gift.starpak");
        popup->show();
        EXPECT_EQ(keeper->asked, "PromptWithCancel BaseMessagePopup: tests.client.gameBase.popups::LazyPopup");
        ASSERT_TRUE(BaseMessagePopup::hasOpenModalWindow());
        auto waiting = as<WaitingPopup>(BaseMessagePopup::getOpenedModalWindows()->last());
        auto clip = waiting->getPopupRaraClip();
        // The linkage of the waiting popup is built from the class name, so a popup can have its
        // own waiting art without any code.
        EXPECT_EQ(clip->definition()->linkageName(), "WaitingPopup_LazyPopup");
        auto closeButton = clip->getRaraClip("closeButton");
        pass(0.9);
        // The button is hidden after 0.9 s and visible after 1.1 s, on either side of the 1000 ms
        // given by LazyPopup. Short waits don't tempt the player to cancel.
        EXPECT_FALSE(closeButton->visible());
        pass(0.2);
        EXPECT_TRUE(closeButton->visible());

        if (way == Arrives)
            popup->parcel->arrive();
        else if (way == Fails)
            popup->parcel->dispatchError("no network");
        else if (way == Canceled)
            tap(closeButton);
        else if (way == GivenUp)
            keeper->member(RetryResponse::createCancel());
        else
            popup->cancel();
        EXPECT_FALSE(waiting->popupVisible());
        EXPECT_EQ(waiting->wasCanceled(), way == Canceled);
        EXPECT_EQ(popup->isOnScreen(), way == Arrives);
        // When loading fails or is abandoned, the popup completes at once. After an arrival it
        // stays open and completes with the cancel() below.
        EXPECT_EQ(popup->completed, way == Arrives ? 0 : 1);
        EXPECT_EQ(hasLogged("Error loading popup: no network"), way == Fails);
        EXPECT_EQ(hasLogged("Error loading popup: Canceled Waiting Popup"), way == Canceled);
        EXPECT_EQ(hasLogged("Popup Dispose > disposing pak: gift.starpak"), way != Arrives);
        // Closes the popup that has arrived. For the others it is a repeated request, which must
        // not raise the count above 1.
        popup->cancel();
        pass(0.5);
        EXPECT_EQ(popup->completed, 1);
        EXPECT_FALSE(keeper->member);
        EXPECT_EQ(shown()->size(), 0);
        // The checks above ask whether messages are absent, so those of this round must not be
        // found in the next.
        log->lines.clear();
    }
    RetryManager::instance = nullptr;
}

TEST_F(PopupsTest, MayFindThatThereIsNothingToShow)
{
    for (const char* linkage : {"Plain", "Animated"}) {
        auto popup = make<LazyPopup>();
        popup->linkage = linkage;
        // The popup closes itself while it is being initialized. It must complete without
        // appearing, and the interrupted showing must not be logged as an error.
        popup->hasNothingToShow = true;
        popup->show();
        popup->parcel->arrive();
        EXPECT_FALSE(popup->isOnScreen());
        pass(0.5);
        EXPECT_EQ(popup->completed, 1) << linkage;
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
        EXPECT_EQ(shown()->size(), 0);
        EXPECT_FALSE(hasLogged("Error showing popup"));
    }
}

TEST_F(PopupsTest, CanOnlyBeShownAgainWhenTheyAreGone)
{
    auto popup = make<LazyPopup>();
    popup->show();
    // The repeated calls come while the popup is loading, while it is on the screen, from the
    // callback of its closing and during its hiding. They are all refused, so it completes once
    // and nothing stays on the stage.
    popup->show();
    popup->parcel->arrive();
    popup->show();
    pass(0.5);
    popup->popupCloseRequest({popup, &BaseMessagePopup::show});
    popup->show();
    pass(0.5);
    EXPECT_EQ(popup->completed, 1);
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
    EXPECT_EQ(shown()->size(), 0);
    EXPECT_TRUE(hasLogged("is still open, so it can't be shown again"));

    // Now the popup is gone and may be shown again. It runs the same loading task a second time.
    popup->show();
    popup->parcel->arrive();
    EXPECT_TRUE(popup->isOnScreen());
}

TEST_F(PopupsTest, WaitingLooksAsTheArtHasIt)
{
    // A clip on the stage can take the place of the waiting popup. It is found by its id and told
    // what to do by frame labels.
    auto loader = GuiUtils::createClip("Loader");
    loader->putClientProperty("__waitingMessageId", "machine");
    // Made before the signal is sent, since popups listen for it from the first one on.
    make<LazyPopup>();
    StageHelper::addChild(loader, StageLayer::Default);
    RaraClipSharedSignal::dispatch("System.WaitingMessage.Register", loader);

    auto popup = make<LazyPopup>();
    popup->waitAt("machine");
    popup->show();
    EXPECT_EQ(loader->currentLabel(), "#WaitingMessage_Show");
    // The loader shows that something is loading, so no waiting popup opens.
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
    popup->parcel->arrive();
    EXPECT_EQ(loader->currentLabel(), "#WaitingMessage_Hide");

    auto other = make<LazyPopup>();
    // There is no clip of this name, so the general waiting popup is used instead.
    other->setWaitingPopupLinkage("WaitingPopup_Unknown");
    other->show();
    EXPECT_EQ(BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip()->definition()->linkageName(),
        "com.orvanta.WaitingPopup");
    other->cancel();

    // Even the general waiting popup can't be created now. Loading has to go on without it rather
    // than fail.
    RaraPakLibrary::clearLibrary();
    auto last = make<LazyPopup>();
    last->show();
    EXPECT_EQ(BaseMessagePopup::getOpenedModalWindows()->size(), 1) << "without art, only the earlier popup is open";
    last->cancel();
}

TEST_F(PopupsTest, PackagesGoWithTheLastPopupThatUsesThem)
{
    // Opens a popup that claims to use these packages and is on the screen when the function
    // returns.
    auto open = [&](std::initializer_list<Text> packages, bool isModal = true) {
        auto popup = make<LazyPopup>();
        for (auto& name : packages)
            popup->parcel->names->push(name);
        popup->setModal(isModal);
        popup->show();
        popup->parcel->arrive();
        return popup;
    };
    // Closes a popup and returns the packages that were released meanwhile. The log is cleared
    // first, so releases by earlier popups don't count. Names come in the fixed order of the loop,
    // not in that of their release.
    auto released = [&](Ref<LazyPopup> popup) {
        log->lines.clear();
        popup->cancel();
        pass(0.5);
        std::string names;
        for (const char* name : {"gift", "shared", "kept"})
            if (hasLogged((std::string("disposing pak: ") + name).c_str()))
                names += name + std::string(" ");
        return names;
    };
    auto first = open({"gift", "shared", "kept"}), second = open({"shared"});
    // An excluded package is left alone, although no other popup uses it. "shared" stays because
    // the second popup still needs it.
    first->disposeExcludedPakUrls()->push("kept");
    EXPECT_EQ(released(first), "gift ");
    EXPECT_EQ(released(second), "shared ");

    // Packages stay if a popup that uses them is still loading or closing.
    auto loading = make<LazyPopup>();
    loading->parcel->names->push("shared");
    loading->show();
    EXPECT_EQ(released(open({"shared"})), "");
    loading->parcel->arrive();
    auto next = open({"shared"});
    // This popup ends 0.2 s into the wait below and `next` ends after 0.4 s. The first of the two
    // has to leave the package to the second.
    loading->cancel();
    pass(0.2);
    EXPECT_EQ(released(next), "shared ") << "the package is released once, by the last popup";

    auto notice = open({"shared"}, false), third = open({"shared"});
    EXPECT_EQ(released(third), "shared ") << "only modal popups keep packages";
    // Turns the release off for this popup, though it is the last one that uses the package.
    notice->setIsDisposingRaraPakMedia(false);
    EXPECT_EQ(released(notice), "");

    auto slow = open({"gift"});
    // The delay counts in whole seconds, so 2.7 becomes 2. Hiding ends after 0.4 s and the release
    // follows at 2.4 s, between the checks at 2.3 s and 2.5 s.
    slow->getPopupRaraClip()->putClientProperty("dispose_popup_pak_delay", 2.7);
    EXPECT_EQ(released(slow), "");
    pass(1.8);
    EXPECT_FALSE(hasLogged("disposing pak: gift"));
    pass(0.2);
    EXPECT_TRUE(hasLogged("disposing pak: gift"));
}

// ---- Speed ----

// Installs a package with a picture of this size.
static void install(Ref<File> folder, const char* name, int size)
{
    auto picture = make<Bitmap>(size, size);
    folder->resolve("art/picture.png")->write(picture->toPng());
    // The package is built from this folder by the last statement, so the picture and its
    // description have to be written before that.
    folder->resolve("art/package.txt")
        ->writeText("picture picture picture.png\n"
                    "clip Gift as=Gift\n    frame @stop\n        place picture\n");
    folder->resolve(Text("assets/bundled/assets/") + name)
        ->write(describePackage(std::string(folder->resolve("art")->nativePath().view())).write());
}

TEST_F(PopupsTest, OpensInThreeFramesWhenItsPackageIsOnTheDevice)
{
    std::string path = (std::filesystem::temp_directory_path() / "popup-test-XXXXXX").string();
    // mkdtemp() replaces the X characters in `path` itself, so the string names the real folder
    // from here on.
    auto folder = make<File>(mkdtemp(path.data()));
    auto directories = make<Directories>();
    directories->application = path;
    Directories::install(directories);
    install(folder, "gift.starpak", 256);
    // The first popup has to load the package from the disk and may take three frames. The second
    // one finds it loaded and must be visible as soon as show() returns.
    for (int expected : {3, 0}) {
        auto popup = make<CachedPopup>();
        popup->show();
        int frames = 0;
        // The limit of 10 frames ends the loop if the popup doesn't appear. The check below then
        // fails.
        for (; !popup->popupVisible() && frames < 10; ++frames) {
            // Give the other threads time to load the package.
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            clock->advanceFrames(1);
        }
        EXPECT_LE(frames, expected);
    }
    folder->remove();
}

// ---- Scripts ----

TEST_F(PopupsTest, ScriptsMakePopupsTheirOwnWay)
{
    // Lets scripts extend native classes. Without it, the class in the script couldn't derive from
    // BaseMessagePopup.
    SvmNativeSuperClassManager::instance()->registerAll();
    PackageWriter writer;
    writer.addScript(R"(
package gifts;
import com.orvanta.client.gameBase.popups.BaseMessagePopup;
import com.orvanta.client.common.gui.GuiUtils;
import com.orvanta.client.common.gui.StageLayer;

class ScriptedPopup extends BaseMessagePopup {
    var steps = "";
    override function showImpl() {
        steps += "show ";
        this.popup = GuiUtils.createClip("Plain");
        this.showPopupOnStage();
    }
    override function shouldInstallDimmer() { return false; }
    override function getStageLayer() { return StageLayer.TopBar; }
    override function processScaleFactor(scale) { return super.processScaleFactor(scale) * 2; }
    override function popupShown() { steps += "shown "; }
    override function popupHidden() { steps += "hidden "; }
})",
        "gifts.script");
    RaraPakLibrary::registerLibrary(readWhole(writer, "scripts.starpak"));
    std::string placed;
    // The name of the hook ends with the full name of the script's class, so it applies to this
    // kind of popup alone.
    ScriptingUtils::registerAspect("BaseMessagePopup.showImpl.after_gifts::ScriptedPopup",
        {stage, [&](Ref<AspectJoinPoint> point) { placed = point->data().toText().str(); }});

    auto popup = as<BaseMessagePopup>(RaraUtils::createInstance("gifts.ScriptedPopup"));
    ASSERT_TRUE(popup);
    popup->execute();
    EXPECT_NE(placed, "");
    // One object and not two, because the script has refused the dimmer. It is in the layer that
    // the script has chosen.
    ASSERT_EQ(shown(StageLayer::TopBar)->size(), 1);
    // In a window of 480 x 270 the normal factor is 480 / 1920 = 0.25, and the script doubles it.
    EXPECT_EQ(shown(StageLayer::TopBar)->first()->scaleX(), 0.5);
    pass(0.4);
    press(KeyEvent::Escape);
    pass(0.5);
    EXPECT_EQ(RaraUtils::getProperty(popup, "steps"), Value("show shown hidden "));
    // The default linkage uses the class name of the script without its package.
    EXPECT_EQ(popup->waitingPopupLinkage(), "WaitingPopup_ScriptedPopup");
}

TEST_F(PopupsTest, CloseEvenIfScriptsFail)
{
    SvmNativeSuperClassManager::instance()->registerAll();
    PackageWriter writer;
    // This popup fails at each stage: when it has been shown, before it closes, where it also asks
    // to be closed again, and when it should animate its end. It must still disappear and complete
    // once.
    writer.addScript(R"(
package gifts;
import com.orvanta.client.gameBase.popups.BaseMessagePopup;
import com.orvanta.client.common.gui.GuiUtils;

class FailingPopup extends BaseMessagePopup {
    override function showImpl() {
        this.popup = GuiUtils.createClip("Plain");
        this.showPopupOnStage();
    }
    override function popupShown() { throw "no luck"; }
    override function beforeClosePopup() { this.closePopup(); this.nothing.at.all(); }
    override function tweenPopupClosing(onComplete) { throw "no luck"; }
})",
        "gifts.script");
    RaraPakLibrary::registerLibrary(readWhole(writer, "scripts.starpak"));
    auto failing = as<BaseMessagePopup>(RaraUtils::createInstance("gifts.FailingPopup"));
    int completed = 0;
    failing->getCompleteSignal()->add(stage, [&] { ++completed; });
    turn([&] { failing->execute(); });
    pass(0.5);
    turn([&] { failing->popupCloseRequest(); });
    pass(0.5);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(shown()->size(), 0);

    // Raises an error at the hooks around the life of a popup. They are registered after the
    // scripted popup has ended, so they affect just the one below.
    for (const char* hook : {"closePopup.before", "closePopup.after", "onHidePopupAnimationCompleted", "popupHidden",
             "doPrivateDispose.before", "doPrivateDispose.after", "disposeFeatureMedia.before", "beforeShowPopup",
             "showImpl.after", "popupShown"})
        ScriptingUtils::registerAspect(
            Text("BaseMessagePopup.") + hook, {stage, [](Ref<AspectJoinPoint>) { throw Error("no luck"); }});
    auto popup = show();
    // A failing listener of the signal must not keep popupShown() from running.
    popup->getShownSignal()->add([] { throw Error("no luck"); });
    pass(0.5);
    EXPECT_EQ(popup->take(), "before signal shown ");
    turn([&] { popup->cancel(); });
    pass(0.5);
    // The steps are the same as without errors. A failing hook may cost its own effect but not the
    // closing.
    EXPECT_EQ(popup->take(), "closing hiding hidden complete ");
    EXPECT_EQ(shown()->size(), 0);
}

TEST_F(PopupsTest, EndsWhenItsLoadingRaisesAtItsStart)
{
    load(kCommons);
    // The loading task fails on its own, within a race and within a sequence. The groups pass the
    // error on in their own way, and the popup has to end in all three cases.
    for (auto group :
        std::initializer_list<Ref<AbstractTaskAggregator>>{nullptr, make<TaskRace>(), make<TaskSequence>()}) {
        auto popup = make<LazyPopup>();
        popup->parcel->raises = true;
        // The assignment is meant: it hands the group to the popup and at the same time tests
        // whether there is one. Without a group, the popup runs the parcel directly.
        if ((popup->group = group))
            group->appendTask(popup->parcel);
        popup->show();
        pass(1);
        // The error is raised while show() is still starting the task, so the popup has to
        // complete once and clear away whatever it has put on the stage by then.
        EXPECT_EQ(popup->completed, 1);
        EXPECT_EQ(shown()->size(), 0) << "neither the waiting popup nor the dimmer";
    }
}

#include "tests/client/gameBase/popups/PopupTest.classes.h"
