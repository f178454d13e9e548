#pragma once

#include "runtime/Runtime.h"

// The kinds of device for which screens have a layout.
class GameLayoutType : public Enum {
    CLASS()
public:
    static Constant<GameLayoutType> Phone, Tablet, Web;

    static Ref<List<Ref<GameLayoutType>>> getAllLayoutTypes() { return constantsOf<GameLayoutType>(); }
    // The name that the log uses for this kind of device, such as "WidePhone" for Phone.
    PROPERTY Text name() const;
    // The name that the server uses for this kind of device.
    PROPERTY Text deviceType() const;
    Text toString() const override { return name(); }
};

// The size of a part of the screen: a share of the stage or a length in millimetres, with optional limits. NaN means
// "not set".
class AssetLayout : public Object {
    CLASS()
public:
    explicit AssetLayout(double fixedLengthInScale = NaN, double fixedLengthInMM = NaN, double minLengthInMM = NaN,
        double maxLengthInMM = NaN);
    static Ref<AssetLayout> fromJson(Ref<MapBase> config);

    // Returns the factor by which to scale an object to give it this size. lengthPx is its current height or width on
    // the virtual stage.
    double getAssetTargetScale(double lengthPx, bool vertical = true) const;
    double getAssetMinScale(double lengthPx) const;

    // The name of the part, for the log.
    Text assetName;
    double fixedLengthScale;
    double minLengthMM;
    PROPERTY double maxLengthMM() const { return _maxLengthMM; }

private:
    double _fixedLengthMM, _maxLengthMM;
};

// The sizes of the parts of the lobby.
class LobbyLayout : public Object {
    CLASS()
public:
    explicit LobbyLayout(Ref<AssetLayout> controlPanelLayout = nullptr);

    PROPERTY Ref<AssetLayout> controlPanelLayout() const { return _controlPanelLayout; }
    PROPERTY void setControlPanelLayout(Ref<AssetLayout> layout);

private:
    Ref<AssetLayout> _controlPanelLayout;
};

// The sizes of screen parts on one kind of device, and the limits that tell whether a device is of that kind.
class GameLayout : public Object {
    CLASS()
public:
    // Default limits for a layout that isn't described by art, such as the desktop's.
    static inline int MIN_DEVICE_HEIGHT_IN_MM_CONST = 0;
    static inline double MAX_SCREEN_RATIO_CONST = NaN;

    static Ref<GameLayout> fromJson(Ref<MapBase> config);

    // The size of the top bar for the current orientation of the device, or null.
    PROPERTY Ref<AssetLayout> topBarLayout() const;
    PROPERTY Ref<AssetLayout> topBarLayoutLandscape() const { return _topBarLayoutLandscape; }
    PROPERTY void setTopBarLayoutLandscape(Ref<AssetLayout> layout);
    PROPERTY Ref<AssetLayout> topBarLayoutPortrait() const { return _topBarLayoutPortrait; }
    PROPERTY void setTopBarLayoutPortrait(Ref<AssetLayout> layout);

    // Returns how well the layout suits a device. The closer the device is to the limits, the higher the score. A
    // negative score means that the layout doesn't suit it.
    double getLayoutMatchScore(double mmHeight, double screenRatio) const;

    Ref<LobbyLayout> lobbyLayout;
    double popupScale = NaN;
    Ref<GameLayoutType> type;
    double minDeviceHeightInMM = MIN_DEVICE_HEIGHT_IN_MM_CONST;
    double maxScreenRatio = MAX_SCREEN_RATIO_CONST;

private:
    Ref<AssetLayout> _topBarLayoutLandscape, _topBarLayoutPortrait;
};
