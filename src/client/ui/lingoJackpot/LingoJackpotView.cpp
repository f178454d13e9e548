/*
 * Keeps the clip of one jackpot in step with its data. init creates and places the clip, show
 * takes over new data after a spin, and beginAnew resets the display after a win. All three pass
 * the symbol counts through showMatches, which remembers the last count to tell whether a symbol
 * was gained. The view ends once, by countdown or because the model no longer has the jackpot, and
 * then hides but keeps its clip until destroy.
 */
#include "ui/lingoJackpot/LingoJackpotView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/featurebar/FeatureBar.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "pm/SlotRoomLingoJackpotPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ComponentLayoutConfiguration.h"
#include "ui/featurebar/FeatureBarEntry2.h"
#include "ui/featurebar/FeatureSign.h"
#include "ui/lingoJackpot/LingoJackpotClips.h"
#include "ui/lingoJackpot/LingoJackpotReelSymbolDecorator.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

using Model = SlotRoomLingoJackpotPm;

double LingoJackpotView::jackpotId() const { return _jackpotData->id; }

void LingoJackpotView::init()
{
    Model::instance->registerView(this);
    _view = createLingoJackpotClip(_jackpotData, "View");
    // Without art, the view exists only as a holder of the data. Nothing below is connected then,
    // so end, which needs the clip, can't be reached.
    if (!_view)
        return;
    GuiUtils::putViewManager(_view, Ref(this));
    _prize = TickupHelper::initTextField(_view, "winSoFarLabel", _jackpotData->winSoFar);
    for (auto& symbol : presentIn(_jackpotData->symbols))
        showMatches(symbol, symbol->matchesSoFar);
    place();
    SlotRoomSignals::instance->spinResultCheckStarted()->add(this, &LingoJackpotView::endIfMissing);

    // An endTime of 0 means that there is no time limit. The holder is then hidden, as it is when
    // the clip has no label.
    auto label = _jackpotData->endTime > 0 ? _view->fishSmartTextField("endsInLabel") : nullptr;
    ContainerUtils::setVisible(_view, "endsInHolder", bool(label));
    if (!label)
        return;
    _countdown = make<CountdownTimer>(label, _jackpotData->endTime, true);
    _countdown->completeSignal()->addOnce(this, &LingoJackpotView::end);
    _countdown->start();
}

void LingoJackpotView::place()
{
    _bounds = _view->fish("bounds");
    GuiUtils::hideObject(_bounds);
    // A location in the feature bar takes precedence. The clip then belongs to the sign and is not
    // given to the room layout.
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

Ref<DisplayObject> LingoJackpotView::view() { return _view; }

Rectangle LingoJackpotView::viewBounds() { return GuiUtils::bounds(_bounds); }

Ref<RaraClip> LingoJackpotView::findSymbolClip(Text symbolName) const
{
    // After the end no symbol clip is found, so no more indicators fly here and showMatches
    // changes nothing.
    return _view && !_hasEnded ? _view->fishRaraClip("symbol_" + symbolName) : nullptr;
}

void LingoJackpotView::show(Ref<LingoJackpotData> jackpotData)
{
    // LingoJackpotTask compares this object with its own to see whether the data was already
    // shown.
    _jackpotData = jackpotData;
    if (_prize)
        _prize->tickup(jackpotData->winSoFar, 1);
    for (auto& symbol : presentIn(jackpotData->symbols))
        showMatches(symbol, symbol->matchesSoFar);
}

void LingoJackpotView::beginAnew()
{
    // The data object stays the same. Only the display goes back to the start, and the next spin's
    // data replaces both.
    if (_prize)
        _prize->clearAndSetValue(_jackpotData->newPrizeSeedAfterWin);
    for (auto& symbol : presentIn(_jackpotData->symbols))
        showMatches(symbol, 0);
}

void LingoJackpotView::showMatches(Ref<LingoJackpotSymbol> symbol, int matches)
{
    auto clip = findSymbolClip(symbol->name);
    if (!clip)
        return;
    // Surplus matches are cut off: 7 matches of 5 are shown as "5/5" and count as complete.
    matches = std::min(matches, symbol->matchesToComplete);
    // Flashes only when a known count grows, as from 2 to 3. The first call from init has no
    // earlier count, and the reset to 0 lowers it, so neither flashes. A complete symbol doesn't
    // flash either, since its count is capped.
    if (_matches->has(symbol->name) && matches > _matches->get(symbol->name))
        ClipUtils::fishAndPlay(clip, "flash", "#Show");
    _matches->set(symbol->name, matches);
    clip->gotoAndStopIfExists(matches == symbol->matchesToComplete ? "#Complete" : "#Missing");
    ContainerUtils::updateSmartTextField(clip, "matchesLabel", Text::of(matches) + "/" + symbol->matchesToComplete);
}

void LingoJackpotView::endIfMissing()
{
    if (!Model::instance->getJackpotData(jackpotId()))
        end();
}

void LingoJackpotView::end()
{
    // The countdown and a spin's response can both end the view. The second call must not start
    // the hiding again.
    if (std::exchange(_hasEnded, true))
        return;
    if (_countdown)
        _countdown->stop();
    // On the stage, the clip is hidden after its "#Hide" animation. Elsewhere that animation
    // wouldn't play and onHidden would not be reached, so it is called directly.
    if (_view->stage())
        ClipUtils::gotoAndPlay(_view, "#Hide", {this, &LingoJackpotView::onHidden});
    else
        onHidden();
}

void LingoJackpotView::onHidden()
{
    GuiUtils::hideObject(_view);
    // The sign holds the clip, so it must stay until the animation is over.
    _sign = DestroyUtils::destroy(_sign);
}

void LingoJackpotView::destroy()
{
    _sign = DestroyUtils::destroy(_sign);
    _countdown = DestroyUtils::destroy(_countdown);
    _prize = DestroyUtils::destroy(_prize);
    // The member is null from here on, so mainView and findSymbolClip return null for a destroyed
    // view.
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
}
