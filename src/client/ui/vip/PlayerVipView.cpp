/*
 * Fills clips with VIP data: a column with the benefits of one level, and a view of the player's
 * own status. PlayerVipView fills its clip at once, then follows level-ups and payments while the
 * clip is on the stage. Its buttons act on the popup around the clip, if there is one.
 */
#include "ui/vip/PlayerVipView.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/vip/VipLevel.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/topbar/ITopBarView.h"
#include "ui/vip/VipLevelUtils.h"
#include "ui/vip/VipPopups.h"

static Text grouped(double number) { return NumberFormatUtils::formatNumber(number); }

// ---- VipLevelBenefitColumn ----

VipLevelBenefitColumn::VipLevelBenefitColumn(Ref<RaraClip> clip, Ref<VipLevel> level, bool highlighted)
{
    // Pairs the name of a text field with the member that it shows, so another factor needs just
    // one more row.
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
    // Factors are rounded to two decimals: 1.257 becomes 126 after the multiplication and is shown
    // as ×1.26.
    for (auto [name, factor] : kFactors)
        ContainerUtils::updateSmartTextField(clip, name, "×" + Text::of(std::round((*level).*factor * 100) / 100));
    ContainerUtils::updateSmartTextField(clip, "dailyGiftLabel", grouped(level->dailyGiftCoinsAmount));
    ContainerUtils::updateSmartTextField(clip, "nameLabel", level->displayName);
    ContainerUtils::setVisible(clip, "highlight", highlighted);
    VipLevelUtils::configureBadge(clip->fishRaraClip("badge"), false, level);
}

// ---- PlayerVipView ----

PlayerVipView::PlayerVipView(Ref<RaraClip> clip) : _clip(clip)
{
    refresh();
    // The same method serves both events, with true bound for entering the stage and false for
    // leaving it.
    StageHelper::listenToStage(clip, {this, &PlayerVipView::listen, true}, {this, &PlayerVipView::listen, false});
}

void PlayerVipView::listen(bool listen)
{
    // Adding and removing go through one lambda, so both use the same signals and the same
    // callback. A signal added to just one side would keep calling refresh() off the stage or
    // never call it.
    auto follow = [&](auto signal) {
        listen ? signal->add(this, &PlayerVipView::refresh) : signal->remove(this, &PlayerVipView::refresh);
    };
    follow(GameSignals::instance->leveledUp);
    follow(GameSignals::instance->paymentFlowEnded);
}

void PlayerVipView::refresh()
{
    VipLevelUtils::showStatus(_clip);
    auto next = VipLevelUtils::nextLevel();
    VipLevelUtils::configureBadge(_clip->fishRaraClip("nextVipLevelLogo"), false, next);
    _clip->fishSmartButton("closeButton", {this, &PlayerVipView::onCloseClicked});
    if (auto benefits = _clip->fishSmartButton("benefitsButton"))
        benefits->clicked()->add(this, &PlayerVipView::onBenefitsClicked);

    // Without a next level, this is empty and the labels below are cleared, so no text from an
    // earlier refresh remains.
    Text remain = next ? grouped(VipLevelUtils::pointsLeft()) : "";
    for (auto name : {"pointsLeftLabel", "pointsLeftLabel2"}) {
        // The first two labels get the points and the level's name as named parameters, while
        // "pointsLeftLabel3" gets the bare number.
        if (next)
            ContainerUtils::updateSmartTextFieldWithVelocityParams(_clip, name,
                make<Record>(std::initializer_list<Record::Entry>{{"remain", remain}, {"next", next->displayName}}));
        else
            ContainerUtils::updateSmartTextField(_clip, name, "");
    }
    ContainerUtils::updateSmartTextField(_clip, "pointsLeftLabel3", remain);
    // The image cache belongs to the top bar, so the profile picture is left alone if there is no
    // top bar.
    if (auto topBar = TopBarViewHelper::getInstance())
        topBar->profilePicturesCache()->setOrLoad(
            _clip->fishRaraClip("profileImage"), UserPm::instance->user->imageUrl);
}

void PlayerVipView::onCloseClicked()
{
    // In a clip that isn't part of a popup, the button does nothing.
    if (auto popup = BaseMessagePopup::getPopup(_clip))
        popup->popupCloseRequest();
}

void PlayerVipView::onBenefitsClicked()
{
    Function<void()> showBenefits = +[] { make<VipLevelBenefitsPopup>()->show(); };
    auto popup = BaseMessagePopup::getPopup(_clip);
    // Outside a popup, the benefits open at once. A visible popup gets the function with its close
    // request. If the popup is no longer visible, the click is ignored, so it can't open the
    // benefits a second time.
    if (!popup)
        showBenefits();
    else if (popup->popupVisible())
        popup->popupCloseRequest(showBenefits);
}
