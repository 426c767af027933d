#include "engine/data/Random.h"
#include "engine/look/Animator.h"
#include "engine/look/Figure.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
namespace
{
/// The sample scene's figures: they walk round a closed route, half of them each way, and keep to the right.
class Strollers : public Component
{
    struct Stroller
    {
        Ref<GameObject> object;
        float along; // corners of the route, with the part of the way to the next
        float speed; // metres a second; negative the other way round
    };

    void Describe(Fields& fields) override
    {
        fields("count", _count)("route", _route);
        if (_route.size() < 4 || _route.size() % 2)
            fields.Fail("needs a route: the x and z of at least two corners");
    }

    void Inject(Container& container) override { container.Fill(_random); }

    void Start() override
    {
        for (int number = 0; number < _count; ++number)
        {
            GameObject& person = object.AddChild("Stroller");
            person.Add<Animator>().SetBool("isMoving", true);
            person.Add<Figure>().seed = _random->Integer(0, 100'000);
            const float along = Corners() * static_cast<float>(number) / static_cast<float>(_count);
            _strollers.push_back({&person, along, number % 2 ? 3.0f : -3.0f});
        }
    }

    void Update(float seconds) override
    {
        for (auto& [person, along, speed] : _strollers)
        {
            const vec3 from = Corner(static_cast<size_t>(along)), to = Corner(static_cast<size_t>(along) + 1);
            const vec3 ahead = glm::normalize((to - from) * speed), right(-ahead.z, 0, ahead.x);
            const vec3 at = glm::mix(from, to, glm::fract(along)) + right * 0.6f;
            person->transform.SetPosition(at);
            person->transform.LookAt(person->transform.WorldPosition() + ahead);
            along = glm::mod(along + speed * seconds / glm::distance(from, to), Corners());
        }
    }

    float Corners() const { return static_cast<float>(_route.size() / 2); }
    vec3 Corner(size_t index) const
    {
        return {_route[2 * index % _route.size()], 0, _route[(2 * index + 1) % _route.size()]};
    }

    int _count = 10;
    std::vector<float> _route;
    Random* _random = nullptr;
    std::vector<Stroller> _strollers;
};

const Registered<Strollers> strollers;
} // namespace
} // namespace Quendel
