/*
 * Fills clips with the player's VIP badge, score and progress, all read from the VIP and user
 * models at the time of the call. showStatus() is the main path: it works out the progress within
 * the current level, then updates the labels, counters, bar, boost countdown and benefit columns.
 * Nothing here listens for changes, so callers have to call again to refresh a clip.
 */
#include "ui/vip/VipLevelUtils.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeSpan.h"
#include "data/vip/VipLevel.h"
#include "platform/tween/Tween.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/vip/PlayerVipView.h"
#include "ui/vip/VipBoostPanel.h"

// How long the score, the percentage and the progress bar count up.
constexpr double kCountingSeconds = 1;

static Text grouped(double number) { return NumberFormatUtils::formatNumber(number); }

void VipLevelUtils::configureBadge(Ref<RaraClip> clip, bool animate, Ref<VipLevel> level)
{
    // The player's own level stands in for a missing one. If that is unknown too, the clip stays
    // as it is.
    if (!level)
        level = VipLevelPm::instance->getUserCurrentVipLevel();
    if (!clip || !level)
        return;
    Text label = "#" + level->programName;
    if (animate ? clip->gotoAndPlayIfExists(label) : clip->gotoAndStopIfExists(label))
        return;
    // Reached only if the clip lacks the level's label. The badge then replaces the clip's
    // content.
    if (auto badge = level->createBadgeClip())
        GuiUtils::removeAllAndSet(clip, badge);
}

Ref<RaraClip> VipLevelUtils::initVipLevelView(Ref<RaraClip> container, Text name, bool boost)
{
    auto badge = container->fishRaraClip(name);
    if (!badge)
        return nullptr;
    configureBadge(badge, false);
    if (boost)
        badge->setVisible(VipLevelPm::instance->hasVipBoost());
    return badge;
}

Ref<VipLevel> VipLevelUtils::nextLevel()
{
    // Relies on consecutive level numbers: from level 3 it looks up level 4.
    auto level = VipLevelPm::instance->getUserCurrentVipLevel();
    return level ? VipLevelPm::instance->getLevel(level->levelNumber + 1) : nullptr;
}

double VipLevelUtils::pointsLeft()
{
    auto next = nextLevel();
    // With 2000 points and a next level that starts at 5000, 3000 are left.
    return next ? next->minimalVipScore - UserPm::instance->user->vipScore : 0;
}

static void fillBar(Ref<RaraClip> bar, double percent)
{
    // The tween changes this record rather than the bar, and each update turns the value into a
    // frame.
    auto shown = make<Record>(std::initializer_list<Record::Entry>{{"value", 0}});
    bar->gotoAndStopFrame(0);
    Tween::to(shown, kCountingSeconds, {{"value", percent}}, {Easing::sineOut})->updated->add(bar, [bar, shown] {
        // Frames count from 0 and one percent is one frame, so 45 percent stops at frame 45. The
        // limit matters for a bar of 100 frames, where 100 percent has to stop at frame 99.
        bar->gotoAndStopFrame(std::min(shown->get("value").toInt(), bar->totalFrames() - 1));
    });
}

void VipLevelUtils::showStatus(Ref<RaraClip> clip)
{
    auto model = VipLevelPm::instance;
    auto level = model->getUserCurrentVipLevel(), next = nextLevel();
    if (!level)
        return;
    // Score and span count from the start of the current level, not from zero. If the level starts
    // at 1000, the next one at 5000 and the player has 2000 points, the score is 1000, the span
    // 4000 and the progress 25 percent.
    double score = std::max(UserPm::instance->user->vipScore - level->minimalVipScore, 0.);
    double span = next ? next->minimalVipScore - level->minimalVipScore : 0;
    // Rounding down keeps 3999 of 4000 points at 99 percent. Without a next level the span is 0,
    // which would divide by zero, so the progress is 100.
    double percent = span > 0 ? std::floor(100 * score / span) : 100;

    // The frame changes before any child is looked up, so the steps below work on the children of
    // that frame.
    if (model->hasVipBoost())
        clip->gotoAndStopIfExists("#VipBoost");
    configureBadge(clip->fishRaraClip("vipLevelLogo"), false);
    ContainerUtils::updateSmartTextField(clip, "levelNameLabel", level->displayName);
    ContainerUtils::updateSmartTextField(clip, "nextLevelScoreLeftLabel", grouped(pointsLeft()));
    ContainerUtils::updateSmartTextField(clip, "nextLevelNameLabel", next ? next->displayName : "");
    ContainerUtils::updateSmartTextField(clip, "nextLevelScoreLabel", next ? grouped(span) : "");
    if (auto counter = TickupHelper::fish(clip, "vipScoreLabel"))
        counter->tickup(score, kCountingSeconds);
    if (auto counter = TickupHelper::fish(clip, "levelCompletePercentageLabel", nullptr, "%"))
        counter->tickup(percent, kCountingSeconds);
    if (auto bar = clip->fishRaraClip("progressBar"))
        fillBar(bar, percent);

    constexpr const char* kCountdown = "$VipBoostCountdown";
    // The clip itself keeps its countdown, as this function has no object to hold it. Ending the
    // previous one stops two countdowns from writing to the same label when the status is shown
    // again.
    DestroyUtils::destroy(clip->getClientProperty(kCountdown));
    if (auto label = clip->fishSmartTextField("vipBoosTimeLeftLabel"); label && model->hasVipBoost()) {
        auto countdown = VipBoostPanel::boostCountdown(label);
        clip->putClientProperty(kCountdown, countdown);
        countdown->start();
    }

    // At the lowest or highest level a neighbour can be null. Its column is then hidden and gets
    // no content.
    for (auto [name, shown] : {std::pair{"currentLevelBenefits", level},
             {"previousLevelBenefits", model->getLevel(level->levelNumber - 1)}, {"nextLevelBenefits", next}}) {
        ContainerUtils::setVisible(clip, name, bool(shown));
        if (auto column = clip->fishRaraClip(name); column && shown)
            make<VipLevelBenefitColumn>(column, shown, false);
    }
}
