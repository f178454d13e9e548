#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class PrizeQuest;

// The player's prize quests, as the first login of this run has listed them. A prize quest is a board game that is
// available for a limited time. The functions return null if there is no such quest.
class PrizeQuestPm : public Object {
    CLASS()
public:
    static inline Ref<PrizeQuestPm> instance;

    // Registers the boards and buttons of the quests, so that the artwork can contain them. Called at every start of
    // the application.
    void init();

    PROPERTY Ref<List<Ref<PrizeQuest>>> games() const { return _games; }
    Ref<PrizeQuest> getPrizeQuest(double id) const;
    Ref<PrizeQuest> getPrizeQuestByProgramName(Text programName) const;

    // Replaces the quest with the same id or, if there is none, adds it.
    void updateQuest(Ref<PrizeQuest> prizeQuest);
    PROPERTY Ref<Signal<Ref<PrizeQuest>>> updated() const { return _updated; }

private:
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);
    void showPopup(Value id);

    Ref<List<Ref<PrizeQuest>>> _games = make<List<Ref<PrizeQuest>>>();
    const Ref<Signal<Ref<PrizeQuest>>> _updated = make<Signal<Ref<PrizeQuest>>>();
};
