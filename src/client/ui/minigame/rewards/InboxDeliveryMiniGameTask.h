#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class InboxDeliveryMiniGameData;

// Tells that a gift is in the inbox. The inbox itself keeps quiet about it until this is over.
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
