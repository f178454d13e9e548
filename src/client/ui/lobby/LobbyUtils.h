#pragma once

#include "runtime/Geometry.h"
#include "runtime/Runtime.h"

class DisplayObject;
class ITask;
class RaraClip;

// What the parts of the lobby do alike.
class LobbyUtils : public Object {
    CLASS()
public:
    // Gives one drawing the colours of each edition: the pictures of every clip with the client property "tintColor"
    // ("#RRGGBB"; "tintColor_Harvale" for one edition) take that colour. Answers how many such clips there are.
    static int updateChildrenColor(Ref<RaraClip> clip);

    // Of the clip's child "bounds", else of all that is in it; in its own coordinates.
    static Rectangle boundsOf(Ref<RaraClip> clip);
    // Nothing for null.
    static void place(Ref<DisplayObject> object, Point origin, double scale);
    // Scales the clip around the middle of that rectangle of its parent until nothing of it is uncovered.
    static void cover(Ref<RaraClip> clip, Rectangle area);

    // Brings a package to the GPU and calls back, unless the task that it answers is destroyed before. The package goes
    // with the lobby.
    static Ref<ITask> loadForLobby(Text pakUrl, Function<void()> onLoaded);
};
