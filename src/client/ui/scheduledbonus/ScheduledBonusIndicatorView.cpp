/*
 * Keeps a clip in a shown or hidden state, depending on whether its bonus can be claimed. The
 * constructor sets the state without an animation. Later updates of the model and the unlocking of
 * the cards go through showState() too, which then animates a change.
 */
#include "ui/scheduledbonus/ScheduledBonusIndicatorView.h"

#include "Brand.h"
#include "data/bonus/ScheduledBonus.h"
#include "data/buddy/BuddyTeam.h"
#include "data/user/Economy.h"
#include "platform/display/OnStage.h"
#include "pm/ScheduledBonusPm.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"

constexpr auto kLuckyCards = "lucky_mirtaz_cards_daily_bonus", kLuckyCards2 = "lucky_mirtaz_cards_daily_bonus_2";

static Ref<BuddyTeam> findTeam() { return Brand::Mirtaz->isActive() ? BuddyTeam::team : nullptr; }

ScheduledBonusIndicatorView::ScheduledBonusIndicatorView(Ref<RaraClip> clip)
    : _clip(clip), _programName(clip->getClientProperty("programName").to<Text>())
{
    using Self = ScheduledBonusIndicatorView;
    if (auto team = findTeam()) {
        Text luckyCards = team->isLuckyCardsV2() ? kLuckyCards2 : kLuckyCards;
        // A clip made for the first cards bonus follows the second one if the team uses it. Clips
        // for other bonuses keep their name.
        if (_programName == kLuckyCards)
            _programName = luckyCards;
        _isOfLuckyCards = _programName == luckyCards;
        if (_isOfLuckyCards)
            listenOnStage(clip, team->cardsAlbumFeatureUnlocked, {this, &Self::onCardsUnlocked});
    }
    listenOnStage(clip, ScheduledBonusPm::instance->updated(), {this, &Self::onBonusUpdate});
    if (auto bonus = ScheduledBonusPm::instance->getByProgramName(_programName))
        showState(bonus, false);
    else
        clip->gotoAndStop("#Unknown");
}

void ScheduledBonusIndicatorView::onBonusUpdate(Ref<ScheduledBonus> bonus)
{
    if (bonus->programName == _programName)
        showState(bonus, true);
}

void ScheduledBonusIndicatorView::onCardsUnlocked()
{
    if (auto bonus = ScheduledBonusPm::instance->getByProgramName(_programName))
        showState(bonus, true);
}

void ScheduledBonusIndicatorView::showState(Ref<ScheduledBonus> bonus, bool animate)
{
    auto team = _isOfLuckyCards ? findTeam() : nullptr;
    // For cards, the level must exceed the unlock level: if that is 10, level 11 is needed.
    bool isClaimable = bonus->canClaimNow()
        && (!team || UserPm::instance->getCurrentLevel()->levelNumber > team->firstCardPageUnlockLevel());
    // Repeated updates with the same result don't restart the animation.
    bool hasChanged = std::exchange(_showsClaimable, isClaimable) != isClaimable;
    if (!animate)
        _clip->gotoAndStop(isClaimable ? "#Shown" : "#Hidden");
    else if (hasChanged)
        _clip->gotoAndPlay(isClaimable ? "#Show" : "#Hide");
}
