/*
 * Runs a slot room's jackpots, which are won by collecting symbols from the reels. The model holds
 * the latest jackpots from the login and spin responses, while each view keeps the data it last
 * showed. After a spin, a task for each jackpot compares the two. If they differ, it lets the
 * collected symbols fly from the reels to the view, shows the new state and, after a win, presents
 * the prize before the view starts again. The decorator puts the symbols on the reels, and the
 * flights find them there by name.
 */
#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/featurebar/FeatureBar.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResponse.h"
#include "platform/tween/Tween.h"
#include "pm/CoinLedger.h"
#include "pm/SlotRoomLingoJackpotPm.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"
#include "ui/featurebar/FeatureBarEntry2.h"
#include "ui/featurebar/FeatureSign.h"
#include "ui/lingoJackpot/LingoJackpotManagerTask.h"
#include "ui/lingoJackpot/LingoJackpotReelSymbolDecorator.h"
#include "ui/lingoJackpot/LingoJackpotView.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"

using Model = SlotRoomLingoJackpotPm;
using View = LingoJackpotView;
using Decorator = LingoJackpotReelSymbolDecorator;

static constexpr const char* kFindView = "SlotRoomLingoJackpotPm.findViewByProgramName";

static Ref<RaraPak> pakOf(const Ref<LingoJackpotData>& jackpot)
{
    return jackpot->roomPakUrl ? RaraPakLibrary::getLibrary(jackpot->roomPakUrl) : nullptr;
}

// Null when its package has none.
static Ref<RaraClip> createClipOf(const Ref<LingoJackpotData>& jackpot, const char* name)
{
    // A jackpot without a package URL has no clips or sounds, and callers must cope with null.
    auto pak = pakOf(jackpot);
    Text linkage = Text("com.orvanta.lingojackpot.") + name;
    return pak && pak->containsLinkageItem(linkage) ? pak->createRaraClipInstance(linkage) : nullptr;
}

static void playSoundOf(Ref<LingoJackpotData> jackpot, const char* name)
{
    if (auto pak = pakOf(jackpot))
        pak->playSound(Text("com.orvanta.lingojackpot.sounds.") + name);
}

// One without symbols would be won by every spin.
static bool isWon(LingoJackpotData& jackpot) { return !presentIn(jackpot.symbols).empty() && jackpot.isWin(); }

// ---- The model ----

void Model::iocInit()
{
    instance = this;
    GameSignals::instance->roomLoginResponse->add({this, &Model::onRoomLoginResponse});
    GameSignals::instance->spinResponse->add({this, &Model::onSpinResponse});
    SharedMap::registerInvoke(kFindView,
        {this, [this](Ref<Array> arguments) { return findViewByProgramName(arguments->valueAt(0).to<Text>()); }});
}

void Model::iocDestroy()
{
    // Undoes what iocInit registered. These handlers are bound to this model and must not be
    // called once the room is gone.
    GameSignals::instance->roomLoginResponse->remove({this, &Model::onRoomLoginResponse});
    GameSignals::instance->spinResponse->remove({this, &Model::onSpinResponse});
    SharedMap::unRegisterInvoke(kFindView);
    // A prize reaches the balance in its show, which who leaves may have cut short.
    if (firstIn(_lingoJackpots, isWon) && ApplicationGameView::currentView() == ApplicationGameView::BackToLobby)
        CoinLedger::askServer();
    instance = nullptr;
    _lingoJackpotViews->clear();
}

void Model::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    // A login to another kind of room gives null here, which clears the jackpots, as does a slot
    // room without any.
    auto login = as<SlotRoomLoginResponse>(response);
    bool hasAny = login && login->lingoJackpots && !login->lingoJackpots->isEmpty();
    _lingoJackpots = hasAny ? LingoJackpotRoomLoginData::getJackpots(login->lingoJackpots) : nullptr;
    updateApplicationPm();
}

void Model::onSpinResponse(Ref<SpinResponse> response)
{
    // Only a response whose spinCount is 1 replaces the jackpots. With a spinCount of 2 the old
    // objects stay, so a view that already shows them gets no task.
    auto spin = _lingoJackpots && response->roomState ? response->roomState->getCurrentSpinData() : nullptr;
    if (!spin || spin->spinCount != 1)
        return;
    // A jackpot that is missing from the new list has ended: its view closes in endIfGone and the
    // decorator adds no more ghosts for it.
    _lingoJackpots = response->lingoJackpots;
    updateApplicationPm();
}

// Passes the room's latest amounts on to the data from the application login, matched by id, so
// that both agree.
void Model::updateApplicationPm()
{
    for (auto& jackpot : presentIn(_lingoJackpots))
        if (auto lobby = ApplicationPm::instance->applicationLoginResponse()->appLoginLingoJackpot)
            lobby->updateWinSoFar(jackpot->id, jackpot->winSoFar);
}

Ref<LingoJackpotData> Model::getJackpotData(double jackpotId) const
{
    return firstIn(_lingoJackpots, [&](auto& jackpot) { return jackpot.id == jackpotId; });
}

void Model::registerView(Ref<View> view) { _lingoJackpotViews->push(view); }

// Returns a copy, so a caller can change the list without affecting the model's own.
Ref<List<Ref<View>>> Model::lingoJackpotViews() const { return _lingoJackpotViews->copy(); }

Ref<RaraClip> Model::findViewByProgramName(Text programName) const
{
    auto view = firstIn(_lingoJackpotViews, [&](View& view) { return view.jackpotData()->programName == programName; });
    // Null both for an unknown name and for a view whose package has no clip.
    return view ? view->mainView() : nullptr;
}

// ---- The views ----

void LingoJackpotViewManager::iocInit()
{
    instance = this;
    GameSignals::instance->roomLoginResponse->add({this, &LingoJackpotViewManager::onRoomLoginResponse});
    // The views need the main clip of the stage, so the login response is kept until that has been
    // processed.
    SlotMainStage::instance->processMainRaraClip()->addOnce({this, &LingoJackpotViewManager::createViews});
}

void LingoJackpotViewManager::iocDestroy()
{
    instance = nullptr;
    DestroyUtils::destroyAll(_views);
    _views->clear();
}

void LingoJackpotViewManager::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    _roomLoginResponse = as<SlotRoomLoginResponse>(response);
}

void LingoJackpotViewManager::createViews()
{
    if (!_roomLoginResponse)
        return;
    for (auto jackpot : LingoJackpotRoomLoginData::getJackpots(_roomLoginResponse->lingoJackpots)) {
        _views->push(make<View>(jackpot));
        _views->last()->init();
    }
}

Ref<View> LingoJackpotViewManager::getView(double jackpotId) const
{
    return firstIn(_views, [&](View& view) { return view.jackpotId() == jackpotId; });
}

double View::jackpotId() const { return _jackpotData->id; }

void View::init()
{
    // Registered even if there is no clip. Such a view shows nothing, but its jackpot's task can
    // still run and pay a win.
    Model::instance->registerView(this);
    _view = createClipOf(_jackpotData, "View");
    if (!_view)
        return;
    GuiUtils::putViewManager(_view, Ref(this));
    _prize = TickupHelper::initTextField(_view, "winSoFarLabel", _jackpotData->winSoFar);
    for (auto& symbol : presentIn(_jackpotData->symbols))
        showMatches(symbol, symbol->matchesSoFar);
    place();
    SlotRoomSignals::instance->spinResultCheckStarted()->add({this, &View::endIfGone});

    // The countdown needs both an end time and a label. If either is missing, the holder is hidden
    // and the view can end only through endIfGone.
    auto label = _jackpotData->endTime > 0 ? _view->fishSmartTextField("endsInLabel") : nullptr;
    ContainerUtils::setVisible(_view, "endsInHolder", bool(label));
    if (!label)
        return;
    _countdown = make<CountdownTimer>(label, _jackpotData->endTime, true);
    _countdown->completeSignal()->addOnce({this, &View::end});
    _countdown->start();
}

void View::place()
{
    // The "bounds" clip only marks an area to measure. It is hidden here and read again in
    // viewBounds.
    _bounds = ContainerUtils::fish(_view, "bounds");
    GuiUtils::hideObject(_bounds);
    // A jackpot with a feature bar location becomes a sign there. Any other is placed by the
    // layout manager, which needs both a configuration for this room and the bounds.
    if (auto corner = _jackpotData->roomFeatureBarLocation) {
        _sign = make<FeatureSign>(make<FeatureBarEntry2>(corner, ApplicationGameViewContext::Room,
            _jackpotData->roomFeatureBarPriority, _view, Text("LingoJackpot") + jackpotId()));
        return;
    }
    _layoutConfiguration =
        ComponentLayoutConfiguration::fromJson(_view->getClientProperty("json_layoutConfiguration").as<MapBase>(),
            SlotRoomManager::instance->roomUniqueName());
    if (_layoutConfiguration && _bounds)
        RoomLayoutManager::instance->addLayoutComponent(this);
}

Ref<DisplayObject> View::view() { return _view; }

Rectangle View::viewBounds() { return GuiUtils::bounds(_bounds); }

Ref<RaraClip> View::findSymbolClip(Text symbolName) const
{
    // Null once the view has ended, so that nothing flies to it or changes its counts while it
    // hides.
    return _view && !_hasEnded ? _view->fishRaraClip("symbol_" + symbolName) : nullptr;
}

void View::show(Ref<LingoJackpotData> jackpotData)
{
    // From here on the view holds the same object as the model, which is how
    // LingoJackpotTask::wantsToStart knows that this state has been shown.
    _jackpotData = jackpotData;
    if (_prize)
        _prize->tickup(jackpotData->winSoFar, 1);
    for (auto& symbol : presentIn(jackpotData->symbols))
        showMatches(symbol, symbol->matchesSoFar);
}

// Resets only the display, to the seed of the next prize and no matches. The data stays that of
// the win until the next show.
void View::beginAnew()
{
    if (_prize)
        _prize->clearAndSetValue(_jackpotData->newPrizeSeedAfterWin);
    for (auto& symbol : presentIn(_jackpotData->symbols))
        showMatches(symbol, 0);
}

void View::showMatches(Ref<LingoJackpotSymbol> symbol, int matches)
{
    auto clip = findSymbolClip(symbol->name);
    if (!clip)
        return;
    // Surplus matches are cut off: 5 of 3 is shown as "3/3" with the frame "#Complete".
    matches = std::min(matches, symbol->matchesToComplete);
    // Flashes only when a known count rises. The first call, from init, has nothing to compare
    // with and stays quiet; after beginAnew has stored 0, a count of 1 flashes again.
    if (_matches->has(symbol->name) && matches > _matches->get(symbol->name))
        ClipUtils::fishAndPlay(clip, "flash", "#Show");
    _matches->set(symbol->name, matches);
    clip->gotoAndStopIfExists(matches == symbol->matchesToComplete ? "#Complete" : "#Missing");
    ContainerUtils::updateSmartTextField(clip, "matchesLabel", Text::of(matches) + "/" + symbol->matchesToComplete);
}

void View::endIfGone()
{
    if (!Model::instance->getJackpotData(jackpotId()))
        end();
}

void View::end()
{
    // The countdown and endIfGone can both get here, and only the first call may act. The flag is
    // set before the animation, so findSymbolClip stops at once.
    if (std::exchange(_hasEnded, true))
        return;
    if (_countdown)
        _countdown->stop();
    // Off the stage the animation might not play to its end, so the clean-up is done directly.
    if (_view->stage())
        ClipUtils::gotoAndPlay(_view, "#Hide", {this, &View::onHidden});
    else
        onHidden();
}

void View::onHidden()
{
    GuiUtils::hideObject(_view);
    _sign = DestroyUtils::destroy(_sign);
}

void View::destroy()
{
    _sign = DestroyUtils::destroy(_sign);
    _countdown = DestroyUtils::destroy(_countdown);
    _prize = DestroyUtils::destroy(_prize);
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
}

// ---- On the reels ----

Decorator::LingoJackpotReelSymbolDecorator(Ref<LingoJackpotData> jackpotData, bool hasRandomGhosts)
    : _jackpotData(jackpotData)
{
    if (!jackpotData || !hasRandomGhosts)
        return;
    // Symbols without a positive weight never appear as ghosts. If none has one, _ghosts stays
    // null and decorate adds none.
    auto weighed = allIn(jackpotData->symbols, [](auto& symbol) { return symbol.weight() > 0; });
    if (weighed->isEmpty())
        return;
    _ghosts = make<WeightList>(weighed);
    // The null entry stands for "no ghost". With symbol weights of 1 and 2 and a noSymbolWeight of
    // 7, about 3 of 10 draws give a ghost.
    if (jackpotData->noSymbolWeight > 0)
        _ghosts->addItem(make<WeightListValue>(nullptr, jackpotData->noSymbolWeight));
}

Text Decorator::id() { return Text("LingoJackpotReelSymbolDecorator_") + (_jackpotData ? _jackpotData->id : 0); }

void Decorator::decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip)
{
    // Symbols of the real result get their badges through the base class. The rest of this method
    // deals only with random ghosts.
    if (symbolSource == ReelViewConstants::RESULT)
        return CellBadgeDecorator::decorate(reelSymbol, symbolSource, resultStrip);
    // Once the result is on its way in, a ghost could come to rest at the edge of the window.
    if (!_ghosts || resultStrip || !Model::instance->getJackpotData(_jackpotData->id))
        return;
    if (auto ghost = as<LingoJackpotSymbol>(_ghosts->randomValue()))
        addIndicator(reelSymbol, ghost->name);
}

Ref<SpinResultFeature> Decorator::findFeature(Ref<SpinResult> result)
{
    return _jackpotData ? LingoJackpotSpinResultFeature::searchSpindResult(result, _jackpotData->id) : nullptr;
}

void Decorator::addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index)
{
    if (auto names = as<LingoJackpotSpinResultFeature>(feature)->symbolNames; names && index < names->size())
        addIndicator(reelSymbol, names[index]);
}

void Decorator::addIndicator(Ref<ReelSymbol> reelSymbol, Text symbolName)
{
    auto indicator = createClipOf(_jackpotData, "ReelSymbolIndicator");
    // An indicator without a frame for this symbol is dropped, so no wrong picture is shown.
    if (!indicator || !indicator->gotoAndStopIfExists("#" + symbolName))
        return;
    // createFlights looks the indicator up by this name. The id in it keeps the indicators of
    // several jackpots on one symbol apart.
    indicator->setName(indicatorNameOf(_jackpotData->id));
    reelSymbol->addChild(indicator);
}

// ---- After a spin ----

bool LingoJackpotManagerTask::wantsToStart(Ref<ExecutionContext>)
{
    return Model::instance && Model::instance->isActive();
}

void LingoJackpotManagerTask::executeImpl(Ref<ExecutionContext>)
{
    auto tasks = _tasks = make<TaskSequence>("LingoJackpotManagerTask.executeImpl.tasks");
    // The jackpots are shown one after the other, and a failure in one must not keep the next from
    // its turn.
    tasks->setSkipsFailures(true);
    for (auto& jackpot : presentIn(Model::instance->lingoJackpots()))
        tasks->appendTask(make<LingoJackpotTask>(jackpot));
    tasks->getCompleteSignal()->addOnce({this, &LingoJackpotManagerTask::dispatchComplete});
    tasks->execute();
}

void LingoJackpotManagerTask::cancel() { DestroyUtils::destroy(std::exchange(_tasks, nullptr)); }

LingoJackpotTask::LingoJackpotTask(Ref<LingoJackpotData> jackpotData)
    : _jackpotData(jackpotData), _view(LingoJackpotViewManager::instance->getView(jackpotData->id))
{
}

// Compares the objects, not their contents. A view that already holds this object has nothing new
// to show.
bool LingoJackpotTask::wantsToStart(Ref<ExecutionContext>) { return _view && _view->jackpotData() != _jackpotData; }

void LingoJackpotTask::executeImpl(Ref<ExecutionContext>)
{
    auto tasks = _tasks = make<TaskSequence>();
    tasks->setSkipsFailures(true);
    // The flights come before show, so that the counts rise only when the symbols have left the
    // reels.
    tasks->appendTask(createFlights());
    tasks->appendMethod({this, &LingoJackpotTask::removeFlying});
    tasks->appendMethod({_view, &View::show, _jackpotData});
    if (isWon(*_jackpotData))
        appendWin(tasks);
    tasks->getCompleteSignal()->addOnce({this, &LingoJackpotTask::dispatchComplete});
    tasks->execute();
}

// Runs while the sequence is being built, so the indicators are taken from the reels at that
// moment. Symbols without an indicator or without a target on the stage are skipped, but show
// still counts them.
Ref<ITask> LingoJackpotTask::createFlights()
{
    auto flights = make<TaskRace>();
    auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
    auto feature = LingoJackpotSpinResultFeature::searchSpindResult(result, _jackpotData->id);
    for (int i = 0;
        feature && feature->symbolNames && i < std::min(feature->symbolCount(), feature->symbolNames->size()); ++i) {
        auto symbol = SlotRoomManager::instance->slotReelsManager()->getReelSymbol(feature->getSymbolLocation(i));
        auto indicator = symbol ? symbol->getChildByName(Decorator::indicatorNameOf(_jackpotData->id)) : nullptr;
        auto target = _view->findSymbolClip(feature->symbolNames[i]);
        if (!indicator || !target || !target->stage())
            continue;
        // Must come before the bounds are read: afterwards the indicator's parent is the stage,
        // and both rectangles are measured in its coordinates.
        DisplayObjectMover::moveToStage(indicator);
        Rectangle from = indicator->getBounds(indicator->parent()), to = target->getBounds(indicator->parent());
        // Brings the two centres together, wherever the indicator's origin lies. With x = 100,
        // from.x = 90, from.width = 20, to.x = 300 and to.width = 60, the result is 100 + 300 - 90
        // + 20 = 330. The indicator then spans 320 to 340, around the target's centre at 330.
        double x = indicator->x() + to.x - from.x + (to.width - from.width) / 2;
        double y = indicator->y() + to.y - from.y + (to.height - from.height) / 2;
        // The delay depends on how many are already flying: 0, 0.15, 0.3 seconds. Skipped symbols
        // therefore leave no gap.
        flights->appendTween(
            Tween::to(indicator, 0.5, {{"x", x}, {"y", y}}, {Easing::backIn})->delay(0.15 * _flying->size()));
        _flying->push(indicator);
    }
    if (!_flying->isEmpty())
        playSoundOf(_jackpotData, "Collect");
    return flights;
}

// The indicators now belong to the stage and no longer to the reels, so they would remain there if
// this weren't called. The list is emptied, so a second call from cancel does no harm.
void LingoJackpotTask::removeFlying()
{
    for (auto indicator : _flying)
        indicator->removeFromParent();
    _flying->clear();
}

void LingoJackpotTask::appendWin(Ref<TaskSequence> tasks)
{
    // The clip is chosen only when this step begins, because the view may end while the symbols
    // are still flying.
    tasks->appendAsyncTask({this, [this]() -> Ref<ITask> {
                                playSoundOf(_jackpotData, "Win");
                                // A view that has ended is not brought back, and would not play off the stage.
                                auto clip = _view->mainView();
                                return make<ClipPlayTask>(
                                    clip && clip->visible() && clip->stage() ? clip : nullptr, "#Win");
                            }});
    // The prize is presented either by a mini game or by the popup, never by both.
    if (_jackpotData->hasMiniGameData())
        tasks->appendTask(MiniGameTaskFactory::createMiniGamePopupOrTask("LingoJackpot", _jackpotData->miniGameData));
    else
        tasks->appendTask(make<LingoJackpotWinPopup>(_jackpotData));
    // Comes last, so that the completed symbols stay visible until the prize has been presented.
    tasks->appendMethod({_view, &View::beginAnew});
}

void LingoJackpotTask::cancel()
{
    // The sequence goes first, so that it can't start another step while the indicators are being
    // removed.
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    removeFlying();
}

// ---- The prize ----

LingoJackpotWinPopup::LingoJackpotWinPopup(Ref<LingoJackpotData> jackpotData) : _jackpotData(jackpotData)
{
    _closePopupOnBackButton = true;
}

void LingoJackpotWinPopup::showImpl()
{
    popup = createClipOf(_jackpotData, "WinPopup");
    if (!popup)
        return closePopup();
    // The pause is tied to this source, and popupHidden ends it with the same one.
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::LingoJackpotWinPopup);
    if ((_prize = TickupHelper::fish(popup, "winAmountLabel")))
        _prize->tickup(_jackpotData->winSoFar, 2);
    ContainerUtils::fishSmartButton(popup, "collectButton", {this, &LingoJackpotWinPopup::onCollectClicked});
    BaseMessagePopup::showImpl();
}

void LingoJackpotWinPopup::pay()
{
    // Both the button and the closing of the popup call this. The flag makes sure that the prize
    // is credited once.
    if (!std::exchange(_isPaid, true))
        CoinLedger::credit(_jackpotData->winSoFar, _jackpotData, CoinLedger::Show::Later);
}

void LingoJackpotWinPopup::onCollectClicked()
{
    pay();
    CoinsLauncherHelper::moveCoinsToTopBar(ContainerUtils::fish(popup, "collectButton"));
    popupCloseRequest();
}

void LingoJackpotWinPopup::beforeClosePopup()
{
    // The back button closes the popup without a click on "collectButton", and the prize must be
    // credited then too.
    pay();
    // Ends a count that is still running, so the full amount is visible while the popup closes.
    if (_prize)
        _prize->clearAndSetValue(_jackpotData->winSoFar);
}

void LingoJackpotWinPopup::popupHidden()
{
    _prize = DestroyUtils::destroy(_prize);
    GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::LingoJackpotWinPopup);
}
