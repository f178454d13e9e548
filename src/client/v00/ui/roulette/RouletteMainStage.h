#pragma once

#include "common/gui/Destroyable.h"
#include "ui/rooms/IRoomMainStage.h"

class RaraClip;
class RepeatBetPromptPanel;
class RoomDynamicAssetView;
class RouletteBetControlPanel;
class RouletteBoard;
class RouletteChangeBetLevelButton;
class RouletteDevDataArea;
class RouletteInformationBar;
class RoulettePlayerBetArea;
class RoulettePlayersView;
class RouletteResultHistoryPanel;
class RouletteTotalBetPanel;

class IRouletteMainStage : public virtual Destroyable, public virtual IRoomMainStage {
    INTERFACE()
    virtual void processClip(Ref<RaraClip> clip) = 0;
    PROPERTY virtual Ref<RaraClip> mainMC() = 0;
    PROPERTY virtual Ref<RoulettePlayersView> playersView() = 0;
    PROPERTY virtual Ref<RouletteBetControlPanel> controlPanel() = 0;
    PROPERTY virtual Ref<RouletteBoard> rouletteBoard() = 0;
    PROPERTY virtual Ref<RouletteDevDataArea> devDataArea() = 0;
    UNLISTED Object* object() const override = 0;
};

// Hands the room's clip to the parts of the table.
class RouletteMainStage : public Object, public virtual IRouletteMainStage {
    CLASS()
public:
    void processClip(Ref<RaraClip> clip) override;
    ON_DESTROY void destroy() override;

    PROPERTY Ref<RaraClip> mainMC() override { return _mainMC; }
    PROPERTY Ref<RoulettePlayersView> playersView() override { return _playersView; }
    PROPERTY Ref<RouletteBetControlPanel> controlPanel() override { return _controlPanel; }
    PROPERTY Ref<RouletteBoard> rouletteBoard() override { return _board; }
    PROPERTY Ref<RouletteDevDataArea> devDataArea() override { return _devDataArea; }
    PROPERTY Ref<RoulettePlayerBetArea> playerBetArea() const { return _playerBetArea; }
    PROPERTY Ref<RepeatBetPromptPanel> repeatBetPromptPanel() const { return _repeatBetPromptPanel; }
    PROPERTY Ref<RouletteResultHistoryPanel> historyPanel() const { return _historyPanel; }
    PROPERTY Ref<RouletteTotalBetPanel> totalBetPanel() const { return _totalBetPanel; }

    Value challengeViewManager;

private:
    void setChipColours();
    void showNewTable();

    Ref<RaraClip> _mainMC;
    Ref<RouletteBoard> _board;
    Ref<RouletteBetControlPanel> _controlPanel;
    Ref<RouletteTotalBetPanel> _totalBetPanel;
    Ref<RoulettePlayersView> _playersView;
    Ref<RoulettePlayerBetArea> _playerBetArea;
    Ref<RouletteInformationBar> _informationBar;
    Ref<RepeatBetPromptPanel> _repeatBetPromptPanel;
    Ref<RouletteResultHistoryPanel> _historyPanel;
    Ref<RouletteDevDataArea> _devDataArea;
    Ref<RouletteChangeBetLevelButton> _changeBetLevelButton;
    Ref<List<Ref<RoomDynamicAssetView>>> _dynamicAssetViews;
};
