#pragma once

#include "common/gui/Destroyable.h"

class ApplicationLoginResponse;
class Buddy;
class BuddyTeam;
class ITask;
class RaraClip;
class StickerAlbumPageView;

// The player's buddy teams, as the last application login told them. The first one is played with.
class BuddyTeamPm : public Object, public virtual Destroyable {
    CLASS()
public:
    static inline Ref<BuddyTeamPm> instance;

    void init();
    void destroy() override;

    // ---- What is not found is null ----
    PROPERTY Ref<List<Ref<BuddyTeam>>> buddyTeams() const { return _buddyTeams; }
    PROPERTY Ref<BuddyTeam> team() const;
    // Teams have no program names: only null finds one, the first.
    Ref<BuddyTeam> getBuddyTeamByProgramName(Text programName = nullptr) const;
    Ref<BuddyTeam> getBuddyTeamById(Text teamId) const;
    Ref<BuddyTeam> getBuddyTeamByBuddyId(Text buddyId) const;
    Ref<Buddy> getBuddyByProgramName(Text teamProgramName, Text buddyProgramName) const;
    Ref<Buddy> getBuddyById(Text buddyId) const;

    void updateBuddy(Ref<Buddy> buddy);
    // Cards that the server has awarded to a buddy, which may have unlocked it.
    void addAttackCards(Text programName, int cards, bool unlocks);

    Ref<Signal<Ref<Buddy>>> buddyUpdated;
    // The player has closed the error popup of a failed spin.
    Ref<Signal<>> spinError;
    // Told by scripts; the views of that buddy draw it anew, and the room's main view takes the replacing one.
    Ref<Signal<Ref<Buddy>>> testReplaceBuddy, buddyAccessoryUpdated, buddyCostumeSwitched;

    // ---- For test players ----
    Ref<ITask> createResetBuddyTeamTask();
    void _devHook_resetBuddyTeam();
    void _devHook_setEnergy(int amount);
    void _devHook_refillEnergy();
    // Until the next login.
    void changeTeam(Ref<BuddyTeam> chosen);

private:
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);
    void takeTeams(Ref<List<Ref<BuddyTeam>>> teams);
    void logTeam();
    void checkEdition();
    void showBuddyInfoPopup(Ref<RaraClip> clip);
    void showUnlockLevel(Ref<StickerAlbumPageView> pageView);

    Ref<List<Ref<BuddyTeam>>> _buddyTeams = make<List<Ref<BuddyTeam>>>();
};
