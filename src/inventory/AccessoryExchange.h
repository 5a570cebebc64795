#pragma once
#include <string_view>

// Exchanges the material for the first accessory it makes: 龙血石 for a mount, 龙鳞 for a fashion, 绿松石 for a hidden
// weapon. Nothing happens while the role wears one, or the bag holds too little.
void ExchangeForAccessory(std::string_view material);
