/*
 * Shows or hides the clip of a VIP boost and keeps its countdown in step with the model. The
 * constructor only subscribes to boost changes, so init() has to be called to set the first state.
 * Later changes stop the countdown, move its end or start a new one through init().
 */
#include "ui/vip/VipBoostPanel.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeSpanFormat.h"
#include "data/vip/VipLevel.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/ui/RaraClip.h"

Ref<CountdownTimer> VipBoostPanel::boostCountdown(Ref<Object> label)
{
    // Needs an existing boost, because its expiry date is read at once. Callers check for one
    // first.
    return make<CountdownTimer>(
        label, VipLevelPm::instance->vipBoost()->expiryDate, false, TimeSpanFormat::HoursMinutesSeconds);
}

VipBoostPanel::VipBoostPanel(Ref<RaraClip> clip) : _clip(clip)
{
    VipLevelPm::instance->vipBoostChanged->add(this, &VipBoostPanel::onVipBoostChanged);
}

void VipBoostPanel::init()
{
    auto boost = VipLevelPm::instance->vipBoost();
    _clip->setVisible(boost && TimeSpan::computeTimeLeftUntilDate(boost->expiryDate));
    if (!_clip->visible())
        return;
    ClipUtils::gotoVisible(_clip, true, true);
    _countdown = boostCountdown(_clip->fishSmartTextField("timeLeftLabel"));
    _countdown->completeSignal()->addOnce(this, &VipBoostPanel::onCountdownComplete);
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
    // Forgetting the finished countdown lets the next boost go through init(), which shows the
    // clip again, instead of moving the end of a countdown that is over.
    _countdown = nullptr;
    ClipUtils::gotoVisible(_clip, false, false);
    VipLevelPm::instance->queryVipStatus();
}

void VipBoostPanel::destroy()
{
    endCallbacks(this);
    _countdown = DestroyUtils::destroy(_countdown);
}
