/*
 * Works on the text alone and never looks at the disk.
 */
#include "ui/application/FileNameUtils.h"

Text FileNameUtils::removeExtension(Text name)
{
    int dot = name.lastIndexOf(".");
    return dot < 0 ? name : name.substring(0, dot);
}

Text FileNameUtils::removeSlashesFromEnd(Text path)
{
    path = path.trim();
    // Trims after each slash, so "a/ /" becomes "a", and "/" becomes empty.
    while (path.endsWith("/"))
        path = path.substring(0, path.length() - 1).trim();
    return path;
}
