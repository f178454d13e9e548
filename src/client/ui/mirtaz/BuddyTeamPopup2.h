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

// The whole team: who is active, frozen and still locked, with the offer to revive the frozen ones.
class BuddyTeamPopup2 : public BaseMessagePopup {
    CLASS()
public:
    BuddyTeamPopup2();

    // As they were when it was shown.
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
    // Null for a group that was empty.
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
    // By program name, and by group.
    Ref<Map<Text, Ref<BuddyView>>> _views;
    const Ref<Map<Text, Ref<RaraClip>>> _headers = make<Map<Text, Ref<RaraClip>>>();
    Ref<RaraClip> _frozenCounter;
    Ref<BaseMessagePopup> _revivePopup;
    Ref<SmartButton> _reviveAllButton;
    // While the call is on its way.
    bool _isReviving = false;
};

// Shows the team, unless it is shown already.
class TeamShowPopupTask : public AbstractTask {
    CLASS()
public:
    // From its making until it is hidden.
    static inline Ref<BuddyTeamPopup2> popup;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
