#pragma once

#include "common/tasks/AbstractTask.h"

class MiniGameData;
class PromotionPm;

// Gives the player what his promotion code is worth, or tells him why it is worth nothing. It always completes.
class ShowPromotionsOnLoginTask : public AbstractTask {
    CLASS()
public:
    ShowPromotionsOnLoginTask();
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // Without a prize when the server has not granted it.
    void onClaimEnded(Ref<MiniGameData> prize);
    void show(Ref<ITask> task);

    const Ref<PromotionPm> _promotionPm;
};
