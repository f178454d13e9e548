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

// Builds the lobby, shows one of its pages, and removes it while the player is in a room.
class SelvinaLobbyManager : public Object, public virtual ISelvinaLobbyManager, public virtual IGameSoundMixerListener {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<SelvinaLobbyManager> instance;

    // ---- Packages ----
    virtual Ref<List<Text>> getCoreLobbyAssets();
    // Loads the packages of the lobby and the room loader to the GPU.
    virtual Ref<ITask> createCoreLobbyAssetMediaLoadTask();
    virtual Ref<ITask> createRoomLoaderRaraPakAvailablityTask();

    // ---- Showing and hiding the lobby ----
    // Builds the lobby without showing a page. handleFlowOnAppLogin() or reshowLobby() must be called next.
    virtual void initAndShow();
    // Shows the first page and the popups that greet the player. Called once, after the login.
    virtual void handleFlowOnAppLogin();
    // Shows the page that LobbyHelper::getTargetLobbyType() returns. Called when the player has left a room.
    virtual void reshowLobby();
    // Returns the popups for a player who has returned from a room.
    virtual Ref<ITask> getBackToLobbyNormalFlowTask();
    virtual void hide();
    // Removes the lobby and its packages. It can be built again afterwards.
    virtual void destroy();

    void gotoToLobby(Ref<LobbyType> targetLobbyType, bool animate) override;
    PROPERTY Ref<Signal<Ref<TaskSequence>>> loginPhase2Tasks() override { return _loginPhase2Tasks; }
    // The container with the lobby, or null if there is no lobby.
    PROPERTY Ref<Container> lobbyContainer() const;

    // ---- Music ----
    virtual void playLobbyAmbientSound();
    virtual void stopBackgroundMusic(double fadeOutSeconds = 2);
    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;

    // The page that was visible last. It keeps its value while a room is shown.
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
    void destroyLobby();
    void onLobbySoundsLoaded();
    void onLobbyTick();

    Ref<RaraClip> _lobbyContainer;
    Ref<LobbyLayoutManager> _layoutManager;
    Ref<ITask> _soundLoad;
    const Ref<Signal<Ref<TaskSequence>>> _loginPhase2Tasks = make<Signal<Ref<TaskSequence>>>();
    int _ticksUntilIdleAnimation = 2;
};
