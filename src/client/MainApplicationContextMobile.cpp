#include "MainApplicationContextMobile.h"

#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "runtime/Context.h"

static constinit Log logger(MainApplicationContextMobile::record);

// In this order they are made and started, as far as the program has them.
// Not built yet: those that the log names at the start.
static constexpr const char* kController = "TandivoGameControllerMobile";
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

void MainApplicationContextMobile::addClass(Ref<Class> type, Text id) { _context->add(type->newInstance(), id); }

Ref<Context> MainApplicationContextMobile::buildApplicationContext()
{
    _context = make<Context>();
    addClass(const_cast<Class*>(Class::findSimplyNamed(kController)), "tandivo");
    Text missing;
    for (auto* name : kObjects) {
        auto* type = Class::findSimplyNamed(name);
        if (type && !type->isAbstract())
            addClass(const_cast<Class*>(type));
        else
            missing = missing.isNull() ? Text(name) : missing + ", " + name;
    }
    if (!missing.isNull())
        logger.warn("The main context goes without what is not built yet: " + missing);
    notifyAspect<"">();
    _context->build();
    return std::exchange(_context, nullptr);
}
