#include "tools/starpak/PackageDescription.h"

#include <fstream>
#include <iostream>

// Makes a package file from a folder; README.md describes how.
int main(int count, char** arguments)
{
    std::vector<std::string> paths;
    std::string version;
    bool compressed = false;
    for (int i = 1; i < count; ++i) {
        std::string argument = arguments[i];
        if (argument == "--compressed")
            compressed = true;
        else if (argument == "--version" && i + 1 < count)
            version = arguments[++i];
        else
            paths.push_back(argument);
    }
    int x = 0, y = 0, z = 0;
    if (paths.size() != 2 || (!version.empty() && sscanf(version.c_str(), "%d.%d.%d", &x, &y, &z) != 3)) {
        std::cerr << "starpak FOLDER OUT.starpak [--version 8.0.1] [--compressed]\n";
        return 2;
    }
    try {
        auto writer = describePackage(paths[0]);
        if (!version.empty())
            writer.setVersion(x, y, z);
        auto bytes = compressed ? writer.writeCompressed() : writer.write();
        std::ofstream out(paths[1], std::ios::binary);
        if (!out.write(bytes->view().data(), std::streamsize(bytes->size())).flush())
            throw Error(Text(paths[1]) + " can't be written");
        std::cout << paths[1] << ": " << bytes->size() << " bytes\n";
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
