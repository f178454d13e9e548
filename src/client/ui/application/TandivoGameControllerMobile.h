#pragma once

#include "common/geom/Dimension.h"
#include "ui/application/TandivoGameControllerBase.h"

class ApplicationPmMobile;
class AssetServerChooserPopup;
class Event;
class ExitPopup;
class IDFAService;
class MobileApplicationLoginRequestTask;
class MobileAppsFlyerService;
class MobileShopPm;
class MobileVibrationService;
class PromotionPm;
class SelvinaLobbyManagerMobile;

// The game controller on devices. Starts the services, logs in as soon as the data for the request is complete, and
// loads what the first screen needs. Then it handles events of the operating system.
class TandivoGameControllerMobile : public TandivoGameControllerBase {
    CLASS()
public:
    // The shared instance, or null until the controller has been added to the stage.
    static inline Ref<TandivoGameControllerMobile> instance;
    PROPERTY static Ref<Dimension> DESIGN_STAGE_SIZE() { return make<Dimension>(1920, 1080); }

    void afterAdded(bool firstTimeInit) override;
    Text getDeviceModel() override { return deviceModel; }
    // Shows an error popup that lets the player try again.
    virtual void onApplicationLoginSequenceError(Text errorMessage);

    // The device's operating system and model, which are sent to the server with the login.
    Text deviceOs, deviceModel;

protected:
    Ref<ITopBarView> topBarView() override;
    Ref<SelvinaLobbyManager> lobbyView() override;
    void initSignals() override;
    void connectToFacebookQuietly() override;
    void flushCacheLruData() override;

    // ---- Events of the operating system ----
    virtual void handleAppInvoke(Ref<Event> event);
    virtual void onDeactivate();
    virtual void onActivate();
    virtual void handleClosing();
    virtual void onKeyDown(Ref<Event> event);
    virtual bool isRestartRequired();

    // ---- From the login to the first screen ----
    virtual void performApplicationLoginSequence();
    virtual void continueAppLoginFlowAfterLoginResponse();

    // Deletes the package with this name from the cache. "<Unused>" deletes all packages that aren't in use.
    virtual void onDeletePakFromCacheRequest(Text pakName);
    virtual void onError2030(Text pakName);

    INJECT Ref<ApplicationPmMobile> appPm;
    INJECT Ref<MobileShopPm> shopPm;
    INJECT Ref<SelvinaLobbyManagerMobile> _lobbyView;
    INJECT Ref<MobileAppsFlyerService> appsFlyerService;
    INJECT Ref<IDFAService> idfaService;
    INJECT Ref<MobileVibrationService> mobileVibrationService;
    INJECT Ref<PromotionPm> promotionPm;
    INJECT Ref<MobileApplicationLoginRequestTask> mobileApplicationLoginRequestTask;

    // The link with which the program was started.
    Text enteredUrl;
    int deviceModelRequestTime = 0;
    bool waitingForDeviceModelCompleted = false, handleAppInvokeCompleted = false, appLoginInProcess = false;
    int appLoginErrorCount = 0;
    Ref<ExitPopup> exitPopup;
    // When the program was last deactivated, or -1 while it is active.
    int _lastDeactivationTime = -1;
    // The popup in which designers choose a server for assets, or null if it isn't open.
    Ref<AssetServerChooserPopup> _designersAssetServerChooserPopup;

private:
    void init() override;
    void destroyByContext() override;
    void sendMessage(Ref<Object> message);

    static void logFoldersAndTime();
    void initServices();
    static void initPaymentService();
    void initNativeEvents();
    void handleEmulatorInvoke(Ref<Event> event);
    static Text readEmulatorArguments();
    void parseEnteredUrl();
    void retrieveDeviceModel();
    void checkDeviceModel();
    void showDesignersAssetServerChooser();
    static void warnIfBuildIsOld();
    void checkReadinessForApplicationLoginRequest();

    void retryApplicationLogin();
    void afterLoginResponse();
    Ref<TaskSequence> createLaunchTasks();
    void onLaunchCompleted();

    static void undoDeactivation();
    void toggleExitPopup();
};
