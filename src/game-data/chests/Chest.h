#pragma once

#include "game-data/UnixDateTime.h"

#include <memory>
#include <string>

namespace Quendel
{
/// A kind of prize box that takes time to open.
struct ChestStaticModel
{
    std::string id;
    std::string gacha;
    int time_to_open = 0; // seconds
    std::string icon;
    std::string name;

    void Describe(Fields& fields);
};

struct ChestDynamicModel
{
    std::string id;
    std::string templateId;
    std::string arena;
    bool isOpening = false;
    UnixDateTime startOpenTime;
    UnixDateTime finishOpenTime;

    void Describe(Fields& fields);
};

/// A chest of the player with its kind.
struct ChestModel
{
    const ChestStaticModel* Template = nullptr;
    std::shared_ptr<ChestDynamicModel> Data;
};
} // namespace Quendel
