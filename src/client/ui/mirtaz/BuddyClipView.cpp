#include "ui/mirtaz/BuddyClipView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/StageHelper.h"
#include "data/buddy/BuddyTeam.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/mirtaz/BuddyRoomViews.h"
#include "ui/mirtaz/BuddyTeamViews.h"
#include "ui/mirtaz/BuddyView.h"

static Ref<BuddyTeam> team() { return BuddyTeam::team; }

BuddyClipView::BuddyClipView(Ref<RaraClip> clip)
{
    if (clip)
        bind(clip);
}

void BuddyClipView::start()
{
    if (!view()->stage())
        refresh();
    StageHelper::listenToStage(view(), {this, &BuddyClipView::onAddedToStage}, {this, &BuddyClipView::unfollow});
}

void BuddyClipView::destroy()
{
    unfollow();
    endCallbacks(this);
    ClipView::destroy();
}

void BuddyClipView::onAddedToStage()
{
    if (team())
        subscribe();
    refresh();
}

void BuddyClipView::follow(Ref<SignalBase> signal)
{
    signal->add(AnyFunction(this, &BuddyClipView::refresh));
    _followed.push_back(signal);
}

void BuddyClipView::unfollow()
{
    for (auto& signal : std::exchange(_followed, {}))
        signal->remove(AnyFunction(this, &BuddyClipView::refresh));
}

void BuddyClipView::refresh()
{
    if (team() && view())
        update();
}

void BuddyClipView::writeNumber(Text name, double number)
{
    ContainerUtils::updateSmartTextFieldNumber(view(), name, number);
}
