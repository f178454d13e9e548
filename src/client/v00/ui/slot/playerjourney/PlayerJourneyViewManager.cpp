/*
 * Puts clips chosen by the server onto holder clips of the stage and takes them off again. A view
 * looks up its clip once, in its constructor, and the putOnHolderAndShow() methods use that clip
 * without a check, so view() has to be tested for null before them. hide() only plays the ending
 * and reports it through hiddenSignal; the clip leaves its holder in destroy(). The manager starts
 * the restoring task when the room is on the stage, and at the end destroys the views that are
 * still in its lists.
 */
#include "v00/ui/slot/playerjourney/PlayerJourneyViewManager.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/playerjourney/PlayerJourneyPlayActivitiesTask.h"

constexpr double kUsualHintMs = 4000, kLongestHidingMs = 3000;

static Ref<RaraClip> holderNamed(const Text& name)
{
    return ContainerUtils::fishClip(ContainerUtils::virtualStage, name);
}

PlayerJourneyView::PlayerJourneyView(Text pakUrl, Text linkageName)
{
    if (auto pak = RaraPakLibrary::getLibrary(pakUrl); pak && pak->containsLinkageItem(linkageName))
        _view = pak->createRaraClipInstance(linkageName);
}

Text PlayerJourneyView::holderName(Text usualName) const
{
    return _view->getClientProperty("holderInstanceName", usualName).toText();
}

void PlayerJourneyView::hide()
{
    // The display timer of a hint can call this after somebody else has, and the ending must not
    // start again.
    if (std::exchange(_isHiding, true))
        return;
    // A clip that is off the stage doesn't play.
    TimeoutHelper::invokeLater({this, &PlayerJourneyView::onHidden}, kLongestHidingMs);
    ClipUtils::gotoAndPlay(_view, "#Hide", {this, &PlayerJourneyView::onHidden});
}

void PlayerJourneyView::onHidden()
{
    // Both the end of the animation and the timeout of 3000 ms lead here. After destroy() there is
    // no clip, and nothing is reported.
    if (_view)
        _hiddenSignal->dispatch();
}

void PlayerJourneyView::destroy()
{
    endCallbacks(this);
    _hiddenSignal->removeAll();
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
}

void PlayerJourneyRoomHintView::putOnHolderAndShow(Ref<RaraClip> holder)
{
    _view->setTouchable(false);
    holder->addChild(_view);
    _view->gotoAndPlayIfExists("#Show");
    // The time runs from the start of "#Show", so it includes that animation. A clip without the
    // property stays for 4000 ms.
    TimeoutHelper::invokeLater(
        {this, &PlayerJourneyView::hide}, _view->getClientProperty("displayTime", kUsualHintMs).toNumber());
}

void PlayerJourneyIndicatorView::putOnHolderAndShow(Ref<RaraClip> holder, bool restoreMode)
{
    holder->addChild(_view);
    // A clip without the frame "#Shown" plays "#Show" even in restore mode.
    if (!restoreMode || !_view->gotoAndStopIfExists("#Shown"))
        _view->gotoAndPlayIfExists("#Show");
    // Keeps the holder's name instead of the holder, because a rebuilt top bar can contain a new
    // clip of that name. The short delay lets the removal finish before the holder is looked up.
    _view->addEventListener("removedFromStage", {this, [this, name = holder->name()] {
                                                     TimeoutHelper::invokeLater(
                                                         {this, &PlayerJourneyIndicatorView::returnToHolder, name}, 1);
                                                 }});
}

void PlayerJourneyIndicatorView::returnToHolder(Text name)
{
    if (auto holder = holderNamed(name); holder && !_view->stage())
        holder->addChild(_view);
}

void PlayerJourneyViewManager::processClip(Ref<RaraClip> mainClip)
{
    // All holders are emptied when the room comes to the stage. The panels beside the game, which also have holders,
    // are there only after the first layout.
    if (mainClip->stage())
        restore();
    else
        SlotRoomSignals::instance->roomLayoutEnded()->addOnce(this, &PlayerJourneyViewManager::restore);
}

void PlayerJourneyViewManager::restore() { make<PlayerJourneyPlayActivitiesTask>(true)->execute(); }

void PlayerJourneyViewManager::destroy()
{
    endCallbacks(this);
    // Each field is null before its views are destroyed, so code that runs meanwhile finds no list
    // to change.
    DestroyUtils::destroyAll(std::exchange(indicatorViews, nullptr));
    DestroyUtils::destroyAll(std::exchange(hintViews, nullptr));
    // The next room's manager may already have put itself here in its constructor.
    if (instance == this)
        instance = nullptr;
}
