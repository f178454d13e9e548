#pragma once

#include "common/tasks/NoOpTask.h"

class ClassInitializer;
class DisplayObject;
class FeatureViewType;
class IMiniGameTask;
class IWaitingMessage;
class MiniGameData;
class RaraClip;

// Creates the task that plays a mini-game from the server. The task completes when the game and everything that follows
// it are over. If this version of the client can't play the game, the task completes at once.
//
//     steps->appendTask(MiniGameTaskFactory::createMiniGamePopupOrTask("Payment", miniGameData));
class MiniGameTaskFactory : public Object {
    CLASS()
public:
    // Creates the task for this mini-game. `source` names the feature that awards the game. `waitingPopupHolder` can
    // contain a message that is shown while the game loads. Throws an error if the data has no view type.
    static Ref<ITask> createMiniGamePopupOrTask(
        Text source, Ref<MiniGameData> miniGameData, Ref<RaraClip> waitingPopupHolder = nullptr);
    // Creates the mini-game without a popup or executor to run it. Returns null if there is no class for this data.
    static Ref<IMiniGameTask> createMiniGameTask(Text source, Ref<MiniGameData> miniGameData);
    // Gives the player the prize without playing the game. Tasks that are created for this game later do nothing.
    static void payUnplayed(Ref<MiniGameData> miniGameData);
    // Registers the class that plays a mini-game. `fqdn` is the full name of the class of the game's data. The
    // registration survives restarts of the application.
    static void registerMiniGameTask(Text fqdn, Ref<ClassInitializer> classInitializer);
    // Returns the clip on the stage that the game's data names, or null if there is none.
    static Ref<RaraClip> fishView(Ref<MiniGameData> miniGameData);

private:
    static Ref<FeatureViewType> getFeatureType(Ref<MiniGameData> miniGameData);
    static Ref<ITask> createInHolder(Text source, Ref<IMiniGameTask> game, Ref<RaraClip> holder);
    static Ref<ITask> createOnView(Text source, Ref<IMiniGameTask> game, Ref<RaraClip> view);

    static inline Ref<Map<Text, Ref<ClassInitializer>>> _registry;
};

class MiniGameUtils : public Object {
    CLASS()
public:
    // Returns the first clip with this label in a depth-first search, or null if there is none.
    static Ref<RaraClip> findRaraClipWithFrameLabel(Ref<DisplayObject> root, Text label);
};

class WaitingMessageHelper : public Object {
    CLASS()
public:
    // Finds the clip that shows a message while a mini-game loads. This is `holder` itself, or its child with the name
    // in the data's `loadingMessageId`, or its child "waitingMessage". Returns null if none of them can show a message.
    static Ref<IWaitingMessage> fishMiniGameWaitingMessage(
        Text source, Ref<MiniGameData> miniGameData, Ref<RaraClip> holder);
};
