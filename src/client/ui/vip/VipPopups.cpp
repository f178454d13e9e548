/*
 * Loads the art of each VIP popup before building it. showImpl() only starts the load and passes
 * init() as the callback, and init() creates the clip and fills it from the VIP model. Each init()
 * calls createClip() first, because the later steps look up children of the popup it sets.
 */
#include "ui/vip/VipPopups.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "services/shop/PaymentType.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/vip/PlayerVipView.h"
#include "ui/vip/VipLevelUtils.h"

void VipPopupBase::createClip(Text linkageName)
{
    popup = GuiUtils::createClip(linkageName);
    setDesignOrientationAsDevice();
    popup->fishSmartButton("closeButton", {this, [this] { popupCloseRequest(); }});
}

void VipLevelPopup::showImpl()
{
    // Both paks have to contain the clip that init() creates, since it uses the same linkage name
    // with or without a boost.
    Text url = VipLevelPm::instance->hasVipBoost() ? "gpu/${brand_or_core}/application/vip-popup-boost.starpak"
                                                   : "gpu/${brand_or_core}/application/vip-popup.starpak";
    initOnRaraPakInGpu(BrandHelper::replaceVelocityStringsInUrl(url), {this, &VipLevelPopup::init});
}

void VipLevelPopup::init()
{
    createClip("com.orvanta.vip.VipLevelPopup");
    VipLevelUtils::showStatus(popup);
    popup->fishSmartButton("benefitsButton", {this, &VipLevelPopup::onBenefitsClicked});
}

void VipLevelPopup::onBenefitsClicked()
{
    // The benefits popup is opened by the callback of the close request. The callback captures
    // nothing, so it doesn't depend on this popup still existing.
    popupCloseRequest([] { make<VipLevelBenefitsPopup>()->show(); });
}

void VipLevelUpPopup::showImpl() { initOnFeatureLoaded(LazyFeature::VipLevelUpPopup, {this, &VipLevelUpPopup::init}); }

void VipLevelUpPopup::init()
{
    // Cleared only after the feature has loaded, so the notification stays due if loading never
    // gets this far.
    VipLevelPm::instance->levelUpNotificationNeeded = false;
    createClip("com.orvanta.vip.VipLevelUpPopup");
    auto level = VipLevelPm::instance->getUserCurrentVipLevel();
    VipLevelUtils::configureBadge(popup->fishRaraClip("vipLevelLogo"), false, level);
    // The welcome bonus is an amount in dollars and is converted to coins at the rate for
    // purchases.
    double coins = UserPm::instance->getCoinsForDollars(level->welcomeBonus, PaymentType::Purchase);
    ContainerUtils::updateSmartTextField(popup, "levelUpBonusLabel", NumberFormatUtils::formatNumber(coins));
    ContainerUtils::updateSmartTextField(popup, "nameLabel", level->displayName);
    make<VipLevelBenefitColumn>(popup->fishRaraClip("benefits"), level, false);
}

void VipLevelBenefitsPopup::showImpl()
{
    initOnFeatureLoaded(LazyFeature::VipBenefitsPopup, {this, &VipLevelBenefitsPopup::init});
}

void VipLevelBenefitsPopup::init()
{
    createClip("com.orvanta.vip.VipLevelBenefitsPopup");
    auto model = VipLevelPm::instance;
    auto columns = popup->fishClipsByIndex("column");
    // The art decides how many levels are compared. If it has 5 columns and the model returns 3
    // levels, columns 3 and 4 are hidden.
    auto levels = model->findLevelsToShow(columns->size());
    for (int i = 0; i < columns->size(); ++i) {
        columns[i]->setVisible(i < levels->size());
        if (i < levels->size())
            make<VipLevelBenefitColumn>(columns[i], levels[i], levels[i] == model->getUserCurrentVipLevel());
    }
}
