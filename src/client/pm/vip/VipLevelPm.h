#pragma once

#include "data/vip/VipLevel.h"

class ApplicationLoginResponseMessage;
class SpinResponse;
class UserPm;

// The player's rank in the VIP programme. It follows the VIP score in the player's record, which a boost holds still.
class VipLevelPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<VipLevelPm> instance;

    PROPERTY bool isEnabled() const { return _isEnabled; }
    bool shouldShowVipUpgradeMessage() const { return _showUpgradeMessage; }

    // ---- Levels. Null where there is none, as always with an empty table ----
    // Ascending; never null.
    PROPERTY Ref<List<Ref<VipLevel>>> levels() const { return _levels; }
    Ref<VipLevel> getUserCurrentVipLevel() const;
    Ref<VipLevel> getUserVipLevel(double vipScore) const;
    Ref<VipLevel> getLevel(int levelNumber) const;
    // The player's own and those above it; near the top, some below it too.
    Ref<List<Ref<VipLevel>>> findLevelsToShow(int columnsToShow) const;

    // ---- The score ----
    void updateScore(double vipScore);
    // The last new score was of another level. The popup that celebrates it clears this.
    bool levelUpNotificationNeeded = false;
    void dispatchVipLevelChanged();

    // ---- Boosts ----
    PROPERTY Ref<VipBoost> vipBoost() const { return _vipBoost; }
    PROPERTY bool hasVipBoost() const { return bool(_vipBoost); }
    void activateVipBoost(Ref<VipBoost> vipBoost);
    // Only the server ends a boost: whoever sees its time run out asks.
    void queryVipStatus();
    const Ref<Signal<>> vipBoostChanged = make<Signal<>>();

    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onSpinResponse(Ref<SpinResponse> spinResponse);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void onVipStatus(Ref<HashMap> status);

    INJECT Ref<UserPm> userPm;

    Ref<List<Ref<VipLevel>>> _levels = make<List<Ref<VipLevel>>>();
    bool _isEnabled = false;
    bool _showUpgradeMessage = false;
    Ref<VipBoost> _vipBoost;
};
