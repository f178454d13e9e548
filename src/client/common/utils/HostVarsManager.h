#pragma once

#include "runtime/Runtime.h"

// The launch configuration: named values that decide which environment, edition, platform, server and version
// the program runs as, and switches for developers and testers. The packaged file's come first, then the boot
// login's, then those of the link that opened the program; the last one counts. A restart keeps them.
class HostVarsManager : public Object {
    CLASS()
public:
    // What lab set-ups report as their version.
    static constexpr const char* TRUNK_SNAPSHOT_CLIENT_VERSION = "1000.0.0";
    static constexpr const char* MINOR_SNAPSHOT_CLIENT_VERSION = "900.0.0";

    // The emulator's first launch argument: the device id of the application login.
    static inline Text overrideDeviceNativeId;

    // Keeps the object itself, and sets the environment and the platform.
    static void init(Ref<Record> parameters);
    static void addParameter(Text key, Text value) { parameters()->set(key, value); }
    // From the link that opened the program. Outside the labs it can't choose the server, the environment, the
    // folder of the modules or the device id: any web page can hold such a link.
    static void addParameters(Ref<Record> params);
    // An error before init().
    PROPERTY static Ref<Record> parameters();
    // Whether who sets it could take the player's login, or choose the code that runs.
    static bool isGuarded(Text name);

    // A value is converted as far as it can be read, else it counts as the default. A null one has no text.
    static Text getString(Text name, Text defaultValue = nullptr);
    static double getNumber(Text name, double defaultValue = 0);
    static bool getBoolean(Text name, bool defaultResult = false);
    // Milliseconds since 1970; NaN for 0.
    static double getDate(Text name, double defaultValue = NaN);
    // The value as it is; null when there is none.
    static Value getObject(Text name) { return parameters()->get(name, nullptr); }
    // The name stays, with null.
    static void clearProperty(Text name);

    static Text getApplicationVersion();
    static int getApplicationVersionNumeric();
    static bool isWorkWithPrevVersion() { return getBoolean("web_work_with_prev_version"); }

    // Lab copies run side by side on one machine. Each puts its number in place of "{x}"; "" for players.
    static Text devSuffix(Text suffix);
    static Text getPackageName();
    static Text getLogFile() { return "log.txt" + devSuffix("_instance{x}.txt"); }
    static Text getPrevLogFile() { return "log_prev.txt" + devSuffix("_instance{x}.txt"); }

    // Where the assets of players' builds are, with the last "/".
    static Text getCloudAssetsUrl();
    static Text getWebStaticLink(Text relativePath);
    static Text getCloudFileCRC(Text relativePath);

    // How long loading pretends to take, for developers and testers.
    static double getLazyLoadTestSeconds();

    static Text getBrand() { return getString("brand"); }
    static Text getPromotionCode();
    // Once the player has got its gift, or has read why there is none. Does nothing if the link had another code;
    // without one, it forgets that of the link.
    static void forgetPromotionCode(Text code);
    static Text getCampaignMessageId() { return getString("campaignMessageId"); }
    // The player who invited this one; NaN without one.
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
