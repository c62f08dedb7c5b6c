#include "inject/scene_objects.h"

#include "engine/content/assets.h"
#include "engine/objects/component.h"

namespace inject {
namespace {

// The component as the class, if it is one.
Instance InstanceIn(engine::Component& component, const Class& type) {
  void* found = type.fromEngine ? type.fromEngine(&component) : nullptr;
  if (!found) return {};
  return {found, std::make_shared<engine::Handle<engine::Component>>(&component)};
}

}  // namespace

void InjectObject(Container& container, engine::SceneObject& object) {
  for (Injected* injected : object.GetAllInChildren<Injected>(engine::Inactive::Included)) {
    container.Inject(*injected);
  }
}

Binder& Binder::FromTemplate(std::shared_ptr<engine::Template> original, engine::SceneObject* parent,
                             std::function<void(engine::SceneObject&)> whenMade) {
  SetSource(
      [=, container = container_, under = engine::Handle<engine::SceneObject>(parent)](const Class& made) {
        if (!original) return Instance();
        engine::SceneObject& copy = Instantiate(*container, *original, {.parent = under.Get()});
        if (whenMade) whenMade(copy);
        for (engine::Component* component :
             copy.GetAllInChildren<engine::Component>(engine::Inactive::Included)) {
          if (Instance found = InstanceIn(*component, made); found.object) return found;
        }
        throw ResolveError("The template " + original->name() + " has no " + made.type.Name());
      });
  return *this;
}

void Binder::SetNewObject(const engine::ComponentClass& componentClass) {
  SetSource([container = container_, &componentClass](const Class& made) {
    const auto object = engine::SceneObject::Create(componentClass.type.Name(), container->holder());
    return InstanceIn(object->AddComponent(componentClass,
                                           [&](engine::Component& component) {
                                             if (auto* injected = dynamic_cast<Injected*>(&component)) {
                                               container->Inject(*injected);
                                             }
                                           }),
                      made);
  });
}

}  // namespace inject
