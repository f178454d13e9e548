#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class LingoJackpotData;
class TickupHelper;

// Counts up the prize in the clip "com.orvanta.lingojackpot.WinPopup" of the jackpot's room package, and pays it. The
// prize is paid once, however the popup is closed, and even if there is no art.
class LingoJackpotWinPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit LingoJackpotWinPopup(Ref<LingoJackpotData> jackpotData);

protected:
    void showImpl() override;
    void beforeClosePopup() override;
    void popupHidden() override;

private:
    void onCollectClicked();
    void pay();

    const Ref<LingoJackpotData> _jackpotData;
    Ref<TickupHelper> _prize;
    bool _isPaid = false;
};
