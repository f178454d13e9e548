#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class InboxDeliveryMiniGameData;

// Announces a gift in the inbox. Until this is over, the inbox doesn't show its own notification.
class InboxDeliveryMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void destroy() override;

protected:
    void grantImpl() override;

private:
    void updateInbox();
    void showMultiplier();
    void showBet();
    void finish();

    Ref<InboxDeliveryMiniGameData> _data;
};
