/*
 * Implements the panels, the legend and the cells that the scratch card tasks drive. A cell turns
 * a tap or a rub into a single clickedSignal, and the task answers by asking for a reveal, which
 * fixes the symbol and returns the animation. A cell can be touched as long as it has a _button,
 * and disable() takes that away for good.
 */
#include "ui/minigame/scratcher/ScratcherViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "platform/display/Touch.h"
#include "starpak/ui/RaraClip.h"

// ---- The win panels ----

void ScratcherWinPanel::init()
{
    // An amount of 5 at a bet of 200 is shown as 1000. A symbol that wins a mini-game gets no
    // amount.
    if (_clip && !_definition->isMiniGame())
        ContainerUtils::updateSmartTextFieldNumber(_clip, "amountLabel", _definition->amount * _bet);
}

void ScratcherWinPanel::showNextIndicator()
{
    // The first find plays "indicator0", the second "indicator1". The count goes on even if the
    // panel has no indicator of that number.
    if (auto indicator = _clip ? _clip->fishRaraClip(Text("indicator") + _found++) : nullptr)
        indicator->gotoAndPlayIfExists("#On");
}

Ref<ITask> ScratcherWinPanel::getPlayWinTask() const { return make<ClipPlayTask>(_clip, "#Win"); }

void ScratcherLegend::init()
{
    for (auto& symbol : presentIn(_data->symbolDefinitions)) {
        auto panel = make<ScratcherWinPanel>(_view->fishRaraClip(_prefix + symbol->name), symbol, _data->bet);
        panel->init();
        _panels->set(symbol->name, panel);
    }
}

Ref<ITask> ScratcherLegend::getHighlightWinningSymbolTask(Text symbolName) const
{
    auto panel = panelOf(symbolName);
    return panel ? panel->getPlayWinTask() : make<NoOpTask>();
}

// ---- The cells ----

void ScratcherSymbol::init()
{
    // Set before the clip is checked, so that a cell without art still has a symbol to compare.
    // Such a cell gets no button and can't be touched.
    _symbolName = _data->symbolsOrder[_index];
    _clip = _container->fishRaraClip(Text("symbol") + _index);
    if (!_clip)
        return;
    auto cover = _clip->fishRaraClip("cover");
    _button = SmartButton::fromClip(cover ? cover : _clip);
    _button->clicked()->add(this, &ScratcherSymbol::onClicked);
    _button->mouseOver()->add(this, [this] { overSignal->dispatch(this); });
    _container->addEventListener("touch", {this, &ScratcherSymbol::onRubbed});
}

// The events of a touch go to the cell on which it began. So all cells listen to the whole card.
void ScratcherSymbol::onRubbed(Ref<TouchEvent> event)
{
    auto touch = event->getTouch(_container, TouchPhase::Moved);
    // The bounds and the touch are both in the container's coordinates. The clip can't be null
    // here, as init() adds this listener only for a cell that has one.
    if (touch && _clip->getBounds(_container).contains(touch->getLocation(_container)))
        onClicked();
}

void ScratcherSymbol::onClicked()
{
    if (!canBeTouched())
        return;
    // Comes before the signal, because its handler checks which cells can still be touched. It
    // also makes further moves of the same touch do nothing.
    disable();
    clickedSignal->dispatch(this);
}

void ScratcherSymbol::disable()
{
    _container->removeEventListener("touch", {this, &ScratcherSymbol::onRubbed});
    // The member is emptied before the button is destroyed, so a repeated call finds no button to
    // destroy.
    if (auto button = std::exchange(_button, nullptr))
        button->destroy();
}

Ref<ITask> ScratcherSymbol::reveal(Text name, Text label)
{
    // The state and the symbol change when the task is made, not when its animation plays.
    _revealed = true;
    if (!name.isNull())
        _symbolName = name;
    if (auto art = _clip ? _clip->fishRaraClip("symbolArt") : nullptr)
        art->gotoAndStopIfExists("#" + _symbolName);
    return make<ClipPlayTask>(_clip, label);
}

Ref<ITask> ScratcherSymbol::getHighlightWinningSymbolTask() const { return make<ClipPlayTask>(_clip, "#Highlight"); }
Ref<ITask> ScratcherSymbol::getDimSymbolTask() const { return make<ClipPlayTask>(_clip, "#Dim"); }

std::vector<Ref<RaraClip>> ScratcherIdleAnimationManager::waitingClips() const
{
    std::vector<Ref<RaraClip>> clips;
    for (auto cell : _cells)
        if (cell->canBeTouched())
            clips.push_back(cell->clip());
    return clips;
}
