#include "model/Portraits.h"
#include "engine/Numbers.h"
#include "model/Item.h"

std::string PortraitPath(int iconpath) {
    return (iconpath >= FirstWoman ? "icon/Girl/" : "icon/Boy/") + numbers::Text(iconpath);
}

std::string PortraitPath(const Item& item) {
    constexpr int Unknown = 329;
    bool given = item.nickName.starts_with("易容丹") && item.smalltype != Unknown;
    return given ? PortraitPath(item.smalltype) : "";
}
