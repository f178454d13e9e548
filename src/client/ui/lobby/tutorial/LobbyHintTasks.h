#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

class TouchHelper;

// Shows a bubble that points at a part of the screen, its target, until the player taps the target or the bubble's
// "okButton". Everything else is dark. The hint is skipped if its target or its art is missing.
//
// The name of its clip is "com.orvanta.lobby.tutorial." and the name of the hint. The clip has a "bubble", and a
// "pointer" that is drawn pointing down.
class LobbyHintTask : public BaseMessagePopup {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    // `name` is the name of the hint, and `targetName` the name of the part at which it points. If targetWorks is true,
    // a tap on the target also does what it always does. This must not open another page of the lobby.
    LobbyHintTask(Text name, Text targetName, bool targetWorks = false);
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    void popupHidden() override;
    void beforeShowPopup() override { afterResize(); }
    void afterResize() override;

private:
    // Finds the target on the screen. Returns null if it isn't visible.
    Ref<DisplayObject> findTarget() const;

    void darkenAllExcept(Rectangle target);

    const Text _linkage, _targetName;
    const bool _targetWorks;
    // Darkens everything except the target.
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
