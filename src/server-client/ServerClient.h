#pragma once

namespace Quendel
{
class Container;

/// Binds the call factory and its engine, the server clock, the downloader and the user model. It needs the bus and
/// the assertion system. Nothing is made before it is asked for.
void InstallServerClient(Container& container);
} // namespace Quendel
