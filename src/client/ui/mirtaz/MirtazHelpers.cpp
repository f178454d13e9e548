/*
 * Builds invitation texts, caches clips, lets energy fly to the bottom bar and measures
 * animations. The helpers don't call one another. What they remember lives in static members or a
 * single shared instance, so callers that use the same cache name, phase name or frame counter
 * share one state. Measurements work in pairs: logStart() keeps a clock reading that logEnd()
 * turns into an event, and start() begins a count that setOnNumber9() turns into a rate.
 */
#include "ui/mirtaz/MirtazHelpers.h"
#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "common/gui/StageHelper.h"
#include "common/gui/tomahawk/CoinsLauncher.h"
#include "common/gui/tomahawk/CoinsLauncherConfiguration.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/buddy/BuddyOffers.h"
#include "data/redshift/RedshiftEvent.h"
#include "platform/clock/Clock.h"
#include "platform/display/DisplayObject.h"
#include "pm/BulkRedshiftEventSender.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/mirtaz/bottomBar/MirtazBottomBarView.h"
#include "ui/topbar/SideBar.h"
#include "ui/topbar/SideBarEntry.h"

// ---- Links ----

Text MirtazOneLinkHelper::createMirtazOneLinkParams(Text buddyProgramName, Text event)
{
    // Every part ends with "#", so the next one can follow directly: inviter 42, event "gift" and
    // buddy "Rex" give "#inviterid=42#event=gift#buddy=Rex#".
    Text params = Text("#inviterid=") + UserPm::instance->user->id + "#event=" + event + "#";
    return buddyProgramName ? params + "buddy=" + buddyProgramName + "#" : params;
}

void MirtazOneLinkHelper::performInviteRequest()
{
    auto offer = inviteFriend();
    NavigateToUrlHelper::navigate("share:" + (offer && offer->message ? offer->message : Text("{inviteUrl}")));
}

Ref<InviteFriend> MirtazOneLinkHelper::inviteFriend()
{
    auto login = ApplicationPm::instance->applicationLoginResponse();
    return login ? login->getAppendixValue("inviteFriend").as<InviteFriend>() : nullptr;
}

Ref<List<Ref<SideBarEntry>>> MirtazSideBarHelper::getSideBarEntries() { return SideBar::createEntries(); }

Ref<RaraClipsImageCache> MirtazImageCaches::named(Text name, int size)
{
    // The map and its restart handler are created together. The handler sets _caches to null
    // before it destroys the caches, so the next call starts with a new map and registers a new
    // handler.
    if (!_caches) {
        _caches = make<Map<Text, Ref<RaraClipsImageCache>>>();
        ApplicationRestartHelper::onNextRestart([] {
            for (auto cache : std::exchange(_caches, nullptr)->values())
                cache->destroy();
        });
    }
    // `size` counts only when a cache is created: a later call with the same name and another size
    // gets the existing cache.
    if (auto cache = _caches->get(name); !cache || cache->isDestroyed())
        _caches->set(name, make<RaraClipsImageCache>(name, size, size));
    return _caches->get(name);
}

// ---- Energy ----

void EnergyLauncherHelper::moveToBottom(Ref<DisplayObject> sourceClip, int energy)
{
    constexpr int kMostPieces = 20;
    if (!sourceClip || !Brand::Mirtaz->isActive() || !MirtazBottomBarView::instance)
        return;
    auto configuration = createDefaultTopBarCoinsLauncher(sourceClip);
    // With 7 energy, 7 pieces start in a single frame; with 500, only 20 do.
    if (energy != -1) {
        configuration->emitter->frames = 1;
        configuration->emitter->objectsPerFrame = std::min(energy, kMostPieces);
    }
    make<CoinsLauncher>(sourceClip, MirtazBottomBarView::instance->energyFlyingTarget(), configuration)->execute();
}

Ref<CoinsLauncherConfiguration> EnergyLauncherHelper::createDefaultTopBarCoinsLauncher(Ref<DisplayObject> source)
{
    auto clip = as<RaraClip>(source);
    auto name = clip ? clip->getClientProperty("_energyLauncher_configurationClassName").to<Text>() : Text();
    return CoinsLauncherHelper::fromClass(name ? name : Text("Mirtaz_Default_Energy_Launcher"), source);
}

// ---- Analytics ----

Ref<MirtazRedshiftEventsHelper> MirtazRedshiftEventsHelper::instance()
{
    if (!_instance)
        _instance = make<MirtazRedshiftEventsHelper>();
    return _instance;
}

void MirtazRedshiftEventsHelper::logStart(Text name, Value) { _began->set(name, Clock::the().milliseconds()); }

void MirtazRedshiftEventsHelper::logEnd(Text name)
{
    // Removing the entry below makes a second logEnd() for the same phase end here, so a phase is
    // reported once per start.
    if (!_began->has(name))
        return;
    auto event = make<RedshiftEvent>(name)->logNumber(Clock::the().milliseconds() - _began->get(name));
    _began->remove(name);
    BulkRedshiftEventSender::instance()->logEvent(event);
}

void LevelUpFpsHelper::start()
{
    _began = Clock::the().milliseconds();
    _frames = 0;
    StageHelper::stage()->addEventListener("enterFrame", &LevelUpFpsHelper::countFrame);
}

void LevelUpFpsHelper::stop()
{
    StageHelper::stage()->removeEventListener("enterFrame", &LevelUpFpsHelper::countFrame);
}

void LevelUpFpsHelper::setOnNumber9(Ref<RedshiftEvent> event)
{
    // Without elapsed time there is no rate, and number9 stays as it was. 90 frames in 1500 ms
    // give 60. Call this before stop(): afterwards the frames stand still while the time runs on,
    // and the rate sinks.
    if (int time = Clock::the().milliseconds() - _began; time > 0)
        event->number9 = std::round(_frames * 1000. / time);
}

double MirtazSpinProperties::stopSpeedFactor()
{
    // Any other text, "0" included, gives the regular factor 1.
    return HOOKED_STOP_SPEED == "1" ? 2 : HOOKED_STOP_SPEED == "2" ? 0.5 : HOOKED_STOP_SPEED == "3" ? 0.25 : 1;
}
