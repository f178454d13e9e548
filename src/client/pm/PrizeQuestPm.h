#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class PrizeQuest;

// The player's prize quests: those of the run's first login. What is not found is null.
class PrizeQuestPm : public Object {
    CLASS()
public:
    static inline Ref<PrizeQuestPm> instance;

    // By the modules, in each run. From then on art can ask for boards and buttons.
    void init();

    PROPERTY Ref<List<Ref<PrizeQuest>>> games() const { return _games; }
    Ref<PrizeQuest> getPrizeQuest(double id) const;
    Ref<PrizeQuest> getPrizeQuestByProgramName(Text programName) const;

    // In the place of the one of that id, else at the end.
    void updateQuest(Ref<PrizeQuest> prizeQuest);
    PROPERTY Ref<Signal<Ref<PrizeQuest>>> updated() const { return _updated; }

private:
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);
    void showPopup(Value id);

    Ref<List<Ref<PrizeQuest>>> _games = make<List<Ref<PrizeQuest>>>();
    const Ref<Signal<Ref<PrizeQuest>>> _updated = make<Signal<Ref<PrizeQuest>>>();
};
