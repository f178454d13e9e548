#pragma once

#include "runtime/Geometry.h"
#include "runtime/Runtime.h"

class DisplayObject;
class ITask;
class RaraClip;

// Functions that several parts of the lobby use.
class LobbyUtils : public Object {
    CLASS()
public:
    // Colours pictures for the current edition, so that one drawing can serve all editions. Pictures in a clip with the
    // client property "tintColor" ("#RRGGBB", or "tintColor_Harvale" for one edition) get that colour. Returns the
    // number of such clips.
    static int updateChildrenColor(Ref<RaraClip> clip);

    // Returns the bounds of the clip's child "bounds", or of its whole content if there is none. The result is in the
    // clip's own coordinates.
    static Rectangle boundsOf(Ref<RaraClip> clip);
    // Sets the position and the scale of the object. Does nothing if it is null.
    static void place(Ref<DisplayObject> object, Point origin, double scale);
    // Scales and centres the clip so that it covers the whole area, which is in the coordinates of its parent.
    static void cover(Ref<RaraClip> clip, Rectangle area);

    // Loads a package to the GPU, then calls the function, unless the returned task was destroyed before. The package
    // is unloaded together with the lobby.
    static Ref<ITask> loadForLobby(Text pakUrl, Function<void()> onLoaded);
};
