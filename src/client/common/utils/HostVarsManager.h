#pragma once

#include "runtime/Runtime.h"

// The launch configuration: named values that determine the environment, edition, platform, server and version of the
// program, and switches for developers and testers. They come from a file that is installed with the program, then from
// the server's first response, then from the link that opened the program. Later values replace earlier ones. They are
// kept through restarts.
class HostVarsManager : public Object {
    CLASS()
public:
    // The version that the program reports to the server if it runs in a lab, an environment for developers and
    // designers. One of the labs has MINOR_SNAPSHOT_CLIENT_VERSION instead.
    static constexpr const char* TRUNK_SNAPSHOT_CLIENT_VERSION = "1000.0.0";
    static constexpr const char* MINOR_SNAPSHOT_CLIENT_VERSION = "900.0.0";

    // The device id for the login, if it isn't that of the device itself. It is the emulator's first launch argument.
    static inline Text overrideDeviceNativeId;

    // Makes this object the launch configuration, without copying it, and sets the environment and the platform from
    // its values.
    static void init(Ref<Record> parameters);
    static void addParameter(Text key, Text value) { parameters()->set(key, value); }
    // Adds values from the link that opened the program. For players, only a few harmless ones are accepted, because
    // any web page can contain such a link.
    static void addParameters(Ref<Record> params);
    // All values of the launch configuration, by name. Throws an error before init() is called.
    PROPERTY static Ref<Record> parameters();
    // Returns true if whoever sets this value could take over the player's login or choose the code that runs.
    static bool isGuarded(Text name);

    // Returns the value with this name, converted to the type. If there is no such value, returns the default.
    static Text getString(Text name, Text defaultValue = nullptr);
    static double getNumber(Text name, double defaultValue = 0);
    static bool getBoolean(Text name, bool defaultResult = false);
    // Returns the value with this name, which is a date in milliseconds since 1970. Returns NaN if it is 0.
    static double getDate(Text name, double defaultValue = NaN);
    // Returns the value with this name as it is, without converting it, or null if there is none.
    static Value getObject(Text name) { return parameters()->get(name, nullptr); }
    // Sets the value with this name to null.
    static void clearProperty(Text name);

    static Text getApplicationVersion();
    static int getApplicationVersionNumeric();
    static bool isWorkWithPrevVersion() { return getBoolean("web_work_with_prev_version"); }

    // Returns the suffix with "{x}" replaced with the number of this copy of the program, because several copies can
    // run on one machine of developers. Returns "" for players.
    static Text devSuffix(Text suffix);
    static Text getPackageName();
    static Text getLogFile() { return "log.txt" + devSuffix("_instance{x}.txt"); }
    static Text getPrevLogFile() { return "log_prev.txt" + devSuffix("_instance{x}.txt"); }

    // The URL of the folder with the assets for players. Ends with "/".
    static Text getCloudAssetsUrl();
    static Text getWebStaticLink(Text relativePath);
    static Text getCloudFileCRC(Text relativePath);

    // How long loading is delayed artificially, for developers and testers.
    static double getLazyLoadTestSeconds();

    static Text getBrand() { return getString("brand"); }
    static Text getPromotionCode();
    // Forgets the promotion code from the link that opened the program. Called when the player has received the gift,
    // or was told why there is none. Does nothing if the link contained another code. If `code` is null, forgets any
    // code.
    static void forgetPromotionCode(Text code);
    static Text getCampaignMessageId() { return getString("campaignMessageId"); }
    // The id of the player who invited this one, or NaN.
    static double getInviterId();

    static Text getAppleAppId() { return getString("apple.appId"); }
    static Text getSupersonicAppKey() { return getString("supersonic.applicationKey"); }
    static Text getChartboostAppId() { return getString("chartboost.appId"); }
    static Text getChartboostAppSignature() { return getString("chartboost.appSignature"); }
    static Text getAdmobAppId() { return getString("admob.appId"); }
    static Text getAdmobRewardedVideoAdunitId() { return getString("admob.adUnitId.videoAd"); }
    static Text getAdmobInterstitialAdunitId() { return getString("admob.adUnitId.interstitial"); }
    static Text getFlurryApiKeyAndroid() { return getString("flurry.apiKey.android"); }
    static Text getFlurryApiKeyIos() { return getString("flurry.apiKey.ios"); }
    static Text getAppsFlyerDeveloperKey() { return getString("appsFlyerDeveloperKey"); }

private:
    static inline Ref<Record> _parameters;
};
