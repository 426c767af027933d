#pragma once

#include <string>

/// The two pictures of a campus's banner. Their sprites are numbered from 1, the player's choices from 0.
namespace Quendel::BannerSprites
{
inline constexpr auto crests = "icon_crest_", shields = "icon_shield_";

inline std::string Crest(int index)
{
    return crests + std::to_string(index + 1);
}

inline std::string Shield(int index)
{
    return shields + std::to_string(index + 1);
}
} // namespace Quendel::BannerSprites
