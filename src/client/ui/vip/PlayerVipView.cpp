#include "ui/vip/PlayerVipView.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeSpanFormat.h"
#include "data/vip/VipLevel.h"
#include "platform/tween/Tween.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/topbar/ITopBarView.h"
#include "ui/vip/VipBoostPanel.h"
#include "ui/vip/VipPopups.h"

// Of score, percentage and bar, in seconds.
constexpr double kCountingTime = 1;

static Text grouped(double number) { return NumberFormatUtils::formatNumber(number); }

static Ref<CountdownTimer> boostCountdown(Ref<Object> label)
{
    return make<CountdownTimer>(
        label, VipLevelPm::instance->vipBoost()->expiryDate, false, TimeSpanFormat::HoursMinutesSeconds);
}

// ---- The standing ----

void VipLevelUtils::configureBadge(Ref<RaraClip> clip, bool animate, Ref<VipLevel> level)
{
    if (!level)
        level = VipLevelPm::instance->getUserCurrentVipLevel();
    if (!clip || !level)
        return;
    Text label = "#" + level->programName;
    if (animate ? clip->gotoAndPlayIfExists(label) : clip->gotoAndStopIfExists(label))
        return;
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
    auto level = VipLevelPm::instance->getUserCurrentVipLevel();
    return level ? VipLevelPm::instance->getLevel(level->levelNumber + 1) : nullptr;
}

double VipLevelUtils::pointsLeft()
{
    auto next = nextLevel();
    return next ? next->minimalVipScore - UserPm::instance->user->vipScore : 0;
}

static void fillBar(Ref<RaraClip> bar, double percent)
{
    auto shown = make<Record>(std::initializer_list<Record::Entry>{{"value", 0}});
    bar->gotoAndStopFrame(0);
    Tween::to(shown, kCountingTime, {{"value", percent}}, {Easing::sineOut})
        ->updated->add({bar,
            [bar, shown] { bar->gotoAndStopFrame(std::min(shown->get("value").toInt(), bar->totalFrames() - 1)); }});
}

void VipLevelUtils::showStatus(Ref<RaraClip> clip)
{
    auto model = VipLevelPm::instance;
    auto level = model->getUserCurrentVipLevel(), next = nextLevel();
    if (!level)
        return;
    double score = std::max(UserPm::instance->user->vipScore - level->minimalVipScore, 0.);
    double span = next ? next->minimalVipScore - level->minimalVipScore : 0;
    double percent = span > 0 ? std::floor(100 * score / span) : 100;

    if (model->hasVipBoost())
        clip->gotoAndStopIfExists("#VipBoost");
    configureBadge(clip->fishRaraClip("vipLevelLogo"), false);
    ContainerUtils::updateSmartTextField(clip, "levelNameLabel", level->displayName);
    ContainerUtils::updateSmartTextField(clip, "nextLevelScoreLeftLabel", grouped(pointsLeft()));
    ContainerUtils::updateSmartTextField(clip, "nextLevelNameLabel", next ? next->displayName : "");
    ContainerUtils::updateSmartTextField(clip, "nextLevelScoreLabel", next ? grouped(span) : "");
    if (auto counter = TickupHelper::fish(clip, "vipScoreLabel"))
        counter->tickup(score, kCountingTime);
    if (auto counter = TickupHelper::fish(clip, "levelCompletePercentageLabel", nullptr, "%"))
        counter->tickup(percent, kCountingTime);
    if (auto bar = clip->fishRaraClip("progressBar"))
        fillBar(bar, percent);

    constexpr const char* kCountdown = "$VipBoostCountdown";
    DestroyUtils::destroy(clip->getClientProperty(kCountdown));
    if (auto label = clip->fishSmartTextField("vipBoosTimeLeftLabel"); label && model->hasVipBoost()) {
        auto countdown = boostCountdown(label);
        clip->putClientProperty(kCountdown, countdown);
        countdown->start();
    }

    for (auto [name, shown] : {std::pair{"currentLevelBenefits", level},
             {"previousLevelBenefits", model->getLevel(level->levelNumber - 1)}, {"nextLevelBenefits", next}}) {
        ContainerUtils::setVisible(clip, name, bool(shown));
        if (auto column = clip->fishRaraClip(name); column && shown)
            make<VipLevelBenefitColumn>(column, shown, false);
    }
}

VipLevelBenefitColumn::VipLevelBenefitColumn(Ref<RaraClip> clip, Ref<VipLevel> level, bool highlighted)
{
    constexpr std::pair<const char*, double VipLevel::*> kFactors[] = {
        {"purchaseCoinsLabel", &VipLevel::purchaseCoinsFactor},
        {"dailyBonusLabel", &VipLevel::dailyBonusFactor},
        {"periodicBonusLabel", &VipLevel::periodicBonusFactor},
        {"coinsPromotionLabel", &VipLevel::coinsPromotionFactor},
        {"scratchCardLabel", &VipLevel::coinsScratchCardPromotionFactor},
        {"vipScoreAdditionLabel", &VipLevel::vipScoreAdditionFactor},
        {"friendGiftLabel", &VipLevel::friendGiftFactor},
        {"videoAdCoinsLabel", &VipLevel::videoAdCoinsFactor},
    };
    for (auto [name, factor] : kFactors)
        ContainerUtils::updateSmartTextField(clip, name, "×" + Text::of(std::round((*level).*factor * 100) / 100));
    ContainerUtils::updateSmartTextField(clip, "dailyGiftLabel", grouped(level->dailyGiftCoinsAmount));
    ContainerUtils::updateSmartTextField(clip, "nameLabel", level->displayName);
    ContainerUtils::setVisible(clip, "highlight", highlighted);
    VipLevelUtils::configureBadge(clip->fishRaraClip("badge"), false, level);
}

// ---- In any clip ----

PlayerVipView::PlayerVipView(Ref<RaraClip> clip) : _clip(clip)
{
    refresh();
    StageHelper::listenToStage(clip, {this, &PlayerVipView::listen, true}, {this, &PlayerVipView::listen, false});
}

void PlayerVipView::listen(bool listen)
{
    auto follow = [&](auto signal) {
        listen ? signal->add({this, &PlayerVipView::refresh}) : signal->remove({this, &PlayerVipView::refresh});
    };
    follow(GameSignals::instance->leveledUp);
    follow(GameSignals::instance->paymentFlowEnded);
}

void PlayerVipView::refresh()
{
    VipLevelUtils::showStatus(_clip);
    auto next = VipLevelUtils::nextLevel();
    VipLevelUtils::configureBadge(_clip->fishRaraClip("nextVipLevelLogo"), false, next);
    ContainerUtils::fishSmartButton(_clip, "closeButton", {this, &PlayerVipView::onCloseClicked});
    if (auto benefits = _clip->fishSmartButton("benefitsButton"))
        benefits->clicked()->add({this, &PlayerVipView::onBenefitsClicked});

    Text remain = next ? grouped(VipLevelUtils::pointsLeft()) : "";
    for (auto name : {"pointsLeftLabel", "pointsLeftLabel2"}) {
        if (next)
            ContainerUtils::updateSmartTextFieldWithVelocityParams(_clip, name,
                make<Record>(std::initializer_list<Record::Entry>{{"remain", remain}, {"next", next->displayName}}));
        else
            ContainerUtils::updateSmartTextField(_clip, name, "");
    }
    ContainerUtils::updateSmartTextField(_clip, "pointsLeftLabel3", remain);
    if (auto topBar = TopBarViewHelper::getInstance())
        topBar->profilePicturesCache()->setOrLoad(
            _clip->fishRaraClip("profileImage"), UserPm::instance->user->imageUrl);
}

void PlayerVipView::onCloseClicked()
{
    if (auto popup = BaseMessagePopup::getPopup(_clip))
        popup->popupCloseRequest();
}

void PlayerVipView::onBenefitsClicked()
{
    Function<void()> showBenefits = +[] { make<VipLevelBenefitsPopup>()->show(); };
    auto popup = BaseMessagePopup::getPopup(_clip);
    if (!popup)
        showBenefits();
    else if (popup->popupVisible())
        popup->popupCloseRequest(showBenefits);
}

// ---- A boost ----

VipBoostPanel::VipBoostPanel(Ref<RaraClip> clip) : _clip(clip)
{
    VipLevelPm::instance->vipBoostChanged->add({this, &VipBoostPanel::onVipBoostChanged});
}

void VipBoostPanel::init()
{
    auto boost = VipLevelPm::instance->vipBoost();
    _clip->setVisible(boost && TimeSpan::computeTimeLeftUntilDate(boost->expiryDate));
    if (!_clip->visible())
        return;
    ClipUtils::gotoVisible(_clip, true, true);
    _countdown = boostCountdown(_clip->fishSmartTextField("timeLeftLabel"));
    _countdown->completeSignal()->addOnce({this, &VipBoostPanel::onCountdownComplete});
    _countdown->start();
    notifyAspect<"VipBoostPanel.init">(this);
}

void VipBoostPanel::onVipBoostChanged()
{
    auto boost = VipLevelPm::instance->vipBoost();
    if (!boost) {
        _countdown = DestroyUtils::destroy(_countdown);
        _clip->setVisible(false);
    } else if (_countdown) {
        _countdown->setEndsOnTime(boost->expiryDate);
    } else {
        init();
    }
    notifyAspect<"VipBoostPanel.onVipBoostChanged">(this);
}

void VipBoostPanel::onCountdownComplete()
{
    _countdown = nullptr;
    ClipUtils::gotoVisible(_clip, false, false);
    VipLevelPm::instance->queryVipStatus();
}

void VipBoostPanel::destroy()
{
    endCallbacks(this);
    _countdown = DestroyUtils::destroy(_countdown);
}
