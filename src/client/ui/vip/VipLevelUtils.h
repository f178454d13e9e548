#pragma once

class RaraClip;
class VipLevel;

// Functions that show the player's VIP level and status in a clip.
class VipLevelUtils : public Object {
    CLASS()
public:
    // Shows the badge of a level, or that of the player's own level if `level` is null. The clip goes to the level's
    // label, for example "#Gold". If it has no such label, the level's own badge is added to it.
    static void configureBadge(Ref<RaraClip> clip, bool animate, Ref<VipLevel> level = nullptr);
    // Shows the player's badge in the container's child with this name. Returns that child, or null if there is none.
    // If `boost` is true, it is only visible during a VIP boost.
    static Ref<RaraClip> initVipLevelView(Ref<RaraClip> container, Text name, bool boost);
    // Shows the player's VIP status in those parts that the clip has: badge, name, score, progress bar, and the
    // benefits of three levels.
    static void showStatus(Ref<RaraClip> clip);
    // Returns the level after the player's own, or null if that is the highest.
    static Ref<VipLevel> nextLevel();
    // Returns the points that the player needs to reach the next level, or 0 if there is none.
    static double pointsLeft();
};
