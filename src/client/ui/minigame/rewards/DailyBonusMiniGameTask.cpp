#include "ui/minigame/rewards/DailyBonusMiniGameTask.h"

#include "data/dailyBonus/DailyBonusLogin.h"
#include "data/minigame/RewardMiniGameData.h"
#include "ui/dailyBonus/DailyBonusPopup.h"

void DailyBonusMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<DailyBonusMiniGameData>(data); }
Ref<MiniGameData> DailyBonusMiniGameTask::gameData() { return _data; }

void DailyBonusMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    // Without a bonus, the popup would claim one.
    if (!_data->dailyBonus)
        return dispatchComplete();
    auto popup = make<DailyBonusPopup>(_data->dailyBonus);
    popup->getCompleteSignal()->addOnce(this, &DailyBonusMiniGameTask::dispatchComplete);
    if (isGranted())
        popup->markPaid();
    _hasPopup = true;
    popup->show();
}

// Only pays the bonus if there is no popup, which pays it otherwise.
void DailyBonusMiniGameTask::grantImpl()
{
    if (!_hasPopup && _data->dailyBonus)
        addCoins(_data->dailyBonus->totalAmount);
}
