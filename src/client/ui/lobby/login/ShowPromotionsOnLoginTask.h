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
    // Called when the server has answered the claim. `prize` is null if it has not granted one.
    void onClaimEnded(Ref<MiniGameData> prize);
    void show(Ref<ITask> task);

    const Ref<PromotionPm> _promotionPm;
};
