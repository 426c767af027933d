#pragma once

#include "engine/objects/GameObject.h"

#include <memory>
#include <stdexcept>

/// Objects that show one model each, and controllers that hand them out and take them back. A model is any record in a
/// std::shared_ptr; two are the same only if they are one object.
namespace Quendel::MVC
{
/// A model of whatever type, or none.
class AnyModel
{
public:
    AnyModel() = default;
    template <class T>
    AnyModel(std::shared_ptr<T> model) : _model(std::move(model)), _type(TypeName<T>())
    {}

    explicit operator bool() const { return _model != nullptr; }
    bool operator==(const AnyModel& other) const { return _model == other._model; }

    template <class T>
    std::shared_ptr<T> As() const
    {
        if (_model && _type != TypeName<T>())
            throw std::logic_error("a view of " + std::string(TypeName<T>()) + " can't show a " + std::string(_type));
        return std::static_pointer_cast<T>(_model);
    }

private:
    std::shared_ptr<void> _model;
    std::string_view _type;
};

/// A view, for those who don't know its model's type.
class UpdatableView : public Component
{
public:
    /// Activates it and shows the model. One of another type throws.
    virtual void UpdateView(AnyModel model) = 0;
    /// Lets go of the model.
    virtual void Clean() { _model = {}; }
    const AnyModel& BaseModel() const { return _model; }

protected:
    AnyModel _model;
};

template <class T>
class View : public UpdatableView
{
public:
    /// None while it is free.
    std::shared_ptr<T> Model() const { return _model.As<T>(); }

    void UpdateView(AnyModel model) final
    {
        const std::shared_ptr<T> typed = model.As<T>();
        object.SetActive(true);
        _model = std::move(model);
        if (typed)
            Show(*typed);
    }

private:
    virtual void Show(T& model) = 0;
};
} // namespace Quendel::MVC
