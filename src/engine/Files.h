#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Reads and replaces whole files.
class Files {
public:
    static std::optional<std::string> Read(const std::filesystem::path& file);
    // Reads a damaged file, with zeros in place of what can't be read: a bad sector must not cost the rest of the file.
    static std::string ReadWhatIsLeft(const std::filesystem::path& file);
    // Reads a text written by hand, without the byte-order mark that some editors put first.
    static std::optional<std::string> ReadText(const std::filesystem::path& file);
    // Writes the whole file anew. A crash, a power cut or a full disk on the way leaves the old one as it was.
    // If `oldName` is given, the old one is kept under that name; a crash while it moves there may leave it only there.
    static bool Replace(const std::filesystem::path& file, std::string_view contents,
                        const std::filesystem::path& oldName = {});
    // Writes the whole file anew like Replace, but so that only this user may read it.
    static bool ReplacePrivate(const std::filesystem::path& file, std::string_view contents);
    // Lets only this user read a file that earlier versions left readable for everyone.
    static void MakePrivate(const std::filesystem::path& file);
};

// Marks a folder as in use by this program for as long as the lock lives. A crash releases it, too.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    bool IsHeldByAnother() const { return heldByAnother; }

private:
    int descriptor;
    bool heldByAnother;
};

// A new, empty folder. The destructor deletes it with everything in it.
class TemporaryFolder {
public:
    TemporaryFolder();
    explicit TemporaryFolder(const std::filesystem::path& path); // deletes what a killed run has left there
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};
