// What the build precompiles for the lower floors: the standard library and nothing of ours.
// Files still include what they use; -DPRECOMPILE=OFF shows whether they do.
#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <deque>
#include <filesystem>
#include <fstream>
#include <functional>
#include <future>
#include <list>
#include <map>
#include <memory>
#include <numeric>
#include <optional>
#include <random>
#include <ranges>
#include <set>
#include <span>
#include <sstream>
#include <string>
#include <string_view>
#include <thread>
#include <unordered_map>
#include <variant>
#include <vector>

// Since C++20 every file that uses these would compile them again. So they are compiled once, in standard.cpp.
extern template class std::basic_string<char>;
extern template class std::vector<std::string>;
