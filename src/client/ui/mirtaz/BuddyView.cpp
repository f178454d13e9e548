/*
 * Binds one buddy to a clip and keeps its labels, state and animation in step with the data.
 * `init()` has to run before the other methods, because they need the bound clip. Data changes
 * arrive through `update()`, while changes of the buddy's looks go through `redraw()` and load the
 * animation again. Both paths end in `rest()`, which picks the resting animation from the buddy's
 * state and ends one that is still playing.
 */
#include "ui/mirtaz/BuddyView.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/common/ClipView.h"
#include "ui/mirtaz/BuddyPopups.h"
#include "ui/mirtaz/MirtazHelpers.h"

static Ref<BuddyTeam> team() { return BuddyTeam::team; }

// A name that matches no buddy creates no view, and the clip stays as it was designed.
void BuddyView::initByRaraClip(Ref<RaraClip> clip)
{
    auto name = clip->getClientProperty(ViewInitRequestCommand::ARG_0).to<Text>();
    if (!name)
        name = clip->getClientProperty("buddy").to<Text>();
    if (auto buddy = name ? Buddy::getBuddy(name) : Buddy::getLeadingBuddy())
        make<BuddyView>(buddy)->init(clip);
}

Ref<RaraClipsImageCache> BuddyView::StrikeAttackers() { return MirtazImageCaches::named("StrikeAttackers", 20); }

BuddyView::BuddyView(Ref<Buddy> buddy) : _buddy(buddy) {}

void BuddyView::init(Ref<RaraClip> clip)
{
    bind(clip);
    onClick("infoButton", {this, &BuddyView::showInfo});
    loadAnimation();
    // Called directly, because the update in `start()` is skipped when there is no team.
    update();
    start();
    // These signals pass the changed buddy along, so they go to `redraw()` instead of through
    // `follow()`, which only triggers an update.
    auto listen = [this](bool on) {
        if (auto model = BuddyTeamPm::instance)
            for (auto signal : {model->buddyAccessoryUpdated, model->buddyCostumeSwitched})
                on ? signal->add(this, &BuddyView::redraw) : signal->remove(this, &BuddyView::redraw);
    };
    StageHelper::listenToStage(clip, {this, [listen] { listen(true); }}, {this, [listen] { listen(false); }});
}

void BuddyView::setBuddy(Ref<Buddy> buddy)
{
    // Compared before the buddy is replaced. Buddies that share a package keep the current clip.
    bool isAnother = buddy->animationPakUrl != _buddy->animationPakUrl;
    _buddy = buddy;
    if (isAnother)
        loadAnimation();
    update();
}

void BuddyView::listenToCoinGemsChanges()
{
    _followsBalances = true;
    // On the stage, `subscribe()` has already run without the balances, so it has to run again.
    // Otherwise the next entry to the stage does it.
    if (view()->stage())
        subscribe();
}

void BuddyView::subscribe()
{
    follow(BuddyTeamPm::instance->buddyUpdated);
    if (!_followsBalances)
        return;
    follow(UserPm::instance->userBalanceUpdatedSignal);
    follow(team()->gemsUpdated);
}

void BuddyView::update()
{
    // The team may have newer data. In a mini-game, the view may show an opponent's buddy, which isn't in the team.
    if (auto own = teamPopupView ? team()->getBuddyById(_buddy->id) : nullptr)
        _buddy = own;

    Text state = _buddy->locked() ? "#Locked" : _buddy->isFrozen() ? "#Frozen" : "#Active";
    // Only a real change of state leads to `rest()`. Otherwise each update would cut off an
    // animation that is playing.
    if (std::exchange(_state, state) != state) {
        if (!_isReviving)
            stopAt("state", state);
        rest();
    }
    write("nameLabel", _buddy->name);
    writeNumber("attackPowerLabel", _buddy->attackPower);
    write("unlockLevelLabel", _buddy->unlockOrDiscoverLevel + 1);
    auto next = _buddy->nextAttackCardsLevel();
    // Without a next level the buddy is at its maximum. With 30 of 50 cards, the label shows
    // "30/50" and the bar is at 0.6.
    write("cardsLabel", next ? Text::of(_buddy->attackCards) + "/" + next->cardsRequired : Text("MAX"));
    fill("cardsBar", next ? double(_buddy->attackCards) / next->cardsRequired : 1);
    if (auto frozen = _buddy->freezeData) {
        writeNumber("revivePriceLabel", frozen->revivePrice);
        stopAt("reviveOffer",
            frozen->revivePrice <= UserPm::instance->userBalanceModel() ? "#Affordable" : "#Unaffordable");
    }
}

void BuddyView::showInfo()
{
    if (teamPopupView)
        make<BuddyInfoPopup>(_buddy)->show();
}

// A load that finishes late is ignored if the buddy has changed to another package, or if
// `replaceAnimationClip()` has set a clip in the meantime.
void BuddyView::loadAnimation()
{
    if (!_buddy->animationPakUrl)
        return;
    _isLoading = true;
    load(_buddy->animationPakUrl, {this, [this, url = _buddy->animationPakUrl] {
                                       if (_isLoading && url == _buddy->animationPakUrl)
                                           replaceAnimationClip(_buddy->createAnimationClip());
                                   }});
}

void BuddyView::redraw(Ref<Buddy> buddy)
{
    if (buddy->id != _buddy->id)
        return;
    _buddy = buddy;
    loadAnimation();
}

void BuddyView::replaceAnimationClip(Ref<RaraClip> clip)
{
    if (!clip)
        return;
    _isLoading = false;
    GuiUtils::removeFromParent(std::exchange(_animation, clip));
    auto holder = view()->fishRaraClip("animationHolder");
    (holder ? holder : view())->addChild(clip);
    rest();
}

void BuddyView::rest()
{
    // `_playing` is emptied before the task is cancelled, so a call that comes back here during
    // the cancellation finds nothing left to cancel.
    if (auto playing = std::exchange(_playing, nullptr))
        playing->cancel();
    if (!_animation)
        return;
    if (_buddy->locked())
        _animation->gotoAndStopIfExists("#Locked");
    else if (_buddy->isFrozen())
        _animation->gotoAndStopIfExists("#Frozen");
    else
        _animation->gotoAndPlayIfExists("#Idle");
}

Ref<ITask> BuddyView::playAnimationTaskAndIdle(Text name)
{
    rest();
    auto play = make<ClipPlayTask>(_animation, "#" + name, false);
    play->getCompleteSignal()->addOnce(this, &BuddyView::rest);
    // Stored before it runs, so that `rest()` can clear it even if the task completes at once.
    _playing = play;
    play->execute();
    return play;
}

void BuddyView::doReviveAnimationAndModel()
{
    // Set before the model changes, so that the updates this causes don't move "state" away from
    // its "#Revive" animation.
    _isReviving = true;
    team()->reviveBuddy(_buddy->programName);
    update();
    playAnimationTaskAndIdle("BigWin");
    ClipUtils::gotoAndPlay(view()->fishRaraClip("state"), "#Revive", {this, [this] {
                                                                          _isReviving = false;
                                                                          // Clearing the label makes the next update count as
                                                                          // a change. It then stops "state" at the right
                                                                          // label, and `rest()` ends "BigWin" if that is still
                                                                          // playing.
                                                                          _state = nullptr;
                                                                          update();
                                                                      }});
}
