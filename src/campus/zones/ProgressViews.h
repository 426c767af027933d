#pragma once

namespace Quendel
{
class Container;

/// Binds what shows the progress over a building site, and over a person at a job: templates/campus/signs.xml.
void InstallProgressViews(Container& container);
} // namespace Quendel
