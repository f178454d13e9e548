#pragma once

#include "common/tasks/AbstractTask.h"
#include "gameBase/popups/BaseMessagePopup.h"

class Buddy;
class BuddyTeam;
class BuddyView;
class EntryScrollPane;
class ExecutionContext;
class ITask;
class RaraClip;
class RaraClipListModel;
class SmartButton;

// Shows the whole team, grouped into active, frozen and locked buddies, and offers to revive the frozen ones.
class BuddyTeamPopup2 : public BaseMessagePopup {
    CLASS()
public:
    BuddyTeamPopup2();

    // The team and its buddies as they were when the popup was opened.
    PROPERTY Ref<BuddyTeam> team() const { return _team; }
    PROPERTY Ref<List<Ref<Buddy>>> mirtaz() const { return _mirtaz; }
    PROPERTY Ref<EntryScrollPane> entryScrollPane() const { return _pane; }

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void init();
    void addGroup(Text group, Ref<List<Ref<Buddy>>> buddies);
    void updateDailyBonus();
    void scrollTo(Text group);
    // Returns a task that scrolls to this group. Returns null if the group was empty when the popup was opened.
    Ref<ITask> createScrollTask(Text group);

    void showRevivePopup();
    void fillReviveEntry(Ref<RaraClip> entry, Ref<Buddy> buddy);
    void reviveAll();
    void onRevived(double price, Ref<List<Ref<Buddy>>> revived);
    void revive(Ref<Buddy> buddy);
    void allowRevive();

    Ref<BuddyTeam> _team;
    Ref<List<Ref<Buddy>>> _mirtaz;
    Ref<EntryScrollPane> _pane;
    Ref<RaraClipListModel> _clips;
    // The view of each buddy, by the buddy's `programName`.
    Ref<Map<Text, Ref<BuddyView>>> _views;
    // The headers of the groups "Active", "Frozen" and "Locked".
    const Ref<Map<Text, Ref<RaraClip>>> _headers = make<Map<Text, Ref<RaraClip>>>();
    Ref<RaraClip> _frozenCounter;
    Ref<BaseMessagePopup> _revivePopup;
    Ref<SmartButton> _reviveAllButton;
    // Whether frozen buddies are being revived. While this is true, the player can't revive others.
    bool _isReviving = false;
};

// Opens the team popup, unless it is open already.
class TeamShowPopupTask : public AbstractTask {
    CLASS()
public:
    // The team popup from its creation until it is hidden, otherwise null.
    static inline Ref<BuddyTeamPopup2> popup;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
