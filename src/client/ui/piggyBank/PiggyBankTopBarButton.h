#pragma once

#include "gameBase/popups/DynamicAssetPopup.h"
#include "ui/common/ClipView.h"

class PiggyBank;

// Shows what is saved in a piggy bank. Its clip contains "valueLabel", "energyLabel", "full", and "booster" with a
// "timer" while the bank fills faster.
class PiggyBankView : public ClipView {
    CLASS()
public:
    PiggyBankView(Ref<RaraClip> clip, double piggyBankId);

protected:
    // Returns the piggy bank that is shown, or null if the player no longer has it.
    Ref<PiggyBank> bank() const;
    void refresh() override;

private:
    const double _piggyBankId;
    double _shownValue = NaN;
};

// The piggy bank's button in the top bar. Its child "button" opens the bank's popup.
class PiggyBankTopBarButton : public PiggyBankView {
    CLASS()
public:
    // Shows the bank that the clip's client property "programName" names, or else the first one. If the clip has no
    // child "button", the clip "com.orvanta.piggyBank.TopBarButton" from the bank's package is loaded into it.
    static void fromRaraClip(Ref<RaraClip> clip);

    PiggyBankTopBarButton(Ref<RaraClip> clip, double piggyBankId);

private:
    void openPopup();
};

// Offers to break a piggy bank, which has to be paid for. Uses the clip "Popup" from the bank's package.
class PiggyBankPopup : public DynamicAssetPopup {
    CLASS()
public:
    explicit PiggyBankPopup(Ref<PiggyBank> bank);
};
