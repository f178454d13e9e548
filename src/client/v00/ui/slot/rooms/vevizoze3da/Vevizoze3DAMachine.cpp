/*
 * Shows a rack of dynamite that fills up over several spins and explodes, with all counts taken
 * from the server's data. The room creates the DynamiteView in init(), and the spin handler
 * reaches it through the room. A restore reads the count from the room's state, while a spin's
 * show is built from the "before", "after" and "complete" of its feature. A larger explosion may
 * come in a package that is loaded lazily.
 */
#include "v00/ui/slot/rooms/vevizoze3da/Vevizoze3DAMachine.h"

#include "common/tasks/TaskRace.h"
#include "common/utils/NumberUtils.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/slot/rooms/mechanic/MechanicEffects.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(SlotRoomManagerVevizoze3DA::record);

static constexpr const char *kSpark = "com.orvanta.vevizoze3da.DynamiteSpark",
                            *kBlast = "com.orvanta.vevizoze3da.DynamiteBlast",
                            *kGreatBlast = "com.orvanta.vevizoze3da.DynamiteMiniGame";
static constexpr int kStickMs = 180;

// ---- The rack ----

// A count that is no number only costs the show of the sticks.
static int countOf(Text sent) { return std::max(NumberUtils::parseInt(sent, 0), 0); }

// The sticks are looked up in _rack, so _rack has to stay declared before _sticks in the class.
DynamiteView::DynamiteView() : _rack(MachineRoom::stageClip("dynamiteRack")), _sticks(_rack->fishClipsByIndex("stick"))
{
    restoreState();
}

void DynamiteView::restoreState() { showCollected(countOf(MachineRoom::state()->getProperty("DynamiteCollected"))); }

void DynamiteView::showCollected(int count)
{
    // With 5 sticks in the rack, a count of 7 turns on all 5, and a count of 0 turns them all off.
    _collected = std::clamp(count, 0, capacity());
    for (int i = 0; i < capacity(); ++i)
        _sticks[i]->gotoAndStop(i < _collected ? "#On" : "#Off");
}

void DynamiteView::addStick()
{
    if (_collected == capacity())
        return;
    // _collected is also the index of the next unlit stick: at 3, "stick3" is lit and the count
    // becomes 4.
    _sticks[_collected++]->gotoAndPlay("#Light");
    SlotSoundPlayer::instance()->playSound("DynamiteStick");
}

Ref<ITask> DynamiteView::createBlastTask()
{
    auto tasks = make<TaskSequence>();
    tasks->appendMethod([] { SlotSoundPlayer::instance()->playSound(dynamiteCompleteSoundRole); });
    tasks->appendClipPlay(_rack, "#Complete");
    // Comes after the rack's own clip, so that the sticks don't vanish before it has played.
    tasks->appendMethod({this, &DynamiteView::showCollected, 0});
    // Its package comes late, or never.
    Text blast = RaraPakLibrary::containsLinkage(kGreatBlast) ? kGreatBlast : kBlast;
    // The clip was chosen when this task was built, so a package that arrives during the show is
    // first used by a later one.
    tasks->appendTask(make<ReelsEffectTask>(blast, MachineRoom::middleOf(1, 1)));
    return tasks;
}

// Reads the current spin result while it is constructed, so create it only once that result is
// there.
DynamiteFeatureTask::DynamiteFeatureTask(Ref<DynamiteView> view)
{
    auto feature = MachineRoom::state()->getCurrentSpinResult()->getGenericSpinResultFeature("Dynamite");
    // The sequence stays empty, and wantsToStart() then returns false.
    if (!view || !feature)
        return;
    int before = countOf(feature->getProperty("before"));
    appendMethod({view, &DynamiteView::showCollected, before});

    auto sticks = make<TaskSequence>();
    // With a capacity of 5, "before" 3 and "after" 7 add two sticks, each following its own delay.
    // If "after" is not above "before", none is added.
    int after = std::min(countOf(feature->getProperty("after")), view->capacity());
    for (int count = before; count < after; ++count) {
        sticks->appendFrameDelay(kStickMs);
        sticks->appendMethod({view, &DynamiteView::addStick});
    }
    auto collecting = make<TaskRace>();
    collecting->appendTask(sticks);
    for (auto cell : feature->symbolLocations)
        collecting->appendTask(make<ReelsEffectTask>(kSpark, MachineRoom::middleOf(cell->reel, cell->line)));
    // Sticks and sparks form one step, so the blast appended below is a separate step after them.
    appendTask(collecting);
    if (feature->getProperty("complete") == "true")
        appendTask(view->createBlastTask());
}

// ---- The machine ----

void Vevizoze3DARoom::init()
{
    MechanicRoom::init();
    // The view's constructor looks up clips on the stage and reads the room's state, so the base
    // class initialises the room first.
    dynamiteView = make<DynamiteView>();
}

void SlotRoomManagerVevizoze3DA::addOwnLazyAssets(Ref<RemoteAssets> assets)
{
    Text path = roomLoginResponse()->getProperty("DynamiteMiniGameUrl");
    if (!path)
        return;
    // A colon would mean a scheme or a drive letter, so such a path is refused too. A refusal is
    // only logged: createBlastTask() uses the ordinary clip as long as the large one is not in the
    // library.
    if (File::staysInside(path) && !path.contains(":"))
        assets->push(make<PakRemoteAsset>(path));
    else
        logger.error("The DynamiteMiniGameUrl is not loaded, for it is no path among the assets: {0}", path);
}

Ref<ITask> ReelsManagerVevizoze3DA::createBeforeStartSlotSpinTask()
{
    // An answer from a script replaces the whole task.
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("createBeforeStartSlotSpinTask")))
        return *replaced;
    return make<TaskSequence>("ReelsManagerVevizoze3DA.createBeforeStartSlotSpinTask.tasks");
}

static Ref<DynamiteView> dynamite() { return as<Vevizoze3DARoom>(MechanicRoom::instance)->dynamiteView; }

void RegularSpinHandlerVevizoze3DA::restoreState()
{
    MechanicSpinHandler::restoreState();
    dynamite()->restoreState();
}

Ref<ITask> RegularSpinHandlerVevizoze3DA::createFeatureTask() { return make<DynamiteFeatureTask>(dynamite()); }
