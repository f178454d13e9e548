#pragma once

#include "ui/topbar/TopBarEntry.h"

class SettingsPopup;

// What the settings popup asks of whoever opens it.
class ISettingPopupModel : public Interface {
    INTERFACE()
    virtual bool isUserConnectedToFacebook() = 0;
    virtual void disconnectFromFacebook() = 0;
    // For scripts.
    virtual bool isShowingRateUsPanel() = 0;
    virtual bool isShowingPayTablePanel() = 0;
    // Closes the popup first.
    virtual void connectToFaceBook(Ref<SettingsPopup> settingsPopup) = 0;
    virtual void onContactSupportClicked() = 0;
};

class SettingsButton : public TopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    // Opens a mail to the support in the system's mail program.
    void onContactSupportClickedOnWeb();
};

// The one that opens the settings, on every platform.
class SettingsButtonMobile : public SettingsButton, public virtual ISettingPopupModel {
    CLASS()
public:
    void handleClick() override;

    bool isUserConnectedToFacebook() override;
    void disconnectFromFacebook() override;
    bool isShowingRateUsPanel() override { return true; }
    bool isShowingPayTablePanel() override { return false; }
    void connectToFaceBook(Ref<SettingsPopup> settingsPopup) override;
    void onContactSupportClicked() override;
};

// Where scripts find one.
class SettingsButtonHelper : public Object {
    CLASS()
public:
    static inline Ref<SettingsButton> instance;
    static Ref<SettingsButton> getInstance() { return instance; }
};
