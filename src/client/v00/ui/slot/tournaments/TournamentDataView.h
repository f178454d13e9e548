#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "ui/contests/ContestRows.h"
#include "v00/ui/slot/matches/IMatchBoosterTarget.h"
#include "v00/ui/slot/tournaments/ContestPanel.h"

class ITextField;
class SlotMachineSpinRequestMessage;
class SlotRoomTournamentPm;
class TournamentData;

// A row of the tournament panel. It also shows how many spins the player has left.
class TournamentDataEntryView : public ContestRowView {
    CLASS()
public:
    TournamentDataEntryView(int index, Ref<RaraClip> clip);

    // The position of the row in the panel.
    int index;
    // Shows the player. `previous` is the same player's data from the last update. If `player` is null, the row is
    // cleared.
    void updateEntry(Ref<TournamentPlayer> player, Ref<TournamentPlayer> previous);

    PROPERTY Ref<TickupHelper> spinsLeftLabel() const { return _spinsLeftLabel; }
    PROPERTY Ref<RaraClip> spinsLeftLabelMC() const;
    PROPERTY Ref<DisplayObject> boosterParticlesTarget() const;

private:
    const Ref<TickupHelper> _spinsLeftLabel;
};

// The differences between the user's displayed row and latest values.
class TournamentPlayerDataChanges : public Object {
    CLASS()
public:
    TournamentPlayerDataChanges(double scoreChange, double rankChange, double spinsLeftChange)
        : scoreChange(scoreChange), rankChange(rankChange), spinsLeftChange(spinsLeftChange)
    {
    }
    const double scoreChange, rankChange, spinsLeftChange;

    PROPERTY bool anyChange() const { return scoreChange != 0 || rankChange != 0 || spinsLeftChange != 0; }
    PROPERTY bool rankImproved() const { return rankChange < 0; }
    // Returns true if a value has changed that only the player's own spins can change.
    PROPERTY bool comesFromSpin() const { return scoreChange != 0 || spinsLeftChange != 0; }
    Text toString() const override;
};

// The panel beside the reels that shows the leaders of a tournament, and the user. The user's own values are updated
// only when the result of a spin has been shown.
class TournamentDataView : public ContestPanel, public virtual IComponentHolder, public virtual IMatchBoosterTarget {
    CLASS()
public:
    void init();
    void prepareForTournament();
    void destroy() override;
    PROPERTY Ref<RaraClip> component() override { return _mainSprite; }

    // ---- The prize of a booster flies to the user's row, or to the panel if no row shows the user ----
    void onTargetAnimationStarting() override;
    Ref<DisplayObject> getBoosterParticlesTarget() override;
    Ref<TaskSequence> getIncreaseSpinsLeftTask(int deltaSpins) override;
    void onTargetAnimationEnded() override;

private:
    void createLeaderBoardEntries();
    // Returns the row that shows the user, or null if there is none.
    Ref<TournamentDataEntryView> appUserEntry() const;
    Ref<TournamentPlayerDataChanges> computeAppUserChanged() const;
    void updateLeaderBoard(Ref<TournamentData> data = nullptr);
    void moveAppUserEntryAndUpdateView(Ref<TournamentPlayer> player, Ref<TournamentData> data);
    void clearAppUserAnimationsFlag();

    void onTournamentPollingDataArrived();
    void onVisuallyUpdateAppUserData();
    void onSpinRequest(Ref<SlotMachineSpinRequestMessage>, bool isFreeSpin, bool beginsSession);
    void onTimerTick();
    void onLeaderBoardClick();

    Ref<RaraClip> _mainClip;
    const Ref<List<Ref<TournamentDataEntryView>>> _leaderBoardEntries = make<List<Ref<TournamentDataEntryView>>>();
    Ref<ITextField> _totalPlayersLabel, _timeRemainingLabel;
    const Ref<List<double>> _entryLocations = make<List<double>>();
    // Explains for the log why the rows must not be updated at the moment. Null if they may.
    Text _isAppUserAnimationsRunning;
    // The data that is currently displayed.
    Ref<TournamentData> _data;
    Ref<SlotRoomTournamentPm> _slotRoomTournamentPm;
};
