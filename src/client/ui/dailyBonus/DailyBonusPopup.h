#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DailyBonusClaimResponse;

// Shows the days on which the player has come, and pays today's coins however it is closed.
//
// Its clip is "com.orvanta.dailybonus.DailyBonusPopup", with a "totalLabel" and a "collectButton"; the calendar and the
// table of the VIP levels in it ask for their content themselves.
class DailyBonusPopup : public BaseMessagePopup {
    CLASS()
public:
    // Without an answer it claims the bonus of the login first. When that fails, it is not shown.
    explicit DailyBonusPopup(Ref<DailyBonusClaimResponse> claimResponse);
    // The bonus has been credited already.
    void markPaid() { _isPaid = true; }

    // "day0", "day1" ... with "dayLabel", "amountLabel" and the frames "#Past", "#Today" and "#Future".
    static void processCalendarDays(Ref<RaraClip> clip, Ref<DailyBonusClaimResponse> claimResponse);
    // "level0", "level1" ... with "nameLabel", "factorLabel" and the frames "#Current" and "#Other".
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
