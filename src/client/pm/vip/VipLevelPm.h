#pragma once

#include "data/vip/VipLevel.h"

class ApplicationLoginResponseMessage;
class BasicUser;
class SpinResponse;
class UserPm;

// The player's level in the VIP programme, which depends on the VIP score in the player's data. During a VIP boost,
// which gives the player a higher VIP score for a limited time, the score doesn't change.
class VipLevelPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<VipLevelPm> instance;

    PROPERTY bool isEnabled() const { return _isEnabled; }
    bool shouldShowVipUpgradeMessage() const { return _showUpgradeMessage; }

    // ---- Levels. The functions return null if there is no such level ----
    // All VIP levels in ascending order. Never null.
    PROPERTY Ref<List<Ref<VipLevel>>> levels() const { return _levels; }
    Ref<VipLevel> getUserCurrentVipLevel() const;
    Ref<VipLevel> getUserVipLevel(double vipScore) const;
    Ref<VipLevel> getLevel(int levelNumber) const;
    // Returns the player's level and those above it. If there are too few above it, lower ones are included.
    Ref<List<Ref<VipLevel>>> findLevelsToShow(int columnsToShow) const;

    // ---- The score ----
    void updateScore(double vipScore);
    // Takes over the score from an answer of the server, except during a boost. Does nothing for null, or if a later
    // call has changed the score.
    void takeScoreOf(Ref<BasicUser> player);
    // Whether the score has led to another level that wasn't celebrated yet. The popup that celebrates the new level
    // sets this to false.
    bool levelUpNotificationNeeded = false;
    void dispatchVipLevelChanged();

    // ---- Boosts ----
    PROPERTY Ref<VipBoost> vipBoost() const { return _vipBoost; }
    PROPERTY bool hasVipBoost() const { return bool(_vipBoost); }
    void activateVipBoost(Ref<VipBoost> vipBoost);
    // Asks the server whether the player's VIP boost is still active, and again until the server has ended it. Must be
    // called when the time of the boost has run out, because the client doesn't know the player's own score.
    void queryVipStatus();
    const Ref<Signal<>> vipBoostChanged = make<Signal<>>();

    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onSpinResponse(Ref<SpinResponse> spinResponse);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    void onVipStatus(Ref<HashMap> status);

    INJECT Ref<UserPm> userPm;

    Ref<List<Ref<VipLevel>>> _levels = make<List<Ref<VipLevel>>>();
    // The `CallTimes::sent` of the last call that has changed the score.
    int _scoreCall = 0;
    bool _isEnabled = false;
    bool _showUpgradeMessage = false;
    Ref<VipBoost> _vipBoost;
    unsigned _queryTimer = 0;
};
