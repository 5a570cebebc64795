/*
 * Turns portrait numbers into sprite paths, choosing the folder by whether the number reaches
 * FirstWoman.
 */
#include "model/Portraits.h"
#include "engine/Numbers.h"
#include "engine/Sprites.h"
#include "model/Item.h"
#include <algorithm>

std::string PortraitPath(int iconpath) {
    return (iconpath >= FirstWoman ? "icon/Girl/" : "icon/Boy/") + numbers::Text(iconpath);
}

std::string OthersPortrait(int iconpath) {
    auto known = Sprites::Names(iconpath >= FirstWoman ? "icon/Girl" : "icon/Boy");
    // The search needs the names sorted as text; in another order, portraits that exist could end
    // up as the default.
    return std::ranges::binary_search(known, numbers::Text(iconpath)) ? PortraitPath(iconpath) : "ps/icon";
}

std::string PortraitPath(const Item& item) {
    constexpr int Unknown = 329;
    bool given = item.nickName.starts_with("易容丹") && item.smalltype != Unknown;
    return given ? PortraitPath(item.smalltype) : "";
}
