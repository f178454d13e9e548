#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ISettingPopupModel;

// Sound, language, account, help and the legal pages. The server's parameters "client.privacyPolicyUrl",
// "client.termsOfUseUrl" and "client.supportEmail" say where those are.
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
    // The part may be missing. The second function is for a long touch of developers and test players.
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
