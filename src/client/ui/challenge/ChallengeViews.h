#pragma once

#include "common/tasks/TaskSequence.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "ui/application/layout/VisualAsset.h"

class ChallengeData;
class CountdownTimer;

// Shows a challenge on any clip, by the children that it has: "descriptionLabel", "progressLabel", "progressBar",
// "prizeLabel", "endTimeLabel", "completed", "openButton", and the rows "goal0" ... with the same for each goal.
class NewChallengeView : public Object, public virtual Destroyable {
    CLASS()
public:
    // For "@Init ChallengeView" on a clip with the client property "programName".
    static void initByRaraClipProgramName(Ref<RaraClip> clip);

    explicit NewChallengeView(Ref<ChallengeData> challenge) : _challenge(std::move(challenge)) {}
    // Before the completion flow, a goal that was completed just now is still the one that is shown.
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

class ChallengeProgressPopupMode : public Enum {
    CLASS()
public:
    static Constant<ChallengeProgressPopupMode> Static, PlayGoalCompletion;
};

// The goals of a challenge. A completion is followed by the prizes that it brings.
class ChallengeProgressPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit ChallengeProgressPopup(Ref<ChallengeProgressPopupMode> mode, Ref<ChallengeData> challenge = nullptr);

    // Without a record it takes the model's of the id, and without a package the record's.
    Ref<ChallengeData> challengeData;
    double challengeId = 0;
    Text pakUrl;

protected:
    void showImpl() override;
    // The prizes come first, also when the popup could not be shown.
    void dispatchComplete() override;

private:
    void init();

    const Ref<ChallengeProgressPopupMode> _mode;
};

class NewChallengePopup : public ChallengeProgressPopup {
    CLASS()
public:
    explicit NewChallengePopup(Ref<ChallengeData> challenge);
};

// Brings the views of a challenge up to date, and celebrates a goal that is completed. Once for each record.
class NewChallengeUpdateTask : public TaskSequence {
    CLASS()
public:
    explicit NewChallengeUpdateTask(Ref<ChallengeData> challenge);
};

// What a spin has done for the room's challenges.
class ChallengeTask : public TaskSequence {
    CLASS()
public:
    ChallengeTask();
    // The source tells a mini-game who grants it.
    static void appendUpdate(Ref<TaskSequence> tasks, Ref<ChallengeData> challenge, Text source);
};

// Puts the signs of a screen's challenges into the feature bars, when their packages have come.
class ChallengeIndicators : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> clip) override;
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;
    // Of the screen that was built last.
    static void refreshCurrent();

protected:
    virtual bool isOfLobby() const { return false; }

private:
    void refresh();
    void removeExpired();
    void putUp(double challengeId);
    void takeDown();
    Ref<List<Ref<ChallengeData>>> challenges() const;

    static inline Ref<ChallengeIndicators> _current;
    Ref<List<Text>> _viewIds = make<List<Text>>();
    Ref<Dictionary> _views = make<Dictionary>();
};

class ChallengeViewManager : public ChallengeIndicators {
    CLASS()
};

class ChallengeLobbyView : public ChallengeIndicators {
    CLASS()
public:
    // Of the running challenge with the highest priority. Both are null without one.
    static Text getPakUrl();
    static Ref<ChallengeLobbyView> getChallengeLobbyViewNewOrOld();

protected:
    bool isOfLobby() const override { return true; }
};

// The feature bars end with the top bar's clip: a new one gets the signs again.
class ChallengeTopBarView : public Object, public virtual Destroyable {
    CLASS()
public:
    void processTopBar(Ref<RaraClip>) { ChallengeIndicators::refreshCurrent(); }
    void destroy() override {}
};
