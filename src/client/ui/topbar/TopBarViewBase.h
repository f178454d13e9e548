#pragma once

#include "starpak/ui/RaraClip.h"
#include "ui/topbar/ITopBarView.h"

// The bar above the lobby and the rooms.
// Not built yet: all of it.
class TopBarViewBase : public Object, public virtual ITopBarView {
    CLASS()
public:
    double getGlobalBottomY() override { return 0; }
    void init() override {}
    Ref<RaraClip> view() override { return nullptr; }
    Ref<ITask> getHighlightVisibilityTask(bool) override { return nullptr; }
    Ref<IXpLevelView> getXpLevelView() override { return nullptr; }
    Ref<IUserBalanceView> getUserBalanceView() override { return nullptr; }
    void changeToRoomState() override {}
    void changeToLobbyState(Ref<LobbyType>) override {}
    Ref<RaraClip> getUserBalanceClip() override { return nullptr; }
    Ref<SmartButton> getBackToLobbyClip() override { return nullptr; }
    void changeToRoomLoadingState() override {}
    Ref<Signal<>> getPlayerProfileClickedSignal() override { return nullptr; }
    Ref<RaraClipsImageCache> profilePicturesCache() override { return nullptr; }
    void setNewMessageIndicatorPakName(Text) override {}
};
