#pragma once

#include "runtime/Runtime.h"

// The kinds of device that screens are laid out for.
class GameLayoutType : public Enum {
    CLASS()
public:
    static Constant<GameLayoutType> Phone, Tablet, Web;

    static Ref<List<Ref<GameLayoutType>>> getAllLayoutTypes() { return constantsOf<GameLayoutType>(); }
    // For the log: "WidePhone" for Phone.
    PROPERTY Text name() const;
    // For the server.
    PROPERTY Text deviceType() const;
    Text toString() const override { return name(); }
};

// How large a part of the screen shall be: a share of the stage or a length in millimetres, and within what bounds.
// NaN is "not set".
class AssetLayout : public Object {
    CLASS()
public:
    explicit AssetLayout(double fixedLengthInScale = NaN, double fixedLengthInMM = NaN, double minLengthInMM = NaN,
        double maxLengthInMM = NaN);
    static Ref<AssetLayout> fromJson(Ref<MapBase> config);

    // By what to scale something that is so many pixels of the virtual stage long now, down or across.
    double getAssetTargetScale(double lengthPx, bool vertical = true) const;
    double getAssetMinScale(double lengthPx) const;

    // For the log.
    Text assetName;
    double fixedLengthScale;
    double minLengthMM;
    PROPERTY double maxLengthMM() const { return _maxLengthMM; }

private:
    double _fixedLengthMM, _maxLengthMM;
};

class LobbyLayout : public Object {
    CLASS()
public:
    explicit LobbyLayout(Ref<AssetLayout> controlPanelLayout = nullptr);

    PROPERTY Ref<AssetLayout> controlPanelLayout() const { return _controlPanelLayout; }
    PROPERTY void setControlPanelLayout(Ref<AssetLayout> layout);

private:
    Ref<AssetLayout> _controlPanelLayout;
};

// The sizes that suit one kind of device, and which devices those are.
class GameLayout : public Object {
    CLASS()
public:
    // Of a layout that the art does not describe: the desktop's.
    static inline int MIN_DEVICE_HEIGHT_IN_MM_CONST = 0;
    static inline double MAX_SCREEN_RATIO_CONST = NaN;

    static Ref<GameLayout> fromJson(Ref<MapBase> config);

    // For how the device is held now; may be null.
    PROPERTY Ref<AssetLayout> topBarLayout() const;
    PROPERTY Ref<AssetLayout> topBarLayoutLandscape() const { return _topBarLayoutLandscape; }
    PROPERTY void setTopBarLayoutLandscape(Ref<AssetLayout> layout);
    PROPERTY Ref<AssetLayout> topBarLayoutPortrait() const { return _topBarLayoutPortrait; }
    PROPERTY void setTopBarLayoutPortrait(Ref<AssetLayout> layout);

    // The closer to its limits, the higher; below 0 it does not suit the device.
    double getLayoutMatchScore(double mmHeight, double screenRatio) const;

    Ref<LobbyLayout> lobbyLayout;
    double popupScale = NaN;
    Ref<GameLayoutType> type;
    double minDeviceHeightInMM = MIN_DEVICE_HEIGHT_IN_MM_CONST;
    double maxScreenRatio = MAX_SCREEN_RATIO_CONST;

private:
    Ref<AssetLayout> _topBarLayoutLandscape, _topBarLayoutPortrait;
};
