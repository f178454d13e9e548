#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

class TouchHelper;

// A bubble that points at a part of the screen, its target, until the player taps the target or the bubble's
// "okButton". All else is dark. The hint is skipped when its target or its art is not there.
//
// Its clip, "com.orvanta.lobby.tutorial." and its name, has a "bubble" and a "pointer", which is drawn pointing down.
class LobbyHintTask : public BaseMessagePopup {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    // A tap on a target that works does what it always does. It must not lead away from the lobby's page.
    LobbyHintTask(Text name, Text targetName, bool targetWorks = false);
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    void popupHidden() override;
    void beforeShowPopup() override { afterResize(); }
    void afterResize() override;

private:
    // Null when it can't be seen.
    Ref<DisplayObject> findTarget() const;

    void lightUp(Rectangle target);

    const Text _linkage, _targetName;
    const bool _targetWorks;
    // Darkens all but the target.
    const Ref<Container> _shade = make<Container>();
    // An invisible layer over the target that receives its touches.
    const Ref<Canvas> _cover = make<Canvas>();
    Ref<TouchHelper> _targetTouches;
};

class ShowLobbyPeriodicBonusHintTask : public LobbyHintTask {
    CLASS()
public:
    ShowLobbyPeriodicBonusHintTask() : LobbyHintTask("PeriodicBonusHint", "periodicBonusView", true) {}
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
