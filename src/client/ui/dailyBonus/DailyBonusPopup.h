#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DailyBonusClaimResponse;

// Shows the days of the daily bonus, and pays today's coins however the popup is closed.
//
// Its clip is "com.orvanta.dailybonus.DailyBonusPopup", with a "totalLabel" and a "collectButton". The calendar and the
// table of VIP levels in the clip request their content themselves.
class DailyBonusPopup : public BaseMessagePopup {
    CLASS()
public:
    // `claimResponse` is the server's answer to the claim of the bonus. If it is null, the popup claims the bonus of
    // the login first, and isn't shown if that fails.
    explicit DailyBonusPopup(Ref<DailyBonusClaimResponse> claimResponse);
    // Tells the popup that the bonus has already been credited.
    void markPaid() { _isPaid = true; }

    // Fills the clips "day0", "day1" and so on, which have "dayLabel", "amountLabel" and the labels "#Past", "#Today"
    // and "#Future".
    static void processCalendarDays(Ref<RaraClip> clip, Ref<DailyBonusClaimResponse> claimResponse);
    // Fills the clips "level0", "level1" and so on, which have "nameLabel", "factorLabel" and the labels "#Current" and
    // "#Other".
    static void processVipTable(Ref<RaraClip> clip);

protected:
    void showImpl() override;
    void dispatchComplete() override;

private:
    void claim(Ref<Signal<>> done);
    void init();
    void collect();
    void payOut(bool isShown);

    Ref<DailyBonusClaimResponse> _response;
    bool _isPaid = false, _isOver = false;
};
