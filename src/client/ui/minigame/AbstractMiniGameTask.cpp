/*
 * Runs the life cycle that mini-games share, and the helpers for their steps, prizes and sounds.
 * The host calls init() and then startGame(), the subclass hooks do the work, and
 * dispatchComplete() reports the end. dismiss() then tears the game down, paying what is still
 * owed if it was cut short. Sequences from createSteps() are kept in `_steps` and callbacks are
 * owned by the game, so release() can stop both. The flags for granting and for showing coins
 * later link the prize helpers with dismiss().
 */
#include "ui/minigame/AbstractMiniGameTask.h"

#include "ApplicationRestartHelper.h"
#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/AsyncTaskTask.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/minigame/MiniGameData.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/minigame/MiniGamePopup.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"

static constinit Log logger(AbstractMiniGameTask::record);

// ---- Start and end ----

static void addOffersOf(const Ref<MiniGameData>& data)
{
    if (data)
        ShopPm::instance->addProductOffers(data->postMiniGameProductOffers);
}

// If the first notification returns true, it replaces the whole method: no offers are added,
// `_startTime` stays 0, initImpl() isn't called and the `after` notification is skipped.
// startGame(), dispatchComplete() and executeWithoutPopup() follow the same pattern.
void AbstractMiniGameTask::init()
{
    if (notifyAspect<"AbstractMiniGameTask.init">(this))
        return;
    addOffersOf(gameData());
    // The duration logged in dispatchComplete() counts from here, so it includes preparation and
    // any wait before startGame().
    _startTime = CoreUtils::getTimer2();
    initImpl();
    notifyAspect<"AbstractMiniGameTask.init.after">(this);
}

void AbstractMiniGameTask::startGame()
{
    if (notifyAspect<"AbstractMiniGameTask.startGame">(this))
        return;
    startGameImpl();
    notifyAspect<"AbstractMiniGameTask.startGame.after">(this);
}

void AbstractMiniGameTask::dispatchComplete()
{
    if (notifyAspect<"AbstractMiniGameTask.dispatchComplete">(this))
        return;
    if (auto data = gameData())
        logger.info("{0}",
            JsonLogger::formatEvent("Mini Game '" + data->miniGameType + "' Completed (id=" + data->id + ")",
                toInt32(double(CoreUtils::getTimer2()) - _startTime)));
    _completeSignal->dispatch();
    notifyAspect<"AbstractMiniGameTask.dispatchComplete.after">(this);
}

void AbstractMiniGameTask::executeWithoutPopup(Ref<ITask> miniGameExecutor)
{
    if (notifyAspect<"AbstractMiniGameTask.executeWithoutPopup">(this, miniGameExecutor))
        return;
    // Even after a game without art, the popup that follows it sells these offers.
    addOffersOf(gameData());
    executeWithoutPopupImpl(miniGameExecutor);
    notifyAspect<"AbstractMiniGameTask.executeWithoutPopup.after">(this, miniGameExecutor);
}

void AbstractMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    logger.info("{0} can't be played without art, and completes at once", toString());
    grant();
    dispatchComplete();
}

// The order matters: the prize is settled while the game is still intact, then the game is marked
// as ended, destroyed and released. A game that isn't an AbstractMiniGameTask is only destroyed.
void AbstractMiniGameTask::dismiss(Ref<IMiniGameTask> game, bool isCutShort)
{
    auto own = as<AbstractMiniGameTask>(game);
    // Fetched before destroy(), because a subclass may drop its view there and release() still
    // needs it.
    auto view = game->mainView();
    // Each step has a turn of its own, so that the code that waits for the game continues even if a step fails.
    if (own && isCutShort && UserPm::instance)
        turn([&] {
            own->settle();
            // The coins were credited without being displayed, and the flight that would have
            // updated the balance may never arrive. The display is therefore brought in line with
            // the model.
            if (own->_showsCoinsLater)
                UserPm::instance->updateVisualBalanceFromModel();
        });
    // Set after settle(), so grantImpl() still sees a running game, but before destroy(), so that
    // code checking hasEnded() from then on sees that it is over.
    if (own)
        own->_hasEnded = true;
    turn([&] { game->destroy(); });
    if (!own)
        return;
    turn([&] { own->release(view); });
}

void AbstractMiniGameTask::release(Ref<RaraClip> view)
{
    // Comes before the steps are cancelled, so that cancelling them can't run callbacks that
    // belong to this game.
    endCallbacks(this);
    // If this game was played inside another one, that one ends the muting.
    if (auto source = std::exchange(_silencedAs, nullptr); source && --_silentGames == 0)
        GameSoundMixer::instance()->requestIdle(source);
    // Undoes putViewManager() and drops the link to the popup, so a view that outlives the game no
    // longer leads to either.
    if (view) {
        GuiUtils::removeViewManager(view);
        view->removeClientProperty(POPUP_PROPERTY);
    }
    // The list is emptied before the loop, so a sequence created during a cancellation can't
    // change the vector being iterated.
    for (auto& steps : std::exchange(_steps, {}))
        steps->cancel();
}

// ---- The view ----

Ref<List<Text>> AbstractMiniGameTask::getPakUrls() { return gameData()->pakUrls(); }

void AbstractMiniGameTask::setMainView(Ref<RaraClip> mainView)
{
    _mainView = mainView;
    mainView->gotoAndStopIfExists("#InitOnStageView");
    GuiUtils::putViewManager(mainView, Ref(this));
}

// Tries a replacement from the first notification, then the existing view, then the first package.
// The `after` notification is only asked when there is no package. The result isn't stored in
// `_mainView`; that is up to the caller.
Ref<RaraClip> AbstractMiniGameTask::createMiniGameView(Text linkageName)
{
    if (auto replaced = notifyAspect<"AbstractMiniGameTask.createMiniGameView", Ref<RaraClip>>(this, linkageName))
        return *replaced;
    if (_mainView)
        return _mainView;
    if (auto urls = gameData()->pakUrls(); urls && !urls->isEmpty()) {
        auto view = RaraPakLibrary::getLibrary(urls->first())->createRaraClipInstance(linkageName);
        GuiUtils::putViewManager(view, Ref(this));
        return view;
    }
    logger.debug("gameData {0} has no pak urls", gameData()->toString());
    return notifyAspect<"AbstractMiniGameTask.createMiniGameView.after", Ref<RaraClip>>(this, linkageName)
        .value_or(nullptr);
}

void AbstractMiniGameTask::gotoMiniGameArtByProgramName() { showProgramNameIn("miniGameArt"); }

void AbstractMiniGameTask::showProgramNameIn(Text childName)
{
    // With the `programName` "Farm", the clip stops at "#Farm". A missing child or a blank name
    // leaves the art as it is.
    if (auto art = _mainView->fishRaraClip(childName); art && isNotBlank(gameData()->programName))
        art->gotoAndStopIfExists("#" + gameData()->programName);
}

Ref<MiniGamePopup> AbstractMiniGameTask::getMiniGamePopup()
{
    return _mainView ? _mainView->getClientProperty(POPUP_PROPERTY).as<MiniGamePopup>() : nullptr;
}

// ---- The prize ----

void AbstractMiniGameTask::grant()
{
    // In a turn of its own, because a game whose prize can't be granted must still end.
    if (!std::exchange(_isGranted, true))
        turn([this] { grantImpl(); });
}

// grant() does nothing if the prize was already paid, but games won in this one are still paid
// out, since they depend on separate data.
void AbstractMiniGameTask::settle()
{
    grant();
    if (auto prize = prizedMiniGameData())
        MiniGameTaskFactory::payUnplayed(prize);
    for (auto& session : wonSessions())
        if (MiniGamePm::instance)
            MiniGamePm::instance->claimUnplayed(session);
}

void AbstractMiniGameTask::addCoins(double coins)
{
    if (coins != 0)
        addCoinsOf(gameData(), coins);
}

void AbstractMiniGameTask::addCoinsOf(const ByCall& paidBy, double coins)
{
    // The flag is read at the moment of crediting, so it must be set before grantImpl() runs, as
    // grantUnseen() does.
    CoinLedger::credit(coins, paidBy, _showsCoinsLater ? CoinLedger::Show::Later : CoinLedger::Show::AtOnce);
}

void AbstractMiniGameTask::grantUnseen()
{
    _showsCoinsLater = true;
    grant();
}

void AbstractMiniGameTask::payWithFlight(Text sourceName)
{
    // The coins are credited before they fly, so ending the game during the flight can't lose
    // them.
    grantUnseen();
    auto source = _mainView->fishRaraClip(sourceName);
    CoinsLauncherHelper::moveCoinsToTopBar(source ? source : _mainView);
}

void AbstractMiniGameTask::payUnseen(Ref<MiniGameData> wonGame)
{
    if (wonGame)
        MiniGameTaskFactory::payUnplayed(wonGame);
}

void AbstractMiniGameTask::closeHost()
{
    if (auto popup = getMiniGamePopup())
        popup->popupCloseRequest();
    else
        completeQuietly();
}

// ---- Steps ----

Ref<TaskSequence> AbstractMiniGameTask::createSteps(Text name)
{
    auto steps = make<TaskSequence>(name);
    steps->setSkipsFailures(true);
    // release() cancels what is in this list. A sequence made elsewhere would go on after the game
    // has ended.
    _steps.push_back(steps);
    return steps;
}

Ref<ITask> AbstractMiniGameTask::madeLater(Function<Ref<ITask>()> create)
{
    return make<AsyncTaskTask>(AnyFunction(this, [this, create]() -> Ref<ITask> {
        // Wrapping the created task in a registered sequence is what makes it cancellable by
        // release().
        auto steps = createSteps();
        steps->appendTask(create());
        return steps;
    }));
}

Ref<ITask> AbstractMiniGameTask::clickOn(Text buttonName)
{
    // The button must not react before the step is reached.
    if (auto button = _mainView ? _mainView->fishSmartButton(buttonName) : nullptr)
        button->setResponsive(false);
    // The button is looked up again because earlier steps may have changed the view's children.
    // `_mainView` must be set by the time this step is reached.
    Function<void(Ref<Signal<>>)> wait{this, [this, buttonName](Ref<Signal<>> done) {
                                           auto button = _mainView->fishSmartButton(buttonName);
                                           if (!button)
                                               return done->dispatch();
                                           button->setResponsive(true);
                                           button->unResponsiveNextClick();
                                           // One click finishes the step; addOnce() keeps later
                                           // clicks from dispatching `done` again.
                                           button->clicked()->addOnce(this, [done] { done->dispatch(); });
                                       }};
    return MethodTask::createAsync(wait, arrayOf());
}

Ref<ITask> AbstractMiniGameTask::hideOrWait(Text delayProperty, double defaultMilliseconds)
{
    Function<void(Ref<Signal<>>)> wait{
        this, [=, this](Ref<Signal<>> done) {
            // Owned by the game, so neither the animation nor the timer can finish this step after
            // release().
            Function<void()> end{this, [done] { done->dispatch(); }};
            if (_mainView->hasLabel("#Hide"))
                play(_mainView, "#Hide", end);
            else
                TimeoutHelper::invokeLater(
                    end, _mainView->getClientProperty(delayProperty, defaultMilliseconds).toNumber());
        }};
    return MethodTask::createAsync(wait, arrayOf());
}

void AbstractMiniGameTask::play(Ref<RaraClip> clip, Text label, Function<void()> then)
{
    auto task = make<ClipPlayTask>(clip, label);
    // Connected before execute(), so `then` is also called if the task completes immediately.
    task->getCompleteSignal()->addOnce(then);
    task->execute();
}

void AbstractMiniGameTask::fetchAhead(Ref<List<Ref<MiniGameSessionData>>> sessions)
{
    for (auto& session : presentIn(sessions))
        if (isNotBlank(session->pakUrl))
            make<RaraPakAvailabilityTask>(session->pakUrl, AvailabilityLevel::Disk)->execute();
}

// ---- Sounds ----

void AbstractMiniGameTask::silenceGameSounds(Ref<GameSoundMixerSource> source)
{
    // A repeated call doesn't raise the count, because release() lowers it only once per game.
    // With one game inside another, the count goes 1, 2, 1, 0, and only the drop to 0 asks the
    // mixer to go idle.
    if (!std::exchange(_silencedAs, source))
        ++_silentGames;
    GameSoundMixer::instance()->requestPause(source);
}

void AbstractMiniGameTask::silenceGameSoundsIfAsked(Ref<GameSoundMixerSource> source)
{
    if (_mainView->getClientProperty("pauseGameSounds", false).toBoolean())
        silenceGameSounds(source);
}

MiniGameSounds::MiniGameSounds(Ref<RaraClip> view, Text prefix, Text variant)
    : _pak(view->pak()), _prefix(prefix), _variant(variant.isNull() ? "" : variant)
{
}

// With the prefix "Wheel", the role "Hit" and the variant "Gold", "WheelHitGold" is used if the
// package has it, otherwise "WheelHit". The choice is cached per role. A definition is returned
// even if neither name exists, which is why play() and loop() check the package again.
Ref<SoundDefinition> MiniGameSounds::get(Text role)
{
    if (!_sounds->has(role)) {
        Text special = _prefix + role + _variant;
        _sounds->set(
            role, make<SoundDefinition>(role, _pak->containsLinkageItem(special) ? special : _prefix + role, 1, _pak));
    }
    return _sounds->get(role);
}

void MiniGameSounds::play(Text role)
{
    if (auto sound = get(role); _pak->containsLinkageItem(sound->linkageName()))
        sound->play();
}

void MiniGameSounds::loop(Text role, double fadeInSeconds)
{
    if (auto sound = get(role); _pak->containsLinkageItem(sound->linkageName()))
        sound->ensurePlayingInfinitely(fadeInSeconds);
}

void MiniGameSounds::stop(Text role, double fadeOutSeconds)
{
    // Reads the map directly instead of calling get(), so stopping a role that was never used
    // doesn't create a definition for it.
    if (auto sound = _sounds->get(role))
        sound->stop(fadeOutSeconds);
}

void MiniGameSounds::destroy()
{
    for (auto sound : _sounds->values()) {
        sound->stop();
        sound->destroy();
    }
    // Without this, a later get() would return a destroyed definition.
    _sounds->clear();
}

Value MiniGameSounds::getReflectedProperty(Text name)
{
    // Real members take precedence; any other name is treated as a role, and reading it adds that
    // role to the cache.
    return hasReflectedProperty(name) ? Object::getReflectedProperty(name) : get(name);
}

// ---- MiniGameTaskUtils ----

Ref<Signal<Ref<MiniGameData>>> MiniGameTaskUtils::MiniGameStarted()
{
    if (!_started) {
        _started = make<Signal<Ref<MiniGameData>>>();
        // Registered once, when the signal is created. A restart removes the listeners but keeps
        // the signal object, so references to it stay valid.
        ApplicationRestartHelper::onEveryRestart({_started, &SignalBase::removeAll});
    }
    return _started;
}

Function<void()> MiniGameTaskUtils::notifyMiniGameStarted(Ref<MiniGameData> miniGameData)
{
    // Only binds the signal and the data. Nothing is dispatched until the caller runs the returned
    // function, for example as a step.
    return {MiniGameStarted(), &Signal<Ref<MiniGameData>>::dispatch, miniGameData};
}

double MiniGameTaskUtils::winAmountOf(Ref<MiniGameData> miniGameData)
{
    try {
        return miniGameData ? miniGameData->winAmount() : 0;
    } catch (const Error&) {
        // An Error from winAmount() counts as no coins, so callers can add up amounts without
        // handling it.
        return 0;
    }
}
