/*
 * Keeps the payment, which grantImpl() defines, apart from the update of the bank, which has two
 * callers and a flag against repetition.
 */
#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class MiniGameData;
class PiggyBankBreakMiniGameData;

// Breaks the player's piggy bank, and pays what was saved in it.
class PiggyBankMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    // Covers a game that is closed before its sequence reaches updateBank().
    void destroy() override { updateBank(); }

protected:
    void grantImpl() override;

private:
    void pay();
    void updateBank();

    Ref<PiggyBankBreakMiniGameData> _data;
    bool _isBankUpdated = false;
};
