#pragma once

#include <vector>

namespace Quendel
{
class TavrinPeopleController;
class TavrinZoneController;
enum class eTavrinPeopleType;

/// Opens and closes a building, which shows and hides the rooms in it.
class ZoneInteriorLoaderSubController
{
public:
    explicit ZoneInteriorLoaderSubController(TavrinZoneController& zone) : _zone(zone) {}

    /// The nearest roof, its own or one around it, is off; or there is none.
    bool IsVisible() const;
    void Show() { SetRoofShown(false); }
    void Hide() { SetRoofShown(true); }

private:
    void SetRoofShown(bool shown);

    TavrinZoneController& _zone;
};

/// The ids of the people who are in a zone or on their way to it, in the order in which they came.
class ZoneAssignedPeopleSubController
{
public:
    explicit ZoneAssignedPeopleSubController(TavrinZoneController& zone) : _zone(zone) {}

    void AssignPeople(int id);
    void UnassignPeople(int id) { std::erase(_people, id); }
    const std::vector<int>& PeopleAssigned() const { return _people; }
    bool IsAssignedAndOfType(const TavrinPeopleController& person, eTavrinPeopleType type) const;
    /// In the order of the people system.
    std::vector<TavrinPeopleController*> FindPeopleAssignedForType(eTavrinPeopleType type) const;
    /// May be none.
    TavrinPeopleController* FindFirstAssignedForType(eTavrinPeopleType type) const;
    /// With those of the zones in it.
    std::vector<int> GetPeopleInHierarchy() const;

private:
    TavrinZoneController& _zone;
    std::vector<int> _people;
};
} // namespace Quendel
