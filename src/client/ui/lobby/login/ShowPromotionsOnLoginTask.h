#pragma once

#include "common/tasks/AbstractTask.h"

class MiniGameData;
class PromotionPm;

// Gives the player the prize for a promotion code, or explains why the code can't be used. Always completes.
class ShowPromotionsOnLoginTask : public AbstractTask {
    CLASS()
public:
    ShowPromotionsOnLoginTask();
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // The prize is null if the server has not granted it.
    void onClaimEnded(Ref<MiniGameData> prize);
    void show(Ref<ITask> task);

    const Ref<PromotionPm> _promotionPm;
};
