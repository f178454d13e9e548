/*
 * Creates the long-lived objects of the application from a list of class names and puts them into
 * one context. buildApplicationContext() opens an empty context, adds the controller and then the
 * listed objects, notifies an aspect hook, builds the context and hands it over. The context is
 * held in _context just for that time, which is how addClass() reaches it.
 */
#include "MainApplicationContextMobile.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/RequiredClass.h"
#include "runtime/Context.h"

// The classes of the context's objects, in the order in which they are created and started.
static constexpr const char* kController = "TandivoGameControllerMobile";
// Classes are looked up by these names at run time, so the compiler notices neither a misspelt
// entry nor a renamed class. Move an entry only after checking which objects rely on its place in
// the order.
static constexpr const char* kObjects[] = {
    "MobileApplicationLoginRequestTask",
    "DemoHookManagerNew",
    "ServerLogger",
    "OpenGraphManager",
    "PaymentsPopupHandler",
    "PromotionCommand",
    "PromotionPm",
    "XpPromotionPm",
    "DynamicAssetsPm",
    "MiniGamePm",
    "RaraClipSharedSignalRegistry",
    "HappyHourPm",
    "RewardClubPm",
    "ShopCouponPm",
    "SelvinaLobbyManagerMobile",
    "LobbyIdleAnimationManager",
    "DataPollingService",
    "DataPollingCommand",
    "TournamentPm",
    "TournamentsButtonPm",
    "TournamentsHistoryPm",
    "TournamentTrackingPm",
    "TournamentLeaderBoardPm",
    "TournamentCommand",
    "SlotLeaderboardCommand",
    "SlotLeaderboardsHistoryPm",
    "SlotLeaderboardsPm",
    "ApplicationFireJackpotPm",
    "ProgressiveJackpotsPm",
    "SlotLeaderboardTrackingPm",
    "RaraJackpotCommand",
    "RaraJackpotTrackingPm",
    "RaraJackpotsPm",
    "BetLeaderboardPm",
    "BetLeaderboardTrackingPm",
    "PiggyBankPm",
    "ScriptPakPm",
    "AceTournamentPm",
    "CurrencyPm",
    "BonusFleetPm",
    "GameNotificationMessageService",
    "TopBarViewBase",
    "UserBalanceView",
    "LotteryCountdownTimer",
    "ShopButton",
    "UserXpView",
    "PayTableButton",
    "BackToLobbyButton",
    "SettingsButtonMobile",
    "VipPopupButton",
    "InboxPopupButton",
    "SalePopupButton",
    "PlayerProfileButton",
    "CashBackPm",
    "CashBackTopBarView",
    "ApplicationPmMobile",
    "LocalizationPm",
    "TutorialHelper",
    "UserPm",
    "InboxPm",
    "PlayerFriendsPm",
    "PlayersActivityPm",
    "LotteryPm",
    "ClientActivityPm",
    "RedshiftEventPm",
    "UserCommand",
    "VipLevelPm",
    "NewTotalBetManager",
    "LobbyPm",
    "LoggingCommand",
    "FacebookService",
    "MobileShopPm",
    "PeriodicBonusPm",
    "PeriodicBonusCommand",
    "ScheduledBonusPm",
    "MobileAppsFlyerService",
    "MobileVibrationService",
    "IDFAService",
    "MatchSignals",
    "MatchCommand",
    "MatchTrackingPm",
    "MatchInvitationPm",
    "FriendMatchInvitationPm",
    "MatchDefinitionPm",
    "ApplicationAssetActivityCommand",
    "ApplicationAssetActivityPm",
    "HiddenObjectsManager",
    "PlayerJourneyGameView",
    "RewardedVideoAppearancePm",
};

// Needs _context, so it may be called only while buildApplicationContext() is running.
void MainApplicationContextMobile::addClass(Ref<Class> type, Text id) { _context->add(type->newInstance(), id); }

Ref<Context> MainApplicationContextMobile::buildApplicationContext()
{
    _context = make<Context>();
    // OrvantaApplicationBase fetches the controller from the context by this id. The other objects
    // are added without one.
    addClass(requiredClass(kController).ref(), "tandivo");
    for (auto* name : kObjects)
        addClass(requiredClass(name).ref());
    // The list is complete here but the context isn't built yet, so this is the last point at
    // which addClass() can extend it.
    notifyAspect<"">();
    _context->build();
    // Emptying the field leaves ownership with the caller, and the builder doesn't keep a finished
    // context alive.
    return std::exchange(_context, nullptr);
}
