#pragma once

#include "common/tasks/NoOpTask.h"

class ClassInitializer;
class DisplayObject;
class FeatureViewType;
class IMiniGameTask;
class IWaitingMessage;
class MiniGameData;
class RaraClip;

// Turns whatever mini-game the server has granted into one task. That completes when the game and all that follows it
// are over, and at once when this version can't play it.
//
//     steps->appendTask(MiniGameTaskFactory::createMiniGamePopupOrTask("Payment", miniGameData));
class MiniGameTaskFactory : public Object {
    CLASS()
public:
    // The source says who grants it; the holder may show that it loads. A record without a view type is an error.
    static Ref<ITask> createMiniGamePopupOrTask(
        Text source, Ref<MiniGameData> miniGameData, Ref<RaraClip> waitingPopupHolder = nullptr);
    // The kind alone, without a host; null when there is none for the record.
    static Ref<IMiniGameTask> createMiniGameTask(Text source, Ref<MiniGameData> miniGameData);
    // Gives the player its prize without showing it. Whoever asks for its task afterwards gets one that does nothing.
    static void payUnplayed(Ref<MiniGameData> miniGameData);
    // By the full name of the record's class. It stays through restarts.
    static void registerMiniGameTask(Text fqdn, Ref<ClassInitializer> classInitializer);
    // The clip on the stage in or on which the game is played; null when there is none.
    static Ref<RaraClip> fishView(Ref<MiniGameData> miniGameData);

private:
    static Ref<FeatureViewType> getFeatureType(Ref<MiniGameData> miniGameData);
    static Ref<ITask> createInHolder(Text source, Ref<IMiniGameTask> kind, Ref<RaraClip> holder);
    static Ref<ITask> createOnView(Text source, Ref<IMiniGameTask> kind, Ref<RaraClip> view);

    static inline Ref<Map<Text, Ref<ClassInitializer>>> _registry;
};

class MiniGameUtils : public Object {
    CLASS()
public:
    // The first one, depth first; null when there is none.
    static Ref<RaraClip> findRaraClipWithFrameLabel(Ref<DisplayObject> root, Text label);
};

class WaitingMessageHelper : public Object {
    CLASS()
public:
    // The holder if it can show the waiting, else its child that is named by the record's loading message or
    // "waitingMessage"; null without one.
    static Ref<IWaitingMessage> fishMiniGameWaitingMessage(
        Text source, Ref<MiniGameData> miniGameData, Ref<RaraClip> holder);
};
