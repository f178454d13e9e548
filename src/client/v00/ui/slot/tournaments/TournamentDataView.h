#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "ui/contests/ContestRows.h"
#include "v00/ui/slot/matches/IMatchBoosterTarget.h"
#include "v00/ui/slot/tournaments/ContestPanel.h"

class ITextField;
class SlotMachineSpinRequestMessage;
class SlotRoomTournamentPm;
class TournamentData;

// A row of the panel, which also counts the spins that its player has left.
class TournamentDataEntryView : public ContestRowView {
    CLASS()
public:
    TournamentDataEntryView(int index, Ref<RaraClip> clip);

    // The place that it stands in.
    int index;
    // The second is the same player as shown before. Null clears the row.
    void updateEntry(Ref<TournamentPlayer> player, Ref<TournamentPlayer> previous);

    PROPERTY Ref<TickupHelper> spinsLeftLabel() const { return _spinsLeftLabel; }
    PROPERTY Ref<RaraClip> spinsLeftLabelMC() const;
    PROPERTY Ref<DisplayObject> boosterParticlesTarget() const;

private:
    const Ref<TickupHelper> _spinsLeftLabel;
};

// From the player's row as it is shown to the player's newest standing.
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
    // Of what only a spin of the player's own changes.
    PROPERTY bool comesFromSpin() const { return scoreChange != 0 || spinsLeftChange != 0; }
    Text toString() const override;
};

// The leaders of a tournament and the player, beside the reels. The player's own figures change only when the reels
// have told them.
class TournamentDataView : public ContestPanel, public virtual IComponentHolder, public virtual IMatchBoosterTarget {
    CLASS()
public:
    void init();
    void prepareForTournament();
    void destroy() override;
    PROPERTY Ref<RaraClip> component() override { return _mainSprite; }

    // ---- A booster's prize flies to the player's row; without one, to the panel ----
    void onTargetAnimationStarting() override;
    Ref<DisplayObject> getBoosterParticlesTarget() override;
    Ref<TaskSequence> getIncreaseSpinsLeftTask(int deltaSpins) override;
    void onTargetAnimationEnded() override;

private:
    void createLeaderBoardEntries();
    // Null when no row shows the player.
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
    // Why the rows must not be touched just now; null while they may.
    Text _isAppUserAnimationsRunning;
    // As shown.
    Ref<TournamentData> _data;
    Ref<SlotRoomTournamentPm> _slotRoomTournamentPm;
};
