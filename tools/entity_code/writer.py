"""Turns component declarations into C++."""

import re
from dataclasses import dataclass

LARGEST_CONTEXT = 512  # ecs::ComponentSet::Capacity
BODIES_PER_SOURCE = 50


@dataclass
class Listener:
    """The listeners of one event in one context, which are a component too."""

    context: str
    component: object
    event: object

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
    def type_name(self):
        return f"{self.name}Component"

    full_name = type_name

    @property
    def interface(self):
        return f"I{self.name}"

    @property
    def callback(self):
        return f"On{self.component.name}{self.removed}"

    @property
    def values(self):
        return [] if self.event.removed else self.component.fields

    @property
    def fields(self):
        return [(f"std::vector<{self.interface}*>", "value")]

    record = False
    shared = False


def snake(name):
    name = re.sub(r"([a-z0-9])([A-Z])", r"\1_\2", name)
    return re.sub(r"([A-Z])([A-Z][a-z])", r"\1_\2", name).lower()


STANDARD_HEADERS = {
    "function": "functional",
    "pair": "utility",
    "shared_ptr": "memory",
    "unique_ptr": "memory",
    "weak_ptr": "memory",
}


FUNDAMENTAL_TYPES = {"bool", "char", "const", "double", "float", "int", "long", "short", "signed", "unsigned", "void"}


def standard_headers(fields):
    """Those that the field types name themselves."""
    names = {name for kind, _ in fields for name in re.findall(r"\bstd::(\w+)", kind)}
    return [f"<{STANDARD_HEADERS.get(name, name)}>" for name in sorted(names)]


def accessor(name):
    return name[0].lower() + name[1:]


def cpp(full_name):
    return "::" + full_name.replace(".", "::")


def argument(field):
    return f"new{field[0].upper()}{field[1:]}"


def parameters(component):
    return ", ".join(f"{kind} {argument(name)}" for kind, name in component.fields)


def include_lines(headers):
    """<…> before "…"."""
    groups = [[header for header in sorted(set(headers)) if (header[0] == "<") == standard] for standard in (True, False)]
    return "\n\n".join(lines(f"#include {header}" for header in group) for group in groups if group)


def lines(items):
    return "\n".join(items)


def forward_declarations(names):
    """Of (class or struct, name with ::), grouped by namespace."""
    spaces = {}
    for kind, name in sorted(set(names), key=lambda entry: entry[1]):
        space, _, short = name.removeprefix("::").rpartition("::")
        spaces.setdefault(space, []).append(f"{kind} {short};")
    return lines(
        lines(declared) if not space else f"namespace {space} {{\n{lines(declared)}\n}}"
        for space, declared in sorted(spaces.items())
    )


class Code:
    def __init__(self, declarations, root, files):
        self.declarations = declarations
        self.root = root
        self.files = files
        self.header_texts = {}

    def generate(self):
        for source in self.declarations.sources:
            self.write_component_headers(source)
            self.write_component_types(source)
        for context in self.declarations.contexts.values():
            ContextCode(self, context).write()

    def components_of(self, context):
        return [c for c in self.declarations.components.values() if context in c.contexts]

    # --- what stands with the declaring file

    def folder(self, source):
        return f"{source.parent.as_posix()}/generated"

    def header(self, component):
        return f"{self.folder(component.source)}/{snake(component.type_name)}.h"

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
        kinds = " ".join(kind for kind, _ in component.fields)
        needed = set()
        for name in set(re.findall(r"(?<!std::)\b(\w+)\b(?!::)", kinds)) - forwarded - FUNDAMENTAL_TYPES:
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

    def forwards(self, component):
        """The types that its fields refer to and that are only declared."""
        kinds = " ".join(kind for kind, _ in component.fields)
        declared = self.declarations.sources[component.source].forwards
        return [(kind, name) for kind, name in declared if re.search(rf"\b{name}\b", kinds)]

    def write(self, path, text, where):
        text = re.sub(r"\n{3,}", "\n\n", text.strip()) + "\n"
        text = text.replace("public:\n\n", "public:\n")
        self.files.add(path, text, where)

    def write_component_headers(self, source):
        own = [c for c in self.declarations.abstracts.values() if c.source == source]
        own += [c for c in self.declarations.components.values() if c.source == source]
        for component in own:
            self.write_component_header(component)
            if getattr(component, "shared", False):
                self.write_interface(component)

    def write_component_header(self, component):
        space, _, name = component.full_name.rpartition(".")
        base = getattr(component, "base", None)
        abstract = self.declarations.abstracts[base.partition("<")[0]] if base else None
        template = getattr(component, "parameter", None)
        own_fields = component.own_fields if hasattr(component, "own_fields") else component.fields
        self.write(
            f"{self.folder(component.source)}/{snake(name)}.h",
            f"""
#pragma once

{self.includes([component])}
{f'#include "{self.folder(abstract.source)}/{snake(abstract.full_name.rpartition(".")[2])}.h"' if base else ""}

{forward_declarations(self.forwards(component))}

{f"namespace {space.replace('.', '::')} {{" if space else ""}

{lines(f"// {line}" for line in component.comment)}
{f"template <class {template}>" if template else ""}
struct {name}{f" : {cpp(base)}" if base else ""} {{
{lines(f"  {kind} {field}{{}};" for kind, field in own_fields)}
}};

{f"}}  // namespace {space.replace('.', '::')}" if space else ""}
""",
            component.where,
        )

    def write_interface(self, component):
        members = []
        if component.fields:
            result = cpp(component.full_name) + ("" if component.record else "&")
            members = [
                f"{result} {accessor(component.name)}() const",
                f"bool has{component.name}() const",
                f"void Add{component.name}({parameters(component)})",
                f"void Replace{component.name}({parameters(component)})",
                f"void Remove{component.name}()",
            ]
        else:
            members = [f"bool is{component.name}() const", f"void is{component.name}(bool value)"]
        self.write(
            self.interface_header(component),
            f"""
#pragma once

{self.includes([component])}

{forward_declarations(self.forwards(component) + [("struct", cpp(component.full_name))])
 if component.fields else ""}

// Entities of {", ".join(component.contexts)}.
class I{component.name}Entity {{
 public:
{lines(f"  virtual {member} = 0;" for member in members)}

 protected:
  ~I{component.name}Entity() = default;
}};
""",
            component.where,
        )

    def write_component_types(self, source):
        components = [c for c in self.declarations.components.values() if c.source == source]
        if not components:
            return
        self.write(
            f"{self.folder(source)}/{source.stem}_component_types.cpp",
            f"""
#include "ecs/component_type.h"
{'#include "types/value.h"' if any(c.text for c in components) else ""}
{lines(f'#include "{self.header(c)}"' for c in components)}

namespace ecs::generated {{

{lines(component_type(c) for c in components)}

}}  // namespace ecs::generated
""",
            components[0].where,
        )


def type_variable(component):
    return component.full_name.replace(".", "_")


def component_type(component):
    """The definition of what contexts know of a component's type."""
    name = cpp(component.full_name)
    text = ""
    if getattr(component, "text", None):
        pieces = []
        for index, piece in enumerate(re.split(r"[{}]", component.text)):
            if index % 2:
                pieces.append(f"types::TextOf(component.{piece})")
            elif piece:
                pieces.append(f'std::string("{piece}")')
        used = "component" if "{" in component.text else "/*component*/"
        cast = f"const auto& component = *static_cast<const {name}*>(from); " if "{" in component.text else ""
        used = "from" if cast else "/*from*/"
        text = f", [](const void* {used}) {{ {cast}return {' + '.join(pieces)}; }}"
    variable = f"extern const ComponentType {type_variable(component)};\nconst ComponentType {type_variable(component)}"
    if not component.fields:
        return f"{variable} = FlagType<{name}>({text.removeprefix(', ')});"
    recycled = " ".join(f"Recycle(component.{field});" for _, field in component.fields)
    return f"""{variable} = ValueType<{name}>([](void* from) {{
  auto& component = *static_cast<{name}*>(from);
  {recycled}
}}{text});"""


class ContextCode:
    def __init__(self, code, context):
        self.code = code
        self.where = context.where
        self.name = context.name
        self.folder = f"{context.owner}/generated"
        self.components = code.components_of(context.name)
        self.listeners = [
            Listener(context.name, component, event)
            for component in self.components
            for event in component.events_in(context.name)
        ]
        # The place in this order is the component's index.
        self.all = sorted(self.components + self.listeners, key=lambda c: c.full_name.lower())
        if len(self.all) > LARGEST_CONTEXT:
            raise ValueError(f"{self.where}: {self.name} has more than {LARGEST_CONTEXT} components")

    def write(self):
        self.write_lookup()
        self.write_listeners()
        self.write_entity()
        self.write_matcher()
        self.write_context()
        self.write_entity_bodies()
        if self.code.declarations.registry:
            self.write_event_systems()

    def path(self, name):
        return f"{self.folder}/{snake(name)}"

    def put(self, path, text):
        self.code.write(path, text, self.where)

    def forwards(self, components):
        return [need for component in components for need in self.code.forwards(component)]

    def index(self, component):
        return f"{self.name}ComponentsLookup::{component.name}"

    # --- lookup and matcher

    def write_lookup(self):
        self.put(
            self.path(f"{self.name}ComponentsLookup") + ".h",
            f"""
#pragma once

#include <array>
#include <string_view>

#include "types/type_token.h"

// The components of {self.name} entities by index.
struct {self.name}ComponentsLookup {{
{lines(f"  static constexpr int {c.name} = {index};" for index, c in enumerate(self.all))}

  static constexpr int TotalComponents = {len(self.all)};
  static const std::array<std::string_view, TotalComponents> componentNames;
  static const std::array<types::TypeToken, TotalComponents> componentTypes;
  // -1 when the context has no such component.
  static int IndexOf(types::TypeToken componentType);
}};
""",
        )

    def write_matcher(self):
        entity = f"{self.name}Entity"
        self.put(
            self.path(f"{self.name}Matcher") + ".h",
            f"""
#pragma once

#include "ecs/matcher.h"
#include "{self.path(f"{self.name}ComponentsLookup")}.h"

class {entity};

// Which {self.name} entities a group holds or a system waits for.
class {self.name}Matcher {{
 public:
{lines(f"  static const ecs::Matcher<{entity}>& {c.name}() {{ return Of({self.index(c)}); }}" for c in self.all)}

  // Of component indices or of other matchers.
  template <class... Part>
  static ecs::Matcher<{entity}> AllOf(const Part&... parts) {{
    return ecs::Matcher<{entity}>::AllOf(parts...);
  }}
  template <class... Part>
  static ecs::Matcher<{entity}> AnyOf(const Part&... parts) {{
    return ecs::Matcher<{entity}>().AnyOf(parts...);
  }}

 private:
  static const ecs::Matcher<{entity}>& Of(int index);
}};
""",
        )

    # --- listeners

    def listener_header(self, listener):
        return self.path(listener.name) + ".h"

    def write_listeners(self):
        entity = f"{self.name}Entity"
        for listener in self.listeners:
            told = [listener.component] if listener.values else []
            values = "".join(f", {kind} {name}" for kind, name in listener.values)
            self.put(
                self.listener_header(listener),
                f"""
#pragma once

{self.code.includes(told, "<vector>")}

{forward_declarations(self.forwards(told))}
class {entity};

class {listener.interface} {{
 public:
  virtual void {listener.callback}({entity}* entity{values}) = 0;

 protected:
  ~{listener.interface}() = default;
}};

// In the order in which they subscribed.
struct {listener.type_name} {{
  std::vector<{listener.interface}*> value;
}};
""",
            )

    # --- entity

    def write_entity(self):
        shared = sorted((c for c in self.components if c.shared), key=lambda c: c.name.lower())
        forwards = self.forwards(self.components)
        forwards += [("struct", cpp(c.full_name)) for c in self.all if c.fields]
        forwards += [("class", listener.interface) for listener in self.listeners]
        own_headers = ["<vector>", '"ecs/entity.h"', f'"{self.path(f"{self.name}ComponentsLookup")}.h"']
        own_headers += [f'"{self.code.interface_header(component)}"' for component in shared]
        bases = "".join(f",\n      public I{c.name}Entity" for c in shared)
        self.put(
            self.path(f"{self.name}Entity") + ".h",
            f"""
#pragma once

{self.code.includes(self.components, *own_headers)}

{forward_declarations(forwards)}

class {self.name}Entity final
    : public ecs::EntityWith<{self.name}ComponentsLookup::TotalComponents>{bases} {{
 public:
{lines(self.declare_accessors(component) for component in self.all)}
}};
""",
        )

    def declare_accessors(self, component):
        name, index = component.name, self.index(component)
        override = " override" if component.shared else ""
        if not component.fields:
            return f"""
  bool is{name}() const{override} {{ return HasComponent({index}); }}
  void is{name}(bool value){override} {{ SetFlag({index}, value); }}"""
        kind = cpp(component.full_name)
        read = f"""{kind}& {accessor(name)}() const{override} {{
    return *static_cast<{kind}*>(GetComponent({index}));
  }}"""
        if component.record:
            read = f"{kind} {accessor(name)}() const{override};"
        one = ""
        if isinstance(component, Listener):
            one = f"""
  void Add{name}({component.interface}* value);
  void Remove{name}({component.interface}* value, bool removeComponentWhenEmpty = true);"""
        return f"""
  {read}
  bool has{name}() const{override} {{ return HasComponent({index}); }}
  void Add{name}({parameters(component)}){override};
  void Replace{name}({parameters(component)}){override};
  void Remove{name}(){override} {{ RemoveComponent({index}); }}{one}"""

    def write_entity_bodies(self):
        bodies = [component for component in self.all if component.fields]
        for part, start in enumerate(range(0, len(bodies), BODIES_PER_SOURCE), 1):
            own = bodies[start : start + BODIES_PER_SOURCE]
            headers = [
                self.listener_header(c) if isinstance(c, Listener) else self.code.header(c) for c in own
            ]
            listeners = [c for c in own if isinstance(c, Listener)]
            types = ""
            if listeners:
                types = f"""
namespace ecs::generated {{

{lines(component_type(listener) for listener in listeners)}

}}  // namespace ecs::generated"""
            self.put(
                f"{self.path(f'{self.name}Entity')}_{part}.cpp",
                f"""
#include "{self.path(f"{self.name}Entity")}.h"

#include <utility>

#include "ecs/component_type.h"
#include "ecs/listeners.h"
{lines(f'#include "{header}"' for header in headers)}
{types}

{lines(self.define_accessors(component) for component in own)}
""",
            )

    def define_accessors(self, component):
        name, index, kind = component.name, self.index(component), cpp(component.full_name)
        entity = f"{self.name}Entity"
        text = ""
        if component.record:
            text += f"""
{kind} {entity}::{accessor(name)}() const {{
  return *static_cast<{kind}*>(GetComponent({index}));
}}"""
        for change in ("Add", "Replace"):
            text += f"""
void {entity}::{change}{name}({parameters(component)}) {{
  auto* component = static_cast<{kind}*>(CreateComponent({index}));
{lines(f"  component->{field} = std::move({argument(field)});" for _, field in component.fields)}
  {change}Component({index}, component);
}}"""
        if isinstance(component, Listener):
            text += f"""
void {entity}::Add{name}({component.interface}* value) {{
  ecs::AddListener<{kind}>(*this, {index}, value);
}}
void {entity}::Remove{name}({component.interface}* value, bool removeComponentWhenEmpty) {{
  ecs::RemoveListener<{kind}>(*this, {index}, value, removeComponentWhenEmpty);
}}"""
        return text

    # --- context

    def write_context(self):
        context, entity = f"{self.name}Context", f"{self.name}Entity"
        uniques = [c for c in self.components if self.name in c.unique]
        uniques.sort(key=lambda c: c.name.lower())
        self.put(
            self.path(context) + ".h",
            f"""
#pragma once

#include "ecs/context.h"
#include "{self.path(entity)}.h"

class {context} final : public ecs::Context<{entity}> {{
 public:
  {context}();
{lines(self.declare_unique(component) for component in uniques)}
{f'''
 private:
{lines(f"  ecs::Group<{entity}>& {accessor(c.name)}_;" for c in uniques)}''' if uniques else ""}
}};
""",
        )
        count = len(self.all)
        self.put(
            self.path(context) + ".cpp",
            f"""
#include "{self.path(context)}.h"

#include <algorithm>
#include <utility>

#include "ecs/errors.h"
#include "{self.path(f"{self.name}Matcher")}.h"
{lines(f'#include "{self.code.header(c)}"' for c in uniques if c.fields)}

{forward_declarations([("struct", cpp(c.full_name)) for c in self.all])}

namespace ecs::generated {{
{lines(f"extern const ComponentType {type_variable(c)};" for c in self.all)}
}}  // namespace ecs::generated

namespace {{

constexpr std::array<const ecs::ComponentType*, {count}> knownTypes{{
{lines(f"    &ecs::generated::{type_variable(c)}," for c in self.all)}
}};

}}  // namespace

constexpr std::array<std::string_view, {count}> {self.name}ComponentsLookup::componentNames{{
{lines(f'    "{c.name}",' for c in self.all)}
}};

constexpr std::array<types::TypeToken, {count}> {self.name}ComponentsLookup::componentTypes{{
{lines(f"    ::types::TypeOf<{cpp(c.full_name)}>()," for c in self.all)}
}};

int {self.name}ComponentsLookup::IndexOf(types::TypeToken componentType) {{
  const auto found = std::find(componentTypes.begin(), componentTypes.end(), componentType);
  return found == componentTypes.end() ? -1 : static_cast<int>(found - componentTypes.begin());
}}

const ecs::Matcher<{entity}>& {self.name}Matcher::Of(int index) {{
  static const auto matchers = ecs::SingleMatchers<{entity}>({self.name}ComponentsLookup::componentNames);
  return matchers[static_cast<std::size_t>(index)];
}}

{context}::{context}()
    : Context({{"{self.name}", {self.name}ComponentsLookup::componentNames, knownTypes}})
{lines(f"    , {accessor(c.name)}_(GetGroup({self.name}Matcher::{c.name}()))" for c in uniques)} {{}}

{lines(self.define_unique(component) for component in uniques)}
""",
        )

    def declare_unique(self, component):
        name, entity = component.name, f"{self.name}Entity"
        single = f"  {entity}* {accessor(name)}Entity() const {{ return {accessor(name)}_.Single(); }}"
        if not component.fields:
            return f"""
{single}
  bool is{name}() const {{ return {accessor(name)}Entity(); }}
  // Makes an entity that has it, or destroys the one that does.
  void is{name}(bool value);"""
        kind = cpp(component.full_name)
        read = f"{kind}& {accessor(name)}() const {{ return {accessor(name)}_.RequireSingle()->{accessor(name)}(); }}"
        if component.record:
            read = f"{kind} {accessor(name)}() const;"
        return f"""
{single}
  {read}
  bool has{name}() const {{ return {accessor(name)}Entity(); }}
  {entity}* Set{name}({parameters(component)});
  void Replace{name}({parameters(component)});
  // Destroys the entity that has it.
  void Remove{name}() {{ {accessor(name)}_.RequireSingle()->Destroy(); }}"""

    def define_unique(self, component):
        name, entity, context = component.name, f"{self.name}Entity", f"{self.name}Context"
        if not component.fields:
            return f"""
void {context}::is{name}(bool value) {{
  {entity}* entity = {accessor(name)}Entity();
  if (value == (entity != nullptr)) return;
  if (value) CreateEntity()->is{name}(true);
  else entity->Destroy();
}}"""
        moved = ", ".join(f"std::move({argument(field)})" for _, field in component.fields)
        read = ""
        if component.record:
            read = f"""
{cpp(component.full_name)} {context}::{accessor(name)}() const {{
  return {accessor(name)}_.RequireSingle()->{accessor(name)}();
}}"""
        return f"""{read}
{entity}* {context}::Set{name}({parameters(component)}) {{
  if (has{name}()) ecs::ThrowUniqueTaken(name(), "{name}", "{component.full_name}");
  {entity}* entity = CreateEntity();
  entity->Add{name}({moved});
  return entity;
}}
void {context}::Replace{name}({parameters(component)}) {{
  if ({entity}* entity = {accessor(name)}Entity()) entity->Replace{name}({moved});
  else Set{name}({moved});
}}"""

    # --- event systems

    def write_event_systems(self):
        name = f"{self.name}EventSystems"
        listeners = sorted(
            self.listeners, key=lambda l: (l.event.priority, l.component.name.lower(), l.event.removed)
        )
        self.put(
            self.path(name) + ".h",
            f"""
#pragma once

#include "ecs/systems.h"

class Contexts;

// Tells the listeners of {self.name} entities what changed since its last run.
class {name} final : public ecs::Systems {{
 public:
  using InjectedConstructor = {name}(Contexts&);
  explicit {name}(Contexts& contexts);
}};
""",
        )
        headers = sorted({self.code.header(l.component) for l in listeners if l.values})
        headers += [self.listener_header(l) for l in listeners]
        self.put(
            self.path(name) + ".cpp",
            f"""
#include "{self.path(name)}.h"

#include "{self.code.declarations.registry}"
#include "ecs/event_system.h"
#include "{self.path(f"{self.name}Context")}.h"
{lines(f'#include "{header}"' for header in headers)}

{lines(self.event_system(listener) for listener in listeners)}

{name}::{name}([[maybe_unused]] Contexts& contexts) {{
{lines(f"  Add(std::make_shared<{l.event_name}EventSystem>(contexts));" for l in listeners)}
}}
""",
        )

    def event_system(self, listener):
        entity, component = f"{self.name}Entity", listener.component
        system = f"{listener.event_name}EventSystem"
        values = lines(
            f"    const auto {name} = entity->{accessor(component.name)}().{name};" for _, name in listener.values
        )
        passed = "".join(f", {name}" for _, name in listener.values)
        return f"""
class {system} final : public ecs::AEventSystem<{entity}> {{
 public:
  explicit {system}(Contexts& contexts)
      : AEventSystem(contexts.{accessor(self.name)}(), {self.index(component)},
                     ecs::GroupEvent::{"Removed" if listener.event.removed else "Added"}, {self.index(listener)},
                     Target::{"AllListeners" if listener.event.to_all else "Entity"}) {{}}

 private:
  void Deliver({entity}* entity) override {{
{values}
    Tell<{listener.type_name}>(entity, [&]({listener.interface}* listener) {{
      listener->{listener.callback}(entity{passed});
    }});
  }}
}};"""
