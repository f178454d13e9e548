/*
 * Keeps the newest data of each progressive jackpot by id, and fills in clips that ask for one.
 * The signal "ProgressiveJackpot_Init" makes a helper that looks up the clip's jackpot and writes
 * the prize into its label, at once or as a count. The helper reads the data only at that moment,
 * so a later update() doesn't reach a label that is already filled.
 */
#include "pm/ProgressiveJackpotsPm.h"

#include "common/gui/TickupHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"

void ProgressiveJackpotsPm::init()
{
    // Set before the signal is connected, because install() finds the jackpots through this
    // instance.
    instance = this;
    RaraClipSharedSignal::getSignal("ProgressiveJackpot_Init")->add(this, &ProgressiveJackpotsPm::onInitRequest);
}

void ProgressiveJackpotsPm::onInitRequest(Value clip)
{
    make<ProgressiveJackpotHelper>(clip.as<RaraClip>())->install();
}

void ProgressiveJackpotsPm::updateList(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots)
{
    for (auto& data : presentIn(progressiveJackpots))
        update(data);
}

void ProgressiveJackpotsPm::update(Ref<ProgressiveJackpotData> data)
{
    // Data with a known id replaces the earlier entry. Data without an id is dropped.
    if (!data->id.isNull())
        _map->set(data->id, data);
}

Ref<ProgressiveJackpotTickupProperties> ProgressiveJackpotTickupProperties::of(Ref<RaraClip> clip)
{
    if (!clip)
        return nullptr;
    auto found = make<ProgressiveJackpotTickupProperties>();
    found->tickupDuration = clip->getClientProperty("jackpotTickupDuration", 0).toNumber();
    found->startingValuePercentage = clip->getClientProperty("jackpotTickupStartingValuePercentage", 0).toNumber();
    // A missing property reads as 0 and fails this test. A duration of 3 with a fraction of 0.9
    // passes, but a fraction of 1.2 doesn't.
    bool isUsable =
        found->tickupDuration > 0 && found->startingValuePercentage > 0 && found->startingValuePercentage <= 1;
    return isUsable ? found : nullptr;
}

void ProgressiveJackpotHelper::install()
{
    auto jackpot = ProgressiveJackpotsPm::instance->getJackpot(_raraClip->getClientProperty("jackpotId").to<Text>());
    if (!jackpot) {
        ClipUtils::gotoAndStopIfExists(_raraClip, "#Unknown");
        return;
    }
    auto counting = ProgressiveJackpotTickupProperties::of(_raraClip);
    // The clip's own properties win. The parent's are tried only if the clip's are missing or out
    // of range.
    if (!counting)
        counting = ProgressiveJackpotTickupProperties::of(as<RaraClip>(_raraClip->parent()));
    auto label = as<ITextField>(_raraClip->fishSmartTextField("progressiveJackpotLabel"));
    if (!label)
        return;
    if (!counting)
        return label->setText(NumberFormatUtils::formatNumber(jackpot->prizeAmount));
    auto counter = make<TickupHelper>(label.object());
    // With a prize of 2,000,000 and a fraction of 0.9, the label counts from 1,800,000 to
    // 2,000,000.
    counter->setValue(jackpot->prizeAmount * counting->startingValuePercentage);
    counter->tickup(jackpot->prizeAmount, counting->tickupDuration);
    _raraClip->putClientProperty(TICKUP_HELPER_PROPERTY_NAME, counter);
}
