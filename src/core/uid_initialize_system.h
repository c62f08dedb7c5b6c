/*
 * Declares the start-up step that reports existing identifiers to UidGenerator; the contexts come
 * in through the injected constructor.
 */
#pragma once

#include "ecs/systems.h"
#include "inject/service.h"

// Forward declarations are enough, as only references are held here.
class AttributeContext;
class ContainerContext;
class ContainerItemContext;
class GameContext;
class SkillContext;

// Keeps the identifiers of restored entities from being issued again.
class UidInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(UidInitializeSystem(AttributeContext& attribute, ContainerContext& container,
                             ContainerItemContext& containerItem, GameContext& game, SkillContext& skill));

  void Initialize() override;

 private:
  // Not owned: the contexts must still exist when Initialize runs.
  AttributeContext& attribute_;
  ContainerContext& container_;
  ContainerItemContext& containerItem_;
  GameContext& game_;
  SkillContext& skill_;
};
