#pragma once

#include "ui/topbar/TopBarEntry.h"

class SettingsPopup;

// The functions that the settings popup calls on the object that opens it.
class ISettingPopupModel : public Interface {
    INTERFACE()
    virtual bool isUserConnectedToFacebook() = 0;
    virtual void disconnectFromFacebook() = 0;
    // Return whether the settings show the panel for rating the game, and the one for the pay table. Only scripts call
    // these two functions.
    virtual bool isShowingRateUsPanel() = 0;
    virtual bool isShowingPayTablePanel() = 0;
    // Closes the popup, and then lets the player connect the game with an account of the social network.
    virtual void connectToFaceBook(Ref<SettingsPopup> settingsPopup) = 0;
    virtual void onContactSupportClicked() = 0;
};

// Base class of the settings button. SettingsButtonMobile adds what a click does.
class SettingsButton : public TopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    // Opens a mail to the support in the system's mail program.
    void onContactSupportClickedOnWeb();
};

// The button that opens the settings. Despite its name, it is used on every platform.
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

// Gives scripts access to a settings button.
class SettingsButtonHelper : public Object {
    CLASS()
public:
    static inline Ref<SettingsButton> instance;
    static Ref<SettingsButton> getInstance() { return instance; }
};
