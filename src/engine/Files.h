#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Files of the player's home folder.
class Files {
public:
    static std::optional<std::string> Read(const std::filesystem::path& file);
    // With zeros where the disk gives nothing any more: one bad sector must not cost what lies behind it.
    static std::string ReadWhatIsLeft(const std::filesystem::path& file);
    // What somebody wrote, without the byte-order mark that some editors put before it.
    static std::optional<std::string> ReadText(const std::filesystem::path& file);
    // Writes the whole file anew. A crash, a power cut or a full disk on the way leaves the old one as it was.
    // The old one is kept as `oldName`, if that is given.
    static bool Replace(const std::filesystem::path& file, std::string_view contents,
                        const std::filesystem::path& oldName = {});
    // The same, and only this user may read it.
    static bool ReplacePrivate(const std::filesystem::path& file, std::string_view contents);
    // For what earlier games left readable for all.
    static void MakePrivate(const std::filesystem::path& file);
};

// Says to other programs that a folder is in use, for as long as it lives or until its program ends, in whatever way.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    bool HeldByAnother() const { return heldByAnother; }

private:
    int opened;
    bool heldByAnother;
};

// A new, empty folder that ends with everything in it.
class TemporaryFolder {
public:
    TemporaryFolder();
    explicit TemporaryFolder(const std::filesystem::path& path); // may be there still, from a run that was ended
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};
