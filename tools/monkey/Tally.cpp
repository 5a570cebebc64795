/*
 * Appends each line with a closing zero byte to a file that copies of the process share, and
 * counts by reading on from where this process stopped, so each query first takes in what others
 * have added.
 */
#include "Tally.h"
#include <fcntl.h>
#include <stdexcept>
#include <unistd.h>

Tally::Tally() : file(open((folder.path / "tally").c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0600)) {}

Tally::~Tally() {
    close(file);
}

int Tally::Add(const std::string& line) {
    if (write(file, line.c_str(), line.size() + 1) != std::ssize(line) + 1)
        throw std::runtime_error("the tally can't be written");
    return Count(line);
}

int Tally::Count(const std::string& line) {
    ReadOn();
    auto found = counts.find(line);
    return found == counts.end() ? 0 : found->second;
}

std::vector<std::string> Tally::Lines() {
    ReadOn();
    std::vector<std::string> lines;
    for (const auto& [line, count] : counts)
        lines.push_back(line);
    return lines;
}

void Tally::ReadOn() {
    // Copies share the descriptor's offset, so each process keeps its own position in read.
    std::string news(static_cast<std::size_t>(lseek(file, 0, SEEK_END) - read), '\0');
    if (news.empty())
        return;
    if (pread(file, news.data(), news.size(), read) != std::ssize(news))
        throw std::runtime_error("the tally can't be read");
    read += std::ssize(news);
    // The news ends in a zero byte, so the last step lands on its size: "ab", "c" gives 0, 3, 5.
    for (std::size_t at = 0; at < news.size(); at = news.find('\0', at) + 1)
        counts[news.c_str() + at]++;
}
