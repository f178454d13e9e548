#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

// A bubble that points at a part of the screen until the player taps its "okButton". It is passed over when that part,
// or its art, is not there.
//
// Its clip, "com.orvanta.lobby.tutorial." and its name, has a "bubble" and a "pointer", which is drawn pointing down.
class LobbyHintTask : public BaseMessagePopup {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    LobbyHintTask(Text name, Text targetName);
    void showImpl() override;
    void beforeShowPopup() override { afterResize(); }
    void afterResize() override;

private:
    // Null when it can't be seen.
    Ref<DisplayObject> findTarget() const;

    const Text _linkage, _targetName;
};

class ShowLobbyPeriodicBonusHintTask : public LobbyHintTask {
    CLASS()
public:
    ShowLobbyPeriodicBonusHintTask() : LobbyHintTask("PeriodicBonusHint", "periodicBonusView") {}
};

class ShowLobbyVipButtonHintTask : public LobbyHintTask {
    CLASS()
public:
    ShowLobbyVipButtonHintTask() : LobbyHintTask("VipLobbyHint", "vipLobbyButton") {}
};

class ShowTopBarVipButtonHintTask : public LobbyHintTask {
    CLASS()
public:
    ShowTopBarVipButtonHintTask() : LobbyHintTask("VipLevelHint", "vipLevelButton") {}
};

class ShowLobbyMorePagesHintTask : public LobbyHintTask {
    CLASS()
public:
    ShowLobbyMorePagesHintTask() : LobbyHintTask("MorePagesHint", "pageDots") {}
};

class ShowPlayerProfileHintTask : public LobbyHintTask {
    CLASS()
public:
    ShowPlayerProfileHintTask() : LobbyHintTask("PlayerProfileHint", "playerProfileButton") {}
};

class ShowLobbyPrizeQuestHintTask : public LobbyHintTask {
    CLASS()
public:
    ShowLobbyPrizeQuestHintTask() : LobbyHintTask("PrizeQuestHint", "controlPanelButton_PRIZE_QUEST") {}
};
