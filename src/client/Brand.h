#pragma once

#include "common/gui/StageOrientation.h"

class Platform;

// An edition of the game: one program under seven names.
class Brand : public Enum {
    CLASS()
public:
    static Constant<Brand> Orvanta, PLM, Harvale, Brontly, Corvalle, Mirtaz, WELKOR;

    // Of this process; the launch configuration names it.
    static inline Ref<Brand> current;
    static void init(Ref<Brand> brand) { current = brand; }
    // The text itself has to be in lower case. Null for null.
    static Ref<Brand> fromLowerCasedProgramName(Text lowerCasedProgramName);

    PROPERTY Text programName() const;
    // Names the edition in the configuration, in asset folders and to the server.
    PROPERTY Text lowerCasedProgramName() const { return programName().toLower(); }
    // What players call it.
    PROPERTY Text uiName() const;
    PROPERTY Text facebookPageName() const;
    // Of two or three letters, for mails to the support.
    PROPERTY Text initials() const;
    PROPERTY Ref<StageOrientation> nativeMobileDeviceOrientation() const;
    PROPERTY bool loadInvitableFriends() const;

    Ref<StageOrientation> getNativeDeviceOrientation(Ref<Platform> platform) const;
    bool isActive() const { return current == this; }
};
