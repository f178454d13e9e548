#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class FlyingClipTask;
class MiniGameData;
class RaraClip;
class StickerPack;
class StickerPackMiniGameData;

// Gives the player packs of stickers. Depending on the art, they fly away, are opened at once, or wait to be collected.
class StickerAlbumMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    // Returns the packages with the art of the album pages that the drawn stickers belong to.
    Ref<List<Text>> findAdditionalPakUrls() const;
    void destroy() override;

protected:
    void grantImpl() override;

private:
    void showPackArt(Ref<RaraClip> art) const;
    void onAddedToStage();
    void onIntroductionComplete();
    void letPacksFly();
    void leave(bool opensAlbum);
    void onOutroductionComplete();
    void updateModel();

    Ref<StickerPackMiniGameData> _data;
    Ref<StickerPack> _pack;
    Ref<FlyingClipTask> _flyingPacks;
    bool _hasGlass = false, _isLeaving = false, _opensAlbum = false;
};
