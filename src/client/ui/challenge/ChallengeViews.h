#pragma once

#include "common/tasks/TaskSequence.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "ui/application/layout/VisualAsset.h"

class ChallengeData;
class CountdownTimer;

// Shows a challenge in any clip. The clip may have the children "descriptionLabel", "progressLabel", "progressBar",
// "prizeLabel", "endTimeLabel", "completed" and "openButton", and the rows "goal0", "goal1" and so on, which show one
// goal each with the same children.
class NewChallengeView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates the view for a clip with the frame label "@Init ChallengeView". Its client property "programName" names
    // the challenge.
    static void initByRaraClipProgramName(Ref<RaraClip> clip);

    explicit NewChallengeView(Ref<ChallengeData> challenge) : _challenge(std::move(challenge)) {}
    // Connects the view to a clip and a challenge. If beforeCompletionFlow is true, a goal that was just completed is
    // still shown as the current one.
    void init(Ref<RaraClip> clip, Ref<ChallengeData> challenge, bool opensPopup, bool beforeCompletionFlow);
    void update(Ref<ChallengeData> challenge, bool beforeCompletionFlow);
    void destroy() override;
    PROPERTY double challengeId() const;

    bool destroysWhenRemoved = false;

private:
    void openPopup();

    Ref<ChallengeData> _challenge;
    Ref<RaraClip> _clip;
    Ref<CountdownTimer> _countdown;
};

// The two ways to use a ChallengeProgressPopup: it only shows the goals, or it celebrates a goal that was just
// completed.
class ChallengeProgressPopupMode : public Enum {
    CLASS()
public:
    static Constant<ChallengeProgressPopupMode> Static, PlayGoalCompletion;
};

// Shows the goals of a challenge. If a goal was just completed, its prizes follow.
class ChallengeProgressPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit ChallengeProgressPopup(Ref<ChallengeProgressPopupMode> mode, Ref<ChallengeData> challenge = nullptr);

    // The challenge to show and its package. If challengeData is null, the popup shows the challenge with challengeId.
    // If pakUrl is null, the challenge says which package to use.
    Ref<ChallengeData> challengeData;
    double challengeId = 0;
    Text pakUrl;

protected:
    void showImpl() override;
    // Awards the prizes before the task completes, even if the popup couldn't be shown.
    void dispatchComplete() override;

private:
    void init();

    const Ref<ChallengeProgressPopupMode> _mode;
};

// Shows the goals of a challenge when the player opens it.
class NewChallengePopup : public ChallengeProgressPopup {
    CLASS()
public:
    explicit NewChallengePopup(Ref<ChallengeData> challenge);
};

// Updates the views of a challenge and celebrates a goal that was completed. Does nothing if this data was already
// processed.
class NewChallengeUpdateTask : public TaskSequence {
    CLASS()
public:
    explicit NewChallengeUpdateTask(Ref<ChallengeData> challenge);
};

// Shows what a spin has changed in the room's challenges.
class ChallengeTask : public TaskSequence {
    CLASS()
public:
    ChallengeTask();
    // Appends the steps that show a challenge's new state. `source` names the feature that has changed it; if the prize
    // is a mini-game, it receives this name.
    static void appendUpdate(Ref<TaskSequence> tasks, Ref<ChallengeData> challenge, Text source);
};

// Shows the challenges of the current screen as indicators in the feature bars (the columns at the sides of the
// screen), as soon as their packages are loaded.
class ChallengeIndicators : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> clip) override;
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;
    // Refreshes the challenges of the screen that was built last.
    static void refreshCurrent();

protected:
    virtual bool isOfLobby() const { return false; }

private:
    void refresh();
    void removeExpired();
    void addIndicator(double challengeId);
    void removeIndicators();
    Ref<List<Ref<ChallengeData>>> challenges() const;

    static inline Ref<ChallengeIndicators> _current;
    Ref<List<Text>> _viewIds = make<List<Text>>();
    Ref<Dictionary> _views = make<Dictionary>();
    // Load the packages of the indicators.
    Ref<List<Ref<ITask>>> _loads = make<List<Ref<ITask>>>();
};

// Shows the indicators of a slot room's challenges.
class ChallengeViewManager : public ChallengeIndicators {
    CLASS()
};

// Shows the indicators of the lobby's challenges.
class ChallengeLobbyView : public ChallengeIndicators {
    CLASS()
public:
    // getPakUrl() returns the package of the running challenge with the highest priority. Both functions return null if
    // no challenge is running.
    static Text getPakUrl();
    static Ref<ChallengeLobbyView> getChallengeLobbyViewNewOrOld();

protected:
    bool isOfLobby() const override { return true; }
};

// Shows the indicators of the challenges again each time the top bar gets a new clip, because its feature bars are then
// new, too.
class ChallengeTopBarView : public Object, public virtual Destroyable {
    CLASS()
public:
    void processTopBar(Ref<RaraClip>) { ChallengeIndicators::refreshCurrent(); }
    void destroy() override {}
};
