#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

class Object;

// Builds objects from scene files. A fault in one is thrown as an error that names its file and line; an unknown
// component or style is only reported.
class SceneReader {
public:
    struct Error : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    // Builds the objects of "resources/scenes/<name>.xml" as roots, below the given top.
    static void ReadScene(const std::string& name, Object& top);
    // Builds the object of "resources/scenes/templates/<path>.xml" as a child of the parent.
    static Object& ReadTemplate(std::string_view path, Object& parent);
};
