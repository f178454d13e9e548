#pragma once

#include "common/tasks/NoOpTask.h"

class MiniGameData;
class RaraClip;

class MiniGameTaskFactory : public Object {
    CLASS()
public:
    // What plays a mini-game to the player; the source says who grants it. Not built yet: the games.
    static Ref<ITask> createMiniGamePopupOrTask(
        Text /*source*/, Ref<MiniGameData>, Ref<RaraClip> /*sourceClip*/ = nullptr)
    {
        return make<NoOpTask>();
    }
};
