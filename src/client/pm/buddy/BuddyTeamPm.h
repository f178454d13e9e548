#pragma once

#include "common/gui/Destroyable.h"

class ApplicationLoginResponse;
class Buddy;
class BuddyTeam;
class ITask;
class RaraClip;
class StickerAlbumPageView;

// The player's buddy teams, as the last application login has listed them. Buddies are the characters of the Mirtaz
// edition. The player plays with the first team.
class BuddyTeamPm : public Object, public virtual Destroyable {
    CLASS()
public:
    static inline Ref<BuddyTeamPm> instance;

    void init();
    void destroy() override;

    // ---- Teams and buddies. The functions return null if they find nothing ----
    PROPERTY Ref<List<Ref<BuddyTeam>>> buddyTeams() const { return _buddyTeams; }
    PROPERTY Ref<BuddyTeam> team() const;
    // Finds a team by its program name. Since teams have no program names, use null, which returns the first team.
    Ref<BuddyTeam> getBuddyTeamByProgramName(Text programName = nullptr) const;
    Ref<BuddyTeam> getBuddyTeamById(Text teamId) const;
    Ref<BuddyTeam> getBuddyTeamByBuddyId(Text buddyId) const;
    Ref<Buddy> getBuddyByProgramName(Text teamProgramName, Text buddyProgramName) const;
    Ref<Buddy> getBuddyById(Text buddyId) const;

    void updateBuddy(Ref<Buddy> buddy);
    // Adds attack cards to the buddy with this name, after the server has awarded them. If `unlocks` is true, the
    // player can use the buddy from now on.
    void addAttackCards(Text programName, int cards, bool unlocks);

    Ref<Signal<Ref<Buddy>>> buddyUpdated;
    // Dispatched when the player has closed the error popup after a failed spin.
    Ref<Signal<>> spinError;
    // Scripts dispatch these signals. With testReplaceBuddy, the room's main view shows another buddy. The other two
    // update the views of a buddy whose accessory or costume has changed.
    Ref<Signal<Ref<Buddy>>> testReplaceBuddy, buddyAccessoryUpdated, buddyCostumeSwitched;

    // ---- For test players ----
    Ref<ITask> createResetBuddyTeamTask();
    void _devHook_resetBuddyTeam();
    void _devHook_setEnergy(int amount);
    void _devHook_refillEnergy();
    // Lets the player play with this team until the next login.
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
