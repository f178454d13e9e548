#pragma once

#include "common/sound/GameSoundMixer.h"
#include "common/tasks/ITask.h"
#include "services/lobby/SelvinaLobbyManagerService.h"
#include "ui/lobby/LobbyType.h"

class Container;
class HappyHourPm;
class ITopBarView;
class LobbyLayoutManager;
class LobbyMainStage;
class LobbyPm;
class PromotionPm;
class RaraClip;
class SoundDefinition;
class TournamentTrackingPm;
class UserPm;
class VipLevelPm;

// Builds the lobby, shows one of its pages and takes it away again while the player is in a room.
class SelvinaLobbyManager : public Object, public virtual ISelvinaLobbyManager, public virtual IGameSoundMixerListener {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<SelvinaLobbyManager> instance;

    // ---- What it needs ----
    virtual Ref<List<Text>> getCoreLobbyAssets();
    // Brings the packages of the lobby and the room loader to the GPU.
    virtual Ref<ITask> createCoreLobbyAssetMediaLoadTask();
    virtual Ref<ITask> createRoomLoaderRaraPakAvailablityTask();

    // ---- Coming and going ----
    // Without a page: one of the next two follows.
    virtual void initAndShow();
    // Once after the login: the first page, and all that greets the player.
    virtual void handleFlowOnAppLogin();
    // After a room: goes to the page that LobbyHelper says.
    virtual void reshowLobby();
    // What greets the player who is back from a room.
    virtual Ref<ITask> getBackToLobbyNormalFlowTask();
    virtual void hide();
    // With its packages. The manager can build it again.
    virtual void destroy();

    void gotoToLobby(Ref<LobbyType> targetLobbyType, bool animate) override;
    PROPERTY Ref<Signal<Ref<TaskSequence>>> loginPhase2Tasks() override { return _loginPhase2Tasks; }
    // Null while no lobby is built.
    PROPERTY Ref<Container> lobbyContainer() const;

    // ---- Its music ----
    virtual void playLobbyAmbientSound();
    virtual void stopBackgroundMusic(double fadeOutSeconds = 2);
    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;

    // It outlasts the lobby while a room is shown.
    static inline Ref<LobbyType> lastVisibleLobby;
    Ref<LobbyType> currentVisibleLobby;
    bool showedLobbyTutorialMode = false;
    Ref<LobbyMainStage> lobbyMainStage;

    INJECT Ref<LobbyPm> lobbyPm;
    INJECT Ref<UserPm> userPm;
    INJECT Ref<HappyHourPm> happyHourPm;
    INJECT Ref<PromotionPm> promotionPm;
    INJECT Ref<TournamentTrackingPm> tournamentTrackingPm;
    INJECT Ref<VipLevelPm> vipLevelPm;
    INJECT Ref<ITopBarView> topBarView;

protected:
    ON_INIT virtual void init();
    ON_DESTROY virtual void destroyByContext();
    virtual Ref<LobbyMainStage> createLobbyMainStage() = 0;
    virtual void addLobbyToStage() = 0;
    virtual Ref<SoundDefinition> getAmbientSound();
    void onMatchPopupShown();
    void onMatchPopupHidden();

private:
    void initMainStage();
    void takeApart();
    void onLobbySoundsLoaded();
    void onLobbyTick();

    Ref<RaraClip> _lobbyContainer;
    Ref<LobbyLayoutManager> _layoutManager;
    const Ref<Signal<Ref<TaskSequence>>> _loginPhase2Tasks = make<Signal<Ref<TaskSequence>>>();
    int _ticksUntilIdleAnimation = 2;
};
