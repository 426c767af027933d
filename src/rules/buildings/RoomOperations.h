#pragma once

#include <string>
#include <vector>

namespace Quendel
{
class BuildingsController;

/// A room is a producing building in which characters work, each of whom adds a share of what it made by itself.
namespace RoomOperations
{
struct Worker
{
    std::string character_id;
    double production_boost_factor = 0; // 0.1 adds a tenth
};

/// Runs the building's production, and adds the workers' bonus as far as it fits in its storage. Returns by how much
/// the stored units grew: 0 without an id or while it is built, and -1 if the building or its template is unknown.
int ProduceResources(BuildingsController& controller, const std::string& building, const std::vector<Worker>& workers);
/// The same for a building that shares its storage with the warehouse. The bonus doesn't count the warehouse.
int ProduceResourcesCombined(
    BuildingsController& controller, const std::string& building, const std::vector<Worker>& workers);
} // namespace RoomOperations
} // namespace Quendel
