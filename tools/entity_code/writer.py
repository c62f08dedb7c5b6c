"""Turns component declarations into C++."""

import re
from dataclasses import dataclass

from cpp import (
    accessor,
    cpp_name,
    forward_declarations,
    include_lines,
    lines,
    new_values,
    parameters,
    snake,
    standard_headers,
    type_names,
)
from declarations import DeclarationError

LARGEST_CONTEXT = 512  # ecs::ComponentSet::Capacity
LINES_PER_SOURCE = 1200


@dataclass
class Listener:
    """The listeners of one event in one context, which are a component too."""

    context: str
    component: object
    event: object

    shared = False

    @property
    def where(self):
        return self.component.where

    @property
    def removed(self):
        return "Removed" if self.event.removed else ""

    @property
    def event_name(self):
        prefix = self.context if self.component.shared else ""
        return f"{prefix}{self.component.name}{self.removed}"

    @property
    def name(self):
        return f"{self.event_name}Listener"

    @property
    def full_name(self):
        return f"{self.name}Component"

    @property
    def interface(self):
        return f"I{self.name}"

    @property
    def callback(self):
        return f"On{self.component.name}{self.removed}"

    @property
    def told(self):
        """The component's fields that the callback receives."""
        return [] if self.event.removed else self.component.fields


class Code:
    """All generated code. What belongs to a component stands with its declaring file, the rest with its context."""

    def __init__(self, declarations, root, files):
        self.declarations = declarations
        self.root = root
        self.files = files
        self.header_texts = {}

    def generate(self):
        contexts = [(context.source, ContextCode(self, context)) for context in self.declarations.contexts.values()]
        for source in self.declarations.sources:
            own = [c for c in self.declarations.components.values() if c.source == source]
            for component in [c for c in self.declarations.abstracts.values() if c.source == source] + own:
                self.write_component_header(component)
            for component in own:
                if component.shared:
                    self.write_interface(component)
            bodies = [self.component_type(component) for component in own]
            for declared_in, context in contexts:
                if declared_in == source:
                    bodies += context.write()
            self.write_sources(source, bodies)

    def write(self, path, text, where):
        text = re.sub(r"\n{3,}", "\n\n", text.strip()) + "\n"
        self.files.add(path, text.replace("public:\n\n", "public:\n"), where)

    def write_sources(self, source, bodies):
        """Of (headers, text). A few large sources compile faster than many small ones, and side by side."""
        parts, length = [], LINES_PER_SOURCE
        for headers, text in bodies:
            if length >= LINES_PER_SOURCE:
                parts.append((set(), []))
                length = 0
            parts[-1][0].update(headers)
            parts[-1][1].append(text)
            length += text.count("\n")
        for number, (headers, texts) in enumerate(parts, 1):
            path = f"{self.folder(source)}/{source.stem}_{number}.cpp"
            self.write(path, include_lines(headers) + "\n" + "\n".join(texts), source)

    # --- where things stand, and what they include

    def folder(self, source):
        return f"{source.parent.as_posix()}/generated"

    def header(self, component):
        return f"{self.folder(component.source)}/{snake(component.full_name.rpartition('.')[2])}.h"

    def interface_header(self, component):
        return f"{self.folder(component.source)}/i_{snake(component.name)}_entity.h"

    def includes(self, components, *more):
        """The headers that the types of their fields need, and more."""
        headers = set(more)
        for component in components:
            headers.update(standard_headers(component.fields), self.declared_headers(component))
        return include_lines(headers)

    def declared_headers(self, component):
        """Those of the declaring file that define the fields' types; all of them when some type is in none."""
        source = self.declarations.sources[component.source]
        forwarded = {name.rpartition("::")[2] for _, name in source.forwards}
        needed = set()
        for name in type_names(component.fields) - forwarded - {component.parameter}:
            definition = rf"\b(?:class|struct|using|enum)\s+{name}\b|\bENUM\w*\({name}\b"
            found = {header for header in source.includes if re.search(definition, self.text_of(header))}
            if not found:
                return source.includes
            needed |= found
        return needed

    def text_of(self, header):
        """Of a header of this project."""
        if header not in self.header_texts:
            places = (self.root / header.strip('"'), self.root / "platform" / header.strip('"'))
            self.header_texts[header] = next((p.read_text(encoding="utf-8") for p in places if p.exists()), "")
        return self.header_texts[header]

    def forwards(self, components):
        """The types that their fields refer to and that are only declared."""
        needs = []
        for component in components:
            kinds = " ".join(kind for kind, _ in component.fields)
            declared = self.declarations.sources[component.source].forwards
            needs += [(kind, name) for kind, name in declared if re.search(rf"\b{name}\b", kinds)]
        return needs

    # --- components

    def write_component_header(self, component):
        space, _, name = component.full_name.rpartition(".")
        space = space.replace(".", "::")
        base_headers, base = [], ""
        if component.base:
            abstract = self.declarations.abstracts[component.base.partition("<")[0]]
            base_headers = [f'"{self.header(abstract)}"']
            base = f" : {cpp_name(component.base)}"
        head = [f"// {line}" for line in component.comment]
        if component.parameter:
            head.append(f"template <class {component.parameter}>")
        head.append(f"struct {name}{base} {{")
        self.write(
            self.header(component),
            f"""
#pragma once

{self.includes([component], *base_headers)}

{forward_declarations(self.forwards([component]))}

{f"namespace {space} {{" if space else ""}

{lines(head)}
{lines(f"  {kind} {field}{{}};" for kind, field in component.own_fields)}
}};

{f"}}  // namespace {space}" if space else ""}
""",
            component.where,
        )

    def write_interface(self, component):
        name = component.name
        members = [f"bool is{name}() const", f"void is{name}(bool value)"]
        forwards = []
        if component.fields:
            result = cpp_name(component.full_name)
            members = [
                f"{result}{'' if component.record else '&'} {accessor(name)}() const",
                f"bool has{name}() const",
                f"void Add{name}({parameters(component)})",
                f"void Replace{name}({parameters(component)})",
                f"void Remove{name}()",
            ]
            forwards = self.forwards([component]) + [("struct", result)]
        self.write(
            self.interface_header(component),
            f"""
#pragma once

{self.includes([component])}

{forward_declarations(forwards)}

// Entities of {", ".join(component.contexts)}.
class I{name}Entity {{
 public:
{lines(f"  virtual {member} = 0;" for member in members)}

 protected:
  ~I{name}Entity() = default;
}};
""",
            component.where,
        )

    def component_type(self, component):
        """What contexts know of the component's class."""
        name = cpp_name(component.full_name)
        headers = {f'"{self.header(component)}"', '"ecs/component_type.h"'}
        show = "nullptr"
        if component.text is not None:
            headers.add('"types/value.h"')
            pieces = re.split(r"[{}]", component.text)
            pieces[::2] = [f'"{text}"' for text in pieces[::2]]
            pieces[1::2] = [f"types::TextOf(component.{field})" for field in pieces[1::2]]
            show = f"""[]([[maybe_unused]] const void* shown) {{
  [[maybe_unused]] const auto& component = *static_cast<const {name}*>(shown);
  return std::string() + {" + ".join(pieces)};
}}"""
        definition = f"FlagType<{name}>({show})"
        if component.fields:
            recycled = lines(f"  Recycle(component.{field});" for _, field in component.fields)
            definition = f"""ValueType<{name}>([](void* spent) {{
  auto& component = *static_cast<{name}*>(spent);
{recycled}
}}, {show})"""
        return headers, define_type(component, definition)


def type_variable(component):
    return component.full_name.replace(".", "_")


def define_type(component, definition):
    variable = f"const ComponentType {type_variable(component)}"
    return f"""
namespace ecs::generated {{
extern {variable};
{variable} = {definition};
}}  // namespace ecs::generated"""


class ContextCode:
    def __init__(self, code, context):
        self.code = code
        self.where = context.where
        self.name = context.name
        self.folder = f"{context.owner}/generated"
        self.components = [c for c in code.declarations.components.values() if self.name in c.contexts]
        self.listeners = [
            Listener(self.name, component, event) for component in self.components for event in component.events
        ]
        # The place in this order is the component's index.
        self.all = sorted(self.components + self.listeners, key=lambda c: c.full_name.lower())
        self.check()
        self.uniques = sorted((c for c in self.components if c.unique), key=lambda c: c.name.lower())
        self.entity = f"{self.name}Entity"
        self.context = f"{self.name}Context"
        self.lookup = f"{self.name}ComponentsLookup"
        self.matcher = f"{self.name}Matcher"
        self.event_systems = f"{self.name}EventSystems"

    def check(self):
        if len(self.all) > LARGEST_CONTEXT:
            raise DeclarationError(f"{self.where}: {self.name} has more than {LARGEST_CONTEXT} components")
        known = {}
        for component in self.listeners + self.components:
            other = known.setdefault(component.name.lower(), component)
            if other is not component:
                raise DeclarationError(
                    f"{component.where}: the context {self.name} has a component {other.name} already, at {other.where}"
                )

    def write(self):
        """Writes the headers and gives the bodies, as (headers, text)."""
        self.write_lookup()
        self.write_matcher()
        for listener in self.listeners:
            self.write_listener(listener)
        self.write_entity()
        self.write_context()
        bodies = [self.define_context()]
        bodies += [self.listener_type(listener) for listener in self.listeners]
        bodies += [self.define_accessors(component) for component in self.components if component.fields]
        if self.listeners and self.code.declarations.registry:
            self.write_event_systems()
            bodies.append(self.define_event_systems())
        return bodies

    def header(self, name):
        return f'"{self.folder}/{snake(name)}.h"'

    def put(self, name, text):
        self.code.write(self.header(name).strip('"'), "#pragma once\n" + text, self.where)

    def index(self, component):
        return f"{self.lookup}::{component.name}"

    # --- lookup and matcher

    def write_lookup(self):
        self.put(
            self.lookup,
            f"""
#include <array>
#include <string_view>

#include "types/type_token.h"

// The components of {self.name} entities by index.
struct {self.lookup} {{
{lines(f"  static constexpr int {c.name} = {index};" for index, c in enumerate(self.all))}

  static constexpr int TotalComponents = {len(self.all)};
  static const std::array<std::string_view, TotalComponents> componentNames;
  static const std::array<types::TypeToken, TotalComponents> componentTypes;

  // A KeyNotFoundError for a type that is no component of this context.
  static int IndexOf(types::TypeToken type);
}};
""",
        )

    def write_matcher(self):
        of_one = f"static const ecs::Matcher<{self.entity}>&"
        self.put(
            self.matcher,
            f"""
#include "ecs/matcher.h"
#include {self.header(self.lookup)}

class {self.entity};

// Which {self.name} entities a group holds or a system waits for.
class {self.matcher} {{
 public:
{lines(f"  {of_one} {c.name}() {{ return Of({self.index(c)}); }}" for c in self.all)}

  // Of component indices or of other matchers.
  template <class... Part>
  static ecs::Matcher<{self.entity}> AllOf(const Part&... parts) {{
    return ecs::Matcher<{self.entity}>::AllOf(parts...);
  }}
  template <class... Part>
  static ecs::Matcher<{self.entity}> AnyOf(const Part&... parts) {{
    return ecs::Matcher<{self.entity}>().AnyOf(parts...);
  }}

 private:
  {of_one} Of(int index);
}};
""",
        )

    # --- listeners

    def write_listener(self, listener):
        told = [listener.component] if listener.told else []
        values = "".join(f", {kind} {name}" for kind, name in listener.told)
        self.put(
            listener.name,
            f"""
{self.code.includes(told, '"ecs/listeners.h"')}

{forward_declarations(self.code.forwards(told) + [("class", self.entity)])}

class {listener.interface} : public virtual types::Mortal {{
 public:
  virtual void {listener.callback}({self.entity}* entity{values}) = 0;

 protected:
  ~{listener.interface}() = default;
}};

struct {listener.full_name} {{
  ecs::ListenerList<{listener.interface}> value;
}};
""",
        )

    def listener_type(self, listener):
        definition = f"ListenersType<{cpp_name(listener.full_name)}>()"
        return {self.header(listener.name), '"ecs/component_type.h"'}, define_type(listener, definition)

    # --- entity

    def write_entity(self):
        shared = sorted((c for c in self.components if c.shared), key=lambda c: c.name.lower())
        forwards = self.code.forwards(self.components)
        forwards += [("struct", cpp_name(c.full_name)) for c in self.components if c.fields]
        for listener in self.listeners:
            forwards += [("struct", listener.full_name), ("class", listener.interface)]
        headers = ['"ecs/entity.h"', self.header(self.lookup)]
        headers += [f'"{self.code.interface_header(component)}"' for component in shared]
        bases = "".join(f",\n      public I{c.name}Entity" for c in shared)
        accessors = [
            self.declare_listener(c) if isinstance(c, Listener) else self.declare_accessors(c) for c in self.all
        ]
        self.put(
            self.entity,
            f"""
{self.code.includes(self.components, *headers)}

{forward_declarations(forwards)}

class {self.entity} final
    : public ecs::EntityWith<{self.lookup}::TotalComponents>{bases} {{
 public:
  using Lookup = {self.lookup};
{lines(accessors)}
}};
""",
        )

    def declare_read(self, component):
        kind, index = cpp_name(component.full_name), self.index(component)
        override = " override" if component.shared else ""
        return f"""
  {kind}& {accessor(component.name)}() const{override} {{
    return *static_cast<{kind}*>(GetComponent({index}));
  }}"""

    def declare_accessors(self, component):
        name, index = component.name, self.index(component)
        override = " override" if component.shared else ""
        if not component.fields:
            return f"""
  bool is{name}() const{override} {{ return HasComponent({index}); }}
  void is{name}(bool value){override} {{ SetFlag({index}, value); }}"""
        read = self.declare_read(component)
        if component.record:
            read = f"\n  {cpp_name(component.full_name)} {accessor(name)}() const{override};"
        return f"""{read}
  bool has{name}() const{override} {{ return HasComponent({index}); }}
  void Add{name}({parameters(component)}){override};
  void Replace{name}({parameters(component)}){override};
  void Remove{name}(){override} {{ RemoveComponent({index}); }}"""

    def declare_listener(self, listener):
        name, index, interface = listener.name, self.index(listener), listener.interface
        return f"""{self.declare_read(listener)}
  bool has{name}() const {{ return HasComponent({index}); }}
  void Add{name}(ecs::ListenerList<{interface}> newValue) {{
    AddComponent({index}, CreateListeners({index}, newValue));
  }}
  void Replace{name}(ecs::ListenerList<{interface}> newValue) {{
    ReplaceComponent({index}, CreateListeners({index}, newValue));
  }}
  void Remove{name}() {{ RemoveComponent({index}); }}
  void Add{name}(types::WeakRef<{interface}> value) {{ AddListener({index}, value); }}
  void Remove{name}({interface}* value, bool removeComponentWhenEmpty = true) {{
    RemoveListener({index}, value, removeComponentWhenEmpty);
  }}"""

    def define_accessors(self, component):
        name, index, kind = component.name, self.index(component), cpp_name(component.full_name)
        text = ""
        if component.record:
            text += f"""
{kind} {self.entity}::{accessor(name)}() const {{
  return *static_cast<{kind}*>(GetComponent({index}));
}}"""
        values = new_values(component)
        for change in ("Add", "Replace"):
            text += f"""
void {self.entity}::{change}{name}({parameters(component)}) {{
  auto* component = static_cast<{kind}*>(CreateComponent({index}));
{lines(f"  component->{field} = {value};" for (_, field), value in zip(component.fields, values))}
  {change}Component({index}, component);
}}"""
        return {"<utility>", self.header(self.entity), f'"{self.code.header(component)}"'}, text

    # --- context

    def write_context(self):
        groups = lines(f"  ecs::Group<{self.entity}>& {accessor(c.name)}_;" for c in self.uniques)
        self.put(
            self.context,
            f"""
#include "ecs/context.h"
#include "ecs/reactive_system.h"
#include {self.header(self.entity)}

// Compiled once, with the context.
extern template class ecs::Context<{self.entity}>;
extern template class ecs::AReactiveSystemWithPool<{self.entity}>;

class {self.context} final : public ecs::Context<{self.entity}> {{
 public:
  {self.context}();
{lines(self.declare_unique(component) for component in self.uniques)}
{f'''
 private:
{groups}''' if groups else ""}
}};
""",
        )

    def define_context(self):
        count = len(self.all)
        headers = {"<memory>", "<utility>", '"ecs/component_type.h"', '"ecs/errors.h"'}
        headers |= {self.header(self.context), self.header(self.matcher)}
        headers |= {f'"{self.code.header(c)}"' for c in self.uniques if c.fields}
        types = f"{accessor(self.name)}Types"
        groups = "".join(f",\n      {accessor(c.name)}_(GetGroup({self.matcher}::{c.name}()))" for c in self.uniques)
        return headers, f"""
{forward_declarations([("struct", cpp_name(c.full_name)) for c in self.all])}

namespace ecs::generated {{
{lines(f"extern const ComponentType {type_variable(c)};" for c in self.all)}

constexpr std::array<const ComponentType*, {count}> {types}{{
{lines(f"    &{type_variable(c)}," for c in self.all)}
}};
}}  // namespace ecs::generated

constexpr std::array<std::string_view, {count}> {self.lookup}::componentNames{{
{lines(f'    "{c.name}",' for c in self.all)}
}};

constexpr std::array<types::TypeToken, {count}> {self.lookup}::componentTypes{{
{lines(f"    ::types::TypeOf<{cpp_name(c.full_name)}>()," for c in self.all)}
}};

int {self.lookup}::IndexOf(types::TypeToken type) {{ return ecs::IndexOf(type, componentTypes); }}

const ecs::Matcher<{self.entity}>& {self.matcher}::Of(int index) {{
  static const auto matchers = [] {{
    std::unique_ptr<ecs::Matcher<{self.entity}>[]> all(new ecs::Matcher<{self.entity}>[{count}]);
    for (int at = 0; at < {count}; ++at) all[at] = {{at, {self.lookup}::componentNames}};
    return all;
  }}();
  return matchers[index];
}}

template class ecs::Context<{self.entity}>;
template class ecs::AReactiveSystemWithPool<{self.entity}>;

{self.context}::{self.context}()
    : Context({{"{self.name}", {self.lookup}::componentNames, ecs::generated::{types}}}){groups} {{}}
{lines(self.define_unique(component) for component in self.uniques)}"""

    def declare_unique(self, component):
        name, group = component.name, f"{accessor(component.name)}_"
        single = f"\n  {self.entity}* {accessor(name)}Entity() const {{ return {group}.Single(); }}"
        if not component.fields:
            return f"""{single}
  bool is{name}() const {{ return {accessor(name)}Entity(); }}
  // Makes an entity that has it, or destroys the one that does.
  void is{name}(bool value);"""
        return f"""{single}
  {cpp_name(component.full_name)}{"" if component.record else "&"} {accessor(name)}() const;
  bool has{name}() const {{ return {accessor(name)}Entity(); }}
  {self.entity}* Set{name}({parameters(component)});
  void Replace{name}({parameters(component)});
  // Destroys the entity that has it.
  void Remove{name}() {{ {group}.RequireSingle()->Destroy(); }}"""

    def define_unique(self, component):
        name = component.name
        if not component.fields:
            return f"""
void {self.context}::is{name}(bool value) {{
  {self.entity}* entity = {accessor(name)}Entity();
  if (value == (entity != nullptr)) return;
  if (value) CreateEntity()->is{name}(true);
  else entity->Destroy();
}}"""
        values = ", ".join(new_values(component))
        return f"""
{cpp_name(component.full_name)}{"" if component.record else "&"} {self.context}::{accessor(name)}() const {{
  return {accessor(name)}_.RequireSingle()->{accessor(name)}();
}}
{self.entity}* {self.context}::Set{name}({parameters(component)}) {{
  if (has{name}()) ecs::ThrowUniqueTaken(this->name(), "{name}", "{component.full_name}");
  {self.entity}* entity = CreateEntity();
  entity->Add{name}({values});
  return entity;
}}
void {self.context}::Replace{name}({parameters(component)}) {{
  if ({self.entity}* entity = {accessor(name)}Entity()) entity->Replace{name}({values});
  else Set{name}({values});
}}"""

    # --- event systems

    def write_event_systems(self):
        self.put(
            self.event_systems,
            f"""
#include "ecs/systems.h"

class Contexts;

// Tells the listeners of {self.name} entities what changed since its last run.
class {self.event_systems} final : public ecs::Feature {{
 public:
  using InjectedConstructor = {self.event_systems}(Contexts&);
  explicit {self.event_systems}(Contexts& contexts);
}};
""",
        )

    def define_event_systems(self):
        ordered = sorted(
            self.listeners, key=lambda l: (l.event.priority, l.component.name.lower(), l.event.removed)
        )
        headers = {'"ecs/event_system.h"', f'"{self.code.declarations.registry}"'}
        headers |= {self.header(self.event_systems), self.header(self.context)}
        headers |= {self.header(listener.name) for listener in ordered}
        headers |= {f'"{self.code.header(listener.component)}"' for listener in ordered if listener.told}
        events = f"{accessor(self.name)}Events"
        return headers, f"""
namespace ecs::generated {{
constexpr std::array<Event<{self.entity}>, {len(ordered)}> {events}{{{{
{lines(self.event(listener) for listener in ordered)}
}}}};
}}  // namespace ecs::generated

{self.event_systems}::{self.event_systems}(Contexts& contexts) {{
  ecs::AddEventSystems<{self.entity}>(*this, contexts.{accessor(self.name)}(), ecs::generated::{events});
}}"""

    def event(self, listener):
        read = "".join(
            f"\n       const auto {name} = entity->{accessor(listener.component.name)}().{name};"
            for _, name in listener.told
        )
        told = "".join(f", {name}" for _, name in listener.told)
        change = "Removed" if listener.event.removed else "Added"
        target = "AllListeners" if listener.event.to_all else "Entity"
        return f"""    {{"{listener.event_name}EventSystem", {self.index(listener.component)}, GroupEvent::{change},
     {self.index(listener)}, EventTarget::{target},
     []({self.entity}* entity, ListenerWalk& listeners) {{{read}
       while (auto* listener = listeners.Next<{listener.interface}>()) listener->{listener.callback}(entity{told});
     }}}},"""
