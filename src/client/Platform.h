#pragma once

#include "ClientType.h"

#undef ANDROID // Android's tools define it beside __ANDROID__.

// The kind of device that the program runs on. The emulator is the program for Android phones, running on a developer's
// computer.
class Platform : public Enum {
    CLASS()
public:
    static Constant<Platform> WEB, ANDROID, IOS, EMULATOR, WINDOWS;

    // The platform of this process; null if the launch configuration names none.
    static inline Ref<Platform> current;
    static void initByFromPlatformName(Text name) { current = fromString(name); }
    static Ref<Platform> fromString(Text name) { return constantNamed<Platform>(name); }

    PROPERTY Text displayName() const;
    // The platform's name in the file names of packages with compressed textures.
    PROPERTY Text ctexPlatform() const;

    bool isCanvas() const { return is(WEB); }
    bool isCanvasOrWindows() const { return isCanvas() || isWindows(); }
    bool isMobile() const { return isAndroidOrIos() || isEmulator(); }
    bool isMobileOrWindows() const { return isMobile() || isWindows(); }
    bool isAndroidOrIos() const { return isAndroid() || isIOS(); }
    bool isAndroid() const { return is(ANDROID); }
    bool isIOS() const { return is(IOS); }
    bool isEmulator() const { return is(EMULATOR); }
    bool isEmulatorOrWindows() const { return isEmulator() || isWindows(); }
    bool isWindows() const { return is(WINDOWS); }

    // The kind of client that the server is told. A Windows program has the screens of the web, but the server treats
    // it as a mobile client.
    Ref<ClientType> getServerClientType() const { return isCanvas() ? ClientType::Web : ClientType::Mobile; }
    Ref<ClientType> getDesignClientType() const { return isCanvasOrWindows() ? ClientType::Web : ClientType::Mobile; }

    // These functions return the platforms of a kind, in a new list that the caller may change. "Canvas" is the game on
    // a web page.
    static Ref<List<Ref<Platform>>> getCanvas();
    static Ref<List<Ref<Platform>>> getCanvasOrWindows();
    static Ref<List<Ref<Platform>>> getMobile();
    static Ref<List<Ref<Platform>>> getMobileOrWindows();

private:
    bool is(Ref<Platform> other) const { return other == this; }
};
