#pragma once

class RaraClip;
class VipLevel;

class VipLevelUtils : public Object {
    CLASS()
public:
    // The clip shows its frame for the level ("#Gold"), or else holds the level's own badge. Without a level it is the
    // player's.
    static void configureBadge(Ref<RaraClip> clip, bool animate, Ref<VipLevel> level = nullptr);
    // The badge of that name, or null. The boosted one is shown only during a boost.
    static Ref<RaraClip> initVipLevelView(Ref<RaraClip> container, Text name, bool boost);
    // Fills what the clip has of the player's standing: badge, name, score, bar, and the columns of three levels.
    static void showStatus(Ref<RaraClip> clip);
    // Null for the highest.
    static Ref<VipLevel> nextLevel();
    // To the next level; 0 without one.
    static double pointsLeft();
};
