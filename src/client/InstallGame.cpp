/*
 * Connects the engine to the game by filling the function slots of HostGame, through which the
 * engine learns the player's id, pays coins and reports failed calls. installGame() also registers
 * both class lists and the table of frame labels. The functions above it run later, when a slot is
 * called, and look up shared objects such as UserPm at that moment, so those need not exist at
 * installation.
 */
#include "InstallGame.h"

#include "GameSignals.h"
#include "HostGame.h"
#include "Platform.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "services/ErrorCodes.h"
#include "services/device/MobileWebServices.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/externalCommands/LabelRow.h"
#include "starpak/externalCommands/PlayerCommands.h"
#include "starpak/externalCommands/PopupCommands.h"
#include "starpak/externalCommands/ScreenCommands.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/PlayingOnDifferentDevicePopup.h"

Class::List engineClasses();
Class::List gameClasses();

// Pairs the label of a frame with the way to make its command: command<> is given the command's
// type, commands<> a function that works from the label. The space at the end of some labels is
// part of the text.
static constexpr LabelRow kLabels[] = {
    {"@FullScreenPopup", command<FullScreenPopupCommand>},
    {"@hide_all_behind_popup", command<FullScreenPopupCommand>},
    {"@CoinsLauncherTarget", commands<&CoinsLauncherTargetCommand::fromFrameLabel>},
    {"@AttachToComponent", commands<&AttachToComponentCommand::fromFrameLabel>},
    {"@open_popup ", command<OpenPopupCommand>},
    {"@close_popup", command<ClosePopupCommand>},
    {"@VolumeMuteToggleButton ", command<VolumeMuteToggleButtonCommand>},
    {"@open_shop", command<OpenShopPopupCommand>},
    {"@LayoutComponent", command<LayoutComponentCommand>},
    {"@app_user_profile_image ", commands<&PlayerProfileImageCommand::fromFrameLabel>},
};

// Gives an empty text as long as there is no UserPm or it has no user.
static Text playerId()
{
    auto user = UserPm::instance ? UserPm::instance->user : nullptr;
    return user ? Text::of(user->id) : "";
}

static void payCoins(double coins, Ref<RaraClip> source)
{
    // Credit the coins here first; the server's balance is asked for afterwards and arrives later.
    CoinLedger::credit(coins, {}, CoinLedger::Show::Later);
    // This function is called by scripts, which may not know which call to the server has paid the coins. So ask for
    // the balance.
    CoinLedger::askServer();
    CoinsLauncherHelper::moveCoinsToTopBar(source->fish("coinsSource"));
}

// A text of exactly 300 characters still goes to the small popup, one of 301 to the big popup.
static void showProblem(Text problem)
{
    constexpr int kMostInSmallPopup = 300;
    if (problem.length() > kMostInSmallPopup)
        DebugMessagePopup::showBigPopup(problem);
    else
        DebugMessagePopup::showSmallPopup(problem);
}

// The device service decides if there is one. Without it the platform has to do: canvas and
// Windows count as wired, the others as unknown.
static Ref<ConnectionType> connectionType()
{
    if (auto device = MobileWebServices::deviceService)
        return device->connectionType();
    return Platform::current->isCanvasOrWindows() ? ConnectionType::wired : ConnectionType::unknown;
}

// Returns whether to keep the JSON of the answer. Scripts still read the login's answer long after it has arrived.
static bool keepsJson(Ref<OrvixRPC> call) { return call->method() == "loginToApplication"; }

static void keepJson(Ref<JSONObject> json, Ref<OrvixRPCObject> data)
{
    ApplicationLoginResponse::responseJSON = json;
    ApplicationLoginResponse::response = as<ApplicationLoginResponse>(data);
}

// The result tells whether the error was dealt with here. It is true just for a player who is
// active on a different device, which has its own popup; other errors return false and show
// nothing.
static bool handleCallError(Ref<OrvixRPCError> error)
{
    if (error->errorCode != ErrorCodes::PLAYING_ON_DIFFERENT_DEVICE)
        return false;
    Log(OrvixRPC::record).error("Playing on a different newer device!");
    PlayingOnDifferentDevicePopup::showSharedInstance();
    return true;
}

static void showCallError(Ref<OrvixRPCError> error)
{
    GameSignals::instance->rpcError->dispatch(error);
    ErrorPopup::showOnGeneralError(error->errorMessage);
}

void installGame()
{
    Class::know(engineClasses());
    Class::know(gameClasses());
    ByOstrevo::addLabels(kLabels);

    auto& game = HostGame::the();
    game.isTester = &ApplicationPm::isDevModeOrTestPlayer;
    game.playerId = &playerId;
    game.payCoins = &payCoins;
    game.showProblem = &showProblem;
    game.connectionType = &connectionType;
    // The instance is looked up at every call, so calls sent while there are no GameSignals simply
    // go unannounced.
    game.callSent = [](Ref<OrvixRPC> call) {
        if (auto signals = GameSignals::instance)
            signals->callSent->dispatch(call);
    };
    game.callEnded = [](Ref<OrvixRPC> call) {
        if (auto signals = GameSignals::instance)
            signals->callEnded->dispatch(call);
    };
    game.keepsJson = &keepsJson;
    game.keepJson = &keepJson;
    game.handleCallError = &handleCallError;
    game.callFailed = &showCallError;
}
