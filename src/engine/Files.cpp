#include "engine/Files.h"
#include "engine/Log.h"
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace {

namespace fs = std::filesystem;

// Through a file beside it, so that the old one stays until the new one is whole.
bool Write(const fs::path& file, std::string_view contents, bool onlyForOwner) {
    auto unfinished = file;
    unfinished += ".new";
    std::ofstream out(unfinished, std::ios::binary);
    std::error_code error;
    if (onlyForOwner)
        fs::permissions(unfinished, fs::perms::owner_read | fs::perms::owner_write, error);
    if (!error)
        out.write(contents.data(), std::ssize(contents));
    out.close();
    if (out && !error)
        fs::rename(unfinished, file, error);
    if (out && !error)
        return true;
    Log::Error("the file " + file.string() + " can't be written");
    fs::remove(unfinished, error);
    return false;
}

}

std::optional<std::string> Files::Read(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in)
        return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(in), {});
}

bool Files::Replace(const std::filesystem::path& file, std::string_view contents) {
    return Write(file, contents, false);
}

bool Files::ReplacePrivate(const std::filesystem::path& file, std::string_view contents) {
    return Write(file, contents, true);
}

TemporaryFolder::TemporaryFolder() {
    std::string pattern = fs::temp_directory_path() / "folder-XXXXXX";
    if (!mkdtemp(pattern.data()))
        throw std::runtime_error("no folder can be made in " + fs::temp_directory_path().string());
    path = pattern;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code error;
    fs::remove_all(path, error);
}
