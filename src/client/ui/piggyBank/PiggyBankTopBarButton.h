#pragma once

#include "gameBase/popups/DynamicAssetPopup.h"
#include "ui/common/ClipView.h"

class PiggyBank;

// What is saved in a piggy bank, on any clip: "valueLabel", "energyLabel", "full", and while it fills faster a
// "booster" with a "timer".
class PiggyBankView : public ClipView {
    CLASS()
public:
    PiggyBankView(Ref<RaraClip> clip, double piggyBankId);

protected:
    // Null when the player has it no more.
    Ref<PiggyBank> bank() const;
    void refresh() override;

private:
    const double _piggyBankId;
    double _shownValue = NaN;
};

// The bank's sign, whose "button" opens its popup.
class PiggyBankTopBarButton : public PiggyBankView {
    CLASS()
public:
    // For the bank of the clip's "programName", else the first. A clip without a "button" is a holder: it gets the clip
    // "com.orvanta.piggyBank.TopBarButton" of the bank's package.
    static void fromRaraClip(Ref<RaraClip> clip);

    PiggyBankTopBarButton(Ref<RaraClip> clip, double piggyBankId);

private:
    void openPopup();
};

// Offers to break a bank: the clip "Popup" of its package, which sells as scheduled content does.
class PiggyBankPopup : public DynamicAssetPopup {
    CLASS()
public:
    explicit PiggyBankPopup(Ref<PiggyBank> bank);
};
