#pragma once

#include "engine/objects/Container.h"
#include "server-client/CallBase.h"

#include <map>

namespace Quendel
{
/// Makes calls that are ready to be sent. A call gets its services from the factory's own container: a scene whose
/// calls need the scene's services binds a factory of its own. Calls end with the factory that made them.
class CallFactory : public Service
{
public:
    template <std::derived_from<CallBase> K>
    std::shared_ptr<K> Create()
    {
        const auto other = _overwrites.find(TypeName<K>());
        const std::shared_ptr<CallBase> call =
            other == _overwrites.end() ? Make<K>(*_container) : other->second(*_container);
        call->_services = _services;
        call->_factory = this;
        return std::static_pointer_cast<K>(call);
    }

    /// From now on, who asks for an Original gets a New.
    template <class Original, std::derived_from<Original> New>
    void Overwrite()
    {
        _overwrites[TypeName<Original>()] = &Make<New>;
    }

private:
    void Inject(Container& container) override;

    template <class K>
    static std::shared_ptr<CallBase> Make(Container& container)
    {
        return container.Create<K>();
    }

    Container* _container = nullptr;
    const CallServices* _services = nullptr;
    std::map<std::string_view, std::shared_ptr<CallBase> (*)(Container&)> _overwrites;
};
} // namespace Quendel
