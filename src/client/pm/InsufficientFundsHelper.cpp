/*
 * Gathers the offers for one currency, queues a popup for each offer of the leading priority group
 * in a single task sequence and runs it. A static flag goes up when a popup is shown and down when
 * one completes or fails, and while it is up further calls return early.
 */
#include "pm/InsufficientFundsHelper.h"

#include "common/ApplicationRestartSignal.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "data/dynamiccontent/AssetsOfKind.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/RedshiftEventPm.h"

void InsufficientFundsHelper::showInsufficientFundsPopups(Text source, Text currencyProgramName)
{
    if (notifyAspect<"InsufficientFundsHelper.showInsufficientFundsPopups">(source, currencyProgramName) || _isOpen)
        return;
    auto offers = assetsOfKind<InsufficientFundsDynamicAsset>(
        DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::InsufficientFundsPopup),
        [&](auto& offer) { return offer.currencyProgramName == currencyProgramName; });

    auto tasks = make<TaskSequence>();
    for (auto offer : offers) {
        // Only the whole part of the priority counts: after a first offer of 5.7, one of 5.2 still
        // joins, while one of 4.9 ends the loop, and the offers behind it aren't looked at.
        if (std::floor(offer->priority) != std::floor(offers->first()->priority))
            break;
        auto popup = make<DynamicAssetPopup>(offer);
        // Only the first popup carries the analytics event, so a chain of three logs
        // "out_of_coins" once, and only when that popup really appears.
        if (tasks->isEmpty())
            popup->getShownSignal()->addOnce(popup, [source, currencyProgramName] {
                RedshiftEventPm::instance->logEvent(
                    make<RedshiftEvent>("out_of_coins")->logString(source)->logString(currencyProgramName));
            });
        popup->getShownSignal()->addOnce(&InsufficientFundsHelper::onPopupShown);
        popup->getCompleteSignal()->addOnce(&InsufficientFundsHelper::onPopupEnded);
        popup->getErrorSignal()->addOnce(&InsufficientFundsHelper::onPopupEnded);
        tasks->appendTask(popup);
    }
    tasks->execute();
}

void InsufficientFundsHelper::onPopupShown()
{
    _isOpen = true;
    // The flag is static and would otherwise stay set across a restart that interrupts an open
    // popup.
    ApplicationRestartSignal::signal()->addOnce(&InsufficientFundsHelper::onPopupEnded);
}
