#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class ApplicationLanguage;
class SmartButton;

// Lets the player choose one of the languages that the server offers. Languages that the popup's art has no label for
// are left out.
class LanguagePopup : public BaseMessagePopup {
    CLASS()
public:
    LanguagePopup() { _closePopupOnBackButton = true; }

protected:
    void showImpl() override;

private:
    void init();
    void listLanguages();
    void choose(Ref<ApplicationLanguage> language);
    void changeLanguage();
    void onChangeFailed(Text failure);
    void close() { popupCloseRequest(); }

    Ref<SmartButton> _closeButton;
    Ref<RaraClip> _loadingMessage;
    Ref<ApplicationLanguage> _chosen;
};
