#pragma once

namespace Quendel
{
class Container;

/// What all people need, from the walk system to their save block. The same container has the TimedJobsSystem, the
/// city and its zones, and the features of each kind of people.
void InstallCampusPeople(Container& container);
} // namespace Quendel
