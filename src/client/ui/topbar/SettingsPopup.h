#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ISettingPopupModel;

// The settings: sound, language, account, help and legal pages. The server's parameters "client.privacyPolicyUrl",
// "client.termsOfUseUrl" and "client.supportEmail" contain the addresses.
class SettingsPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit SettingsPopup(Ref<ISettingPopupModel> model = nullptr);

    static Text getPakUrl();
    void closeSettingsPopup() { popupCloseRequest(); }

protected:
    void showImpl() override;

private:
    void init();
    // Calls `action` when the part of the popup with this name is clicked. Does nothing if there is no such part.
    // `testersAction` is called instead when a developer or test player keeps touching it for a while.
    void onClick(Text name, Function<void()> action, Function<void()> testersAction = nullptr);
    void showPlayerIdAndVersion();
    void onBuyButtonClicked();
    void onPrivacyPolicyButtonClicked();
    void onTermsOfUseButtonClicked();

    void refreshFacebookParts();
    void disconnect();
    void showWaiting(bool waiting);

    // ---- For developers and test players ----
    void initTestTools();
    void onHiddenButtonPressed(Text digit);

    Ref<ISettingPopupModel> _model;
    Text _presses = "";
};
