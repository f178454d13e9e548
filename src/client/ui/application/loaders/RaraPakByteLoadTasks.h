#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/IRaraPakBytesLoadTask.h"

class File;

// From the file at the path that is the package's name.
class RaraPakByteLoadTask_File : public AbstractTask, public virtual IRaraPakBytesLoadTask {
    CLASS()
public:
    void setPakName(Text name) override { _pakName = name; }
    PROPERTY Ref<Bytes> byteArray() override { return _byteArray; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual Ref<File> buildFile();

    Text _pakName;
    Ref<File> _file;
    Ref<Bytes> _byteArray;
};

// Of a package that is installed with the application, in the compressed textures of this build if there are such.
class RaraPakByteLoadTask_MobileApplicationDirectory : public RaraPakByteLoadTask_File {
    CLASS()
protected:
    Ref<File> buildFile() override;
};
