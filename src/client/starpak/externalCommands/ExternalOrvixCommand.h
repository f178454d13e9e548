#pragma once

#include "starpak/definition/starclip/commands/OrvixCommand.h"

// The base of the commands that artists give with frame labels, such as "@wait_for_signal bigWin". A command is made
// once, when its clip is compiled, and serves all clips of that definition: its fields hold what the label said, and
// what it must remember of a clip stands in that clip's client properties.
//
// A new command is written like WaitForSignalCommand, and gets a row in the table of ByOstrevo.
class ExternalOrvixCommand : public Object, public virtual OrvixCommand {
    CLASS()
public:
    void invoke(Ref<RaraClip> clip) final;

    PROPERTY Ref<OrvixCommandName> name() final { return nullptr; }
    Ref<RaraPakTagId> getPakTagId() final;
    // Only labels make them.
    void readFromStream(Ref<RaraPakInputStream>) final {}
    void destroy() final {}

protected:
    virtual void invokeImpl(Ref<RaraClip> clip) = 0;

    // For what is done once in the life of a clip: false at the first call, true from then on.
    static bool installed(Ref<RaraClip> clip, Text key);
};

// A frame label in pieces, its command being the first. One that is missing is null.
class LabelPieces {
public:
    // Between blanks, of which several count as one; or between other marks.
    explicit LabelPieces(const Text& label, const char* mark = " ");
    Text operator[](int position) const { return position < _pieces->size() ? (*_pieces)[position] : Text(); }

    // What stands behind the first mark.
    static Text after(const Text& label, const char* mark) { return label.substring(label.indexOf(mark) + 1).trim(); }

private:
    Ref<List<Text>> _pieces;
};
