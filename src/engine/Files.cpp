/*
 * Reads files whole, replaces them by way of a second file, and ties a folder's lock or existence
 * to the life of an object. Both ways of replacing go through one function, which fills a
 * neighbour ending in ".new", flushes it and renames it over the target. Trouble in reading or
 * writing shows in the return value, while a temporary folder that can't be made throws.
 */
#include "engine/Files.h"
#include "engine/Log.h"
#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

bool WriteAll(int file, std::string_view contents) {
    while (!contents.empty()) {
        ssize_t written = write(file, contents.data(), contents.size());
        if (written < 0 && errno != EINTR)
            return false;
        // A signal may interrupt the call with -1. That counts as 0 bytes here, so the same bytes
        // are tried again; a short write, say 4 of 10 bytes, leaves 6 for the next round.
        contents.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
    }
    return true;
}

// Writes a new file and then gives it the old one's name, so that the old one stays until the new one is complete and
// on the disk.
bool Write(const fs::path& file, std::string_view contents, mode_t rights, const fs::path& oldName = {}) {
    auto unfinished = file;
    unfinished += ".new";
    std::error_code error;
    fs::remove(unfinished, error); // not reused: one left by a crash would keep its permissions
    int out = open(unfinished.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, rights);
    // Flushed before the rename, or a power cut could leave the final name on a file without its
    // data.
    bool whole = out >= 0 && WriteAll(out, contents) && fdatasync(out) == 0;
    if (out >= 0 && close(out) == 0 && whole) {
        // A failure to move the old file is passed over, since at the first write there is none.
        if (!oldName.empty())
            fs::rename(file, oldName, error);
        if (rename(unfinished.c_str(), file.c_str()) == 0)
            return true;
    }
    Log::Error("the file " + file.string() + " can't be written: " + std::strerror(errno));
    fs::remove(unfinished, error);
    return false;
}

}

std::optional<std::string> Files::Read(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in)
        return std::nullopt;
    std::ostringstream contents;
    contents << in.rdbuf();
    return std::move(contents).str();
}

std::string Files::ReadWhatIsLeft(const std::filesystem::path& file) {
    constexpr std::size_t Page = 4096;
    std::error_code error;
    std::size_t size = fs::file_size(file, error);
    std::string contents(error ? 0 : size, '\0');
    std::ifstream in;
    in.rdbuf()->pubsetbuf(nullptr, 0); // a buffer would read past the end of a page
    in.open(file, std::ios::binary);
    for (std::size_t at = 0; at < contents.size(); at += Page) {
        // A failed read would make the later ones fail, too. With each page tried on its own, a
        // file of 10000 bytes is read at 0, 4096 and 8192, and a bad page costs at most its own
        // bytes.
        in.clear();
        in.seekg(static_cast<std::streamoff>(at));
        in.read(contents.data() + at, static_cast<std::streamsize>(std::min(Page, contents.size() - at)));
    }
    return contents;
}

std::optional<std::string> Files::ReadText(const std::filesystem::path& file) {
    constexpr std::string_view Mark = "\xEF\xBB\xBF";
    auto text = Read(file);
    if (text && text->starts_with(Mark))
        text->erase(0, Mark.size());
    return text;
}

bool Files::Replace(const std::filesystem::path& file, std::string_view contents,
                    const std::filesystem::path& oldName) {
    return Write(file, contents, 0666, oldName);
}

bool Files::ReplacePrivate(const std::filesystem::path& file, std::string_view contents) {
    return Write(file, contents, 0600);
}

void Files::MakePrivate(const std::filesystem::path& file) {
    std::error_code ignored;
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);
}

// Locks the folder itself, without a file in it. A folder that can't be opened, or locked for
// another reason, doesn't count as held by another. O_CLOEXEC keeps started programs from
// inheriting the descriptor and, with it, the lock.
FolderLock::FolderLock(const std::filesystem::path& folder)
    : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)),
      heldByAnother(descriptor >= 0 && flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {}

FolderLock::~FolderLock() {
    if (descriptor >= 0)
        close(descriptor);
}

TemporaryFolder::TemporaryFolder() {
    std::string pattern = fs::temp_directory_path() / "folder-XXXXXX";
    // Writes the chosen name over the X's, so the pattern is the path afterwards.
    if (!mkdtemp(pattern.data()))
        throw std::runtime_error("no folder can be made in " + fs::temp_directory_path().string());
    path = pattern;
}

TemporaryFolder::TemporaryFolder(const fs::path& path) : path(path) {
    fs::remove_all(path);
    fs::create_directory(path);
    std::error_code ignored; // some disks know no permissions
    fs::permissions(path, fs::perms::owner_all, ignored);
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code error;
    fs::remove_all(path, error);
}
