/*
 * Turns a table of package files into features, one for each screen, popup or effect, and keeps
 * just the files that suit this brand and platform. init() builds a feature from each row of
 * kTable, and the constructor filters the files and registers the feature in the shared list _all.
 * After the login response, initAfterLoginResponse() resolves the URLs of the registered features
 * and then applies overrides to single files. init() must run first, because it creates _all,
 * which the constructor and that later step use.
 */
#include "ui/application/lazy/LazyFeature.h"

#include "Brand.h"
#include "GameProperties.h"
#include "Platform.h"
#include "common/utils/CollectionUtils.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/BrandHelper.h"

static constinit Log logger(LazyFeature::record);

// Stays unexpanded in the URLs that urlOf() builds. initAfterLoginResponse() also searches for
// exactly this text in overridden URLs, so both uses must stay the same.
static constexpr const char* kFolder = "${brand_or_core}";

namespace {
enum class For { All, Mobile, Desktop };
// The path below "gpu/${brand_or_core}/", without ".starpak".
struct PackageFile {
    const char* name;
    // With the defaults, a row can give just a name for a file that has no platform or brand
    // restriction.
    For platforms = For::All;
    // If true, urlOf() excludes the file for Brand::Mirtaz; other brands still get it.
    bool notMirtaz = false;
};
struct Row {
    // The address of the static field that init() fills. An address is a constant, so the table
    // can be constexpr although the features are created at run time.
    Ref<LazyFeature>* feature;
    // Appears in logs and errors, and can differ from the field's name: ServerTesting is called
    // "Test" here.
    const char* name;
    // An initializer_list only refers to its elements. They live as long as kTable, but a copy of
    // a local Row would refer to dead elements once that local is gone.
    std::initializer_list<PackageFile> files;
};
using F = LazyFeature;
// The order of the rows becomes the order of the features in _all. A file may stand in several
// rows, and each row then gets its own FeatureUrl for it. Lobby, for example, lists seven files,
// of which a mobile client keeps four and a desktop client five.
constexpr Row kTable[] = {
    {&F::General, "General",
        {{"application/commons"}, {"application/brand-commons"}, {"lobby/lobby-sounds", For::Mobile, true},
            {"lobby/lobby-sounds-web", For::Desktop}, {"lobby/back-to-lobby${web_if_exists}", For::All, true},
            {"slot-skins/level-up", For::All, true}}},
    {&F::TopBar, "TopBar", {{"lobby/top-bar-landscape", For::Mobile}, {"lobby/top-bar-landscape-web", For::Desktop}}},
    {&F::Lobby, "Lobby",
        {{"lobby/lobby-main", For::Mobile}, {"lobby/lobby-main-web", For::Desktop},
            {"lobby/lobby-control-panel", For::Mobile}, {"lobby/lobby-control-panel-web", For::Desktop},
            {"lobby/lobby-symbols"}, {"lobby/lobby-symbols-coming-soon"},
            {"lobby/lobby-symbols-particles", For::Desktop}}},
    {&F::Lobby_Mirtaz, "Lobby_Mirtaz", {{"lobby/lobby-main"}, {"lobby/lobby-control-panel"}}},
    {&F::LobbyTutorial, "LobbyTutorial", {{"lobby/lobby-tutorial${web_if_exists}"}}},
    {&F::RoomLoader, "RoomLoader", {{"lobby/room-loader${web_if_exists}"}}},
    {&F::ServerTesting, "Test", {{"application/server-test"}}},
    {&F::SlotRoomLeaderboard, "SlotRoomLeaderboard", {{"application/orvix-leaderboard"}}},
    {&F::SlotLeaderboardEndedPopup, "SlotLeaderboardEndedPopup", {{"application/orvix-leaderboard-ended-popup"}}},
    {&F::SlotLeaderboardResultPopup, "SlotLeaderboardResultPopup",
        {{"application/orvix-leaderboard-result-popup"}, {"application/tournament-sounds"}}},
    {&F::SlotLeaderboardListPopup, "SlotLeaderboardListPopup", {{"application/orvix-leaderboard-list-popup"}}},
    {&F::SlotLeaderboardDataPopup, "SlotLeaderboardDataPopup", {{"application/orvix-leaderboard-data-popup"}}},
    {&F::TournamentGameView, "TournamentGameView",
        {{"application/tournament-game-view"}, {"application/tournament-sounds"},
            {"application/orvix-matches-booster"}}},
    {&F::TournamentJoinPopup, "TournamentJoinPopup",
        {{"application/tournament-join-popup"}, {"application/tournament-sounds"}}},
    {&F::TournamentEndedPopup, "TournamentEndedPopup",
        {{"application/tournament-ended-popup"}, {"application/tournament-sounds"}}},
    {&F::TournamentHistoryPopup, "TournamentHistoryPopup",
        {{"application/tournament-history-popup"}, {"application/tournament-sounds"}}},
    {&F::TournamentLeaderboardPopup, "TournamentLeaderboardPopup",
        {{"application/tournament-leaderboard-popup"}, {"application/tournament-sounds"}}},
    {&F::OrvixMatchesInvitationPopup, "OrvixMatchesInvitationPopup", {{"application/orvix-matches-invitation-popup"}}},
    {&F::OrvixMatchesInviteFriendPopup, "OrvixMatchesInviteFriendPopup",
        {{"application/orvix-matches-invite-friends-popup"}}},
    {&F::OrvixMatchesDuringMatch, "OrvixMatchesDuringMatch",
        {{"application/orvix-matches-booster"}, {"application/orvix-matches-during-match"}}},
    {&F::OrvixMatchesEndedPopup, "OrvixMatchesEndedPopup", {{"application/orvix-matches-ended-popup"}}},
    {&F::OrvixMatchesNotification_MatchEnded, "OrvixMatchesNotification_MatchEnded",
        {{"application/orvix-matches-notification-match-ended"}}},
    {&F::OrvixMatchesNotification_FriendMatchInvitation, "OrvixMatchesNotification_FriendMatchInvitation",
        {{"application/orvix-matches-notification-friend-match-invitation"}}},
    {&F::PurchaseProcessPopup, "PurchaseProcessPopup", {{"application/purchase-process-popup"}}},
    {&F::PurchaseSuccessPopup, "PurchaseSuccessPopup", {{"application/purchase-success-popup"}}},
    {&F::VideoAdAvailabilityPopup, "VideoAdAvailabilityPopup", {{"application/video-ad-availability-popup"}}},
    {&F::DoubleUp, "DoubleUp", {{"application/double-up"}, {"application/double-up-sounds"}}},
    {&F::GiftsPopup, "GiftsPopup", {{"application/gifts-popup"}}},
    {&F::TextureViewerPopup, "TextureViewerPopup", {{"application/texture-viewer-popup"}}},
    {&F::DemoHookPopup, "DemoHookPopup", {{"application/demo-hook-popup"}}},
    {&F::RateUsPopup, "RateUsPopup", {{"application/rate-us-popup"}}},
    {&F::EmailCapturePopup, "EmailCapturePopup", {{"application/email-capture-popup"}}},
    {&F::PromotionPopups, "PromotionPopups", {{"application/promotion-popup"}}},
    {&F::VipPopup, "VipPopup", {{"application/vip-popup"}}},
    {&F::VipLevelUpPopup, "VipLevelUpPopup", {{"application/vip-levelup-popup"}}},
    {&F::VipBenefitsPopup, "VipBenefitsPopup", {{"application/vip-benefits-popup"}}},
    {&F::ExitPopup, "ExitPopup", {{"application/exit-popup"}}},
    {&F::YesNoPopup, "YesNoPopup", {{"application/yesno-popup"}}},
    {&F::FacebookConnectPopup, "FacebookConnectPopup", {{"application/facebook/facebook-connect-popup"}}},
    {&F::FacebookSuccessPopup, "FacebookSuccessPopup", {{"application/facebook/facebook-success-popup"}}},
    {&F::AppleSuccessPopup, "AppleSuccessPopup", {{"application/apple/apple-success-popup"}}},
    {&F::FacebookErrorPopup, "FacebookErrorPopup", {{"application/facebook/facebook-error-popup"}}},
    {&F::AppleErrorPopup, "AppleErrorPopup", {{"application/apple/apple-error-popup"}}},
    {&F::FacebookLikePopup, "WebFacebookLikePopup", {{"application/facebook-like-popup"}}},
    {&F::LobbyLazySounds, "LobbyLazySounds",
        {{"lobby/lobby-sounds2", For::Mobile, true}, {"lobby/lobby-sounds2-web", For::Desktop}}},
    {&F::ParticleTester, "ParticleTester", {{"application/particles-tester"}}},
};
} // namespace

// For "lobby/lobby-symbols" the URL is "gpu/${brand_or_core}/lobby/lobby-symbols.starpak".
// Restrictions are only recorded here; the LazyFeature constructor applies them.
static Ref<FeatureUrl> urlOf(const PackageFile& file)
{
    // The first operand must be a Text, because C++ can't add two character pointers.
    auto url = make<FeatureUrl>(Text("gpu/") + kFolder + "/" + file.name + ".starpak");
    if (file.platforms != For::All)
        url->onlyForPlatforms(file.platforms == For::Mobile ? Platform::getMobile() : Platform::getCanvasOrWindows());
    return file.notMirtaz ? url->excludeBrand(Brand::Mirtaz) : url;
}

void LazyFeature::init()
{
    // Must come before the loop, because the constructor pushes onto this list. A repeated call
    // would start an empty list, so features registered earlier by create() or forUrl() would no
    // longer be resolved or overridden.
    _all = make<List<Ref<LazyFeature>>>();
    // The static field is set even if no file of the row suits this client. Such a feature isn't
    // null, but its list is empty and it is missing from _all.
    for (auto& row : kTable) {
        auto urls = make<List<Ref<FeatureUrl>>>();
        for (auto& file : row.files)
            urls->push(urlOf(file));
        *row.feature = make<LazyFeature>(row.name, urls);
    }
}

LazyFeature::LazyFeature(Text name, Ref<List<Ref<FeatureUrl>>> featureUrls) : _name(std::move(name))
{
    // Both tests must pass: "lobby/lobby-sounds" is dropped for Mirtaz even on a mobile platform.
    // The brand is read now, so it has to be known before features are created. The results go
    // into the feature's own list, and the caller's list stays unchanged.
    for (Ref<FeatureUrl> url : featureUrls)
        if (url->supportCurrentPlatform() && !url->isBrandExcluded(GameProperties::getBrand()))
            _featureUrls->push(url);
    // There is nothing to resolve or override in a feature without files. Registered features
    // aren't taken out again, and duplicates aren't detected, so each create() or forUrl() call
    // with a suitable file lengthens the list.
    if (!_featureUrls->isEmpty())
        _all->push(this);
}

// Uses the same constructor as the table's rows, so unsuitable files are dropped here, too. A
// feature created after initAfterLoginResponse() has run misses the resolving and the overrides
// done there.
Ref<LazyFeature> LazyFeature::create(Text name, Value stringOrCollection)
{
    return make<LazyFeature>(name, FeatureUrl::toVector(CollectionUtils::toStringVector(stringOrCollection)));
}

// If the URL doesn't suit this client, the feature is empty and its featureUrl() throws.
Ref<LazyFeature> LazyFeature::forUrl(Text name, Text url)
{
    return make<LazyFeature>(name, FeatureUrl::toVectorSingle(url));
}

// Returns whether any feature has this file.
static bool overrideFile(const Ref<List<Ref<LazyFeature>>>& features, const Text& path, const Text& overridingUrl)
{
    // The search continues after a hit, because features hold separate FeatureUrl objects for a
    // shared file. An override of "application/tournament-sounds" has to reach six features of the
    // table.
    bool found = false;
    for (Ref<LazyFeature> feature : features)
        if (auto url = feature->getFeatureUrl(path)) {
            logger.info("Overriding Feature '{0}' URLs ({1})", feature->name(), path);
            url->setOverridingUrl(overridingUrl);
            found = true;
        }
    return found;
}

void LazyFeature::initAfterLoginResponse()
{
    // Must be finished before the overrides are applied: overrideFile() finds files by comparing
    // URLs, and it is given paths with a real folder in place of the placeholder.
    for (Ref<LazyFeature> feature : _all)
        for (Ref<FeatureUrl> file : feature->_featureUrls)
            file->resolve();

    for (Ref<DynamicAsset> any : DynamicAssetsPm::instance->getDynamicAssets()) {
        // The cast gives null for other kinds of dynamic assets, which are skipped.
        auto asset = as<StaticAssetOverrideDynamicAsset>(any);
        if (!asset)
            continue;
        Text overridden = asset->overriddenStaticAssetUrl;
        logger.debug("Static Asset Override - {0} - overridden asset={1}  ;   overriding url ={2}", asset->name,
            overridden, asset->url);
        // Without the placeholder, the two replacements below would change nothing and search for
        // the same path twice.
        if (overridden.isNull() || asset->url.isNull() || !overridden.contains(kFolder))
            continue;
        // If the program name is "abc", "gpu/${brand_or_core}/application/vip-popup.starpak" is
        // first sought as "gpu/brand/abc/application/vip-popup.starpak", then as
        // "gpu/core/application/vip-popup.starpak".
        Text ofBrand = "brand/" + GameProperties::getBrand()->lowerCasedProgramName();
        // The core path is tried only if no feature has the brand's file. If neither is found, the
        // override has no effect; this includes files that the constructor dropped as unsuitable.
        if (!overrideFile(_all, overridden.replace(kFolder, ofBrand), asset->url))
            overrideFile(_all, overridden.replace(kFolder, "core"), asset->url);
    }
}

// This package has no row in kTable, so its placeholder is replaced on each call instead of in
// initAfterLoginResponse().
Text LazyFeature::getPlayerProfilePopupPakUrl()
{
    return BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/application/player-profile-popup.starpak");
}

// What counts is the number of files left after filtering. TopBar has two in the table but one on
// a mobile client, so this works; DoubleUp keeps both of its files and throws.
Ref<FeatureUrl> LazyFeature::featureUrl()
{
    if (_featureUrls->size() > 1)
        throw Error("Feature " + _name + " has more than 1 pakUrl!");
    // This happens, for example, with LobbyLazySounds on a mobile Mirtaz client: one file excludes
    // the brand and the other the platform.
    if (_featureUrls->isEmpty())
        throw Error("Feature " + _name + " has no pakUrl on this platform");
    return _featureUrls->first();
}

Ref<List<Text>> LazyFeature::urlsAsStrings()
{
    // Holds the URLs as they are now; later changes to a file's URL don't reach this list.
    auto urls = make<List<Text>>();
    for (Ref<FeatureUrl> file : _featureUrls)
        urls->push(file->url);
    return urls;
}

// The comparison is exact, and no placeholder is replaced in the argument. With duplicates, the
// first file is returned.
Ref<FeatureUrl> LazyFeature::getFeatureUrl(Text url)
{
    for (Ref<FeatureUrl> file : _featureUrls)
        if (file->url == url)
            return file;
    return nullptr;
}

bool LazyFeature::isMediaLoaded()
{
    // Any state other than InRAM counts as not loaded. For a feature without files the result is
    // true, because all_of holds for an empty range.
    return std::ranges::all_of(_featureUrls->items(),
        [](auto& file) { return RaraPakLibrary::getLibraryMediaState(file->url) == RaraPakMediaState::InRAM; });
}
