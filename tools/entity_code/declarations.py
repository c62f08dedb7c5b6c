"""Reads the declarations of entity components (*.components); docs/components.md tells their form."""

import re
from dataclasses import dataclass, field
from pathlib import Path

from cpp import FUNDAMENTAL_TYPES

NAME = r"[A-Za-z_]\w*"
FULL_NAME = rf"{NAME}(?:\.{NAME})*"


class DeclarationError(Exception):
    pass


@dataclass
class Event:
    removed: bool
    to_all: bool = False
    priority: int = 0


@dataclass
class Component:
    where: str
    source: Path  # the declaring file, from the root
    full_name: str
    base: str
    fields: list  # of (type, name), those of the base last
    own_fields: list
    contexts: list
    comment: list
    unique: bool = False
    events: list = field(default_factory=list)
    record: bool = False
    text: str = None

    parameter = None

    @property
    def name(self):
        return self.full_name.rpartition(".")[2].removesuffix("Component")

    @property
    def shared(self):
        return len(self.contexts) > 1


@dataclass
class AbstractComponent:
    where: str
    source: Path
    full_name: str
    parameter: str
    fields: list
    comment: list

    base = None

    @property
    def own_fields(self):
        return self.fields


@dataclass
class Context:
    where: str
    source: Path
    name: str
    owner: str


@dataclass
class Source:
    """What a file says for all its components."""

    includes: list = field(default_factory=list)
    forwards: list = field(default_factory=list)  # of (class or struct, name)


class Declarations:
    def __init__(self):
        self.registry = None  # the header of the class Contexts
        self.contexts = {}
        self.components = {}
        self.abstracts = {}
        self.sources = {}


def read_declarations(root):
    declarations = Declarations()
    later = []
    for path in sorted(root.rglob("*.components")):
        read_file(path, path.relative_to(root), declarations, later)
    for where, source, line, comment in later:
        try:
            read_component(where, source, line, comment, declarations)
        except DeclarationError as error:
            raise DeclarationError(f"{where}: {error}") from None
    return declarations


def read_file(path, source, declarations, later):
    contents = declarations.sources[source] = Source()
    comment = []
    for number, line in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        where = f"{path}:{number}"
        line = line.strip()
        if line.startswith("#"):
            comment.append(line[1:].strip())
            continue
        line = re.sub(r'^((?:[^"#]|"[^"]*")*)#.*', r"\1", line).strip()
        try:
            read_line(where, source, line, comment, contents, declarations, later)
        except DeclarationError as error:
            raise DeclarationError(f"{where}: {error}") from None
        comment = []


def read_line(where, source, line, comment, contents, declarations, later):
    word = line.partition(" ")[0]
    if not line:
        return
    if word == "context":
        found = match(rf"context ({NAME}) owner ({NAME})", line, "context NAME owner FOLDER")
        add_once(declarations.contexts, found[1], Context(where, source, found[1], found[2]))
    elif word == "contexts":
        declarations.registry = match(r'contexts "([^"]+)"', line, 'contexts "HEADER"')[1]
    elif word == "include":
        contents.includes.append(match(r'include ("[^"]+")', line, 'include "HEADER"')[1])
    elif word == "forward":
        found = match(r"forward (class|struct) (\w+(?:::\w+)*)", line, "forward class NAME")
        contents.forwards.append((found[1], found[2]))
    elif word == "abstract":
        found = match(rf"abstract ({FULL_NAME})(?:<({NAME})>)? \{{(.*)\}}", line, "abstract NAME { FIELDS }")
        abstract = AbstractComponent(where, source, found[1], found[2], read_fields(found[3]), comment)
        add_once(declarations.abstracts, found[1], abstract)
    else:
        later.append((where, source, line, comment))


def match(pattern, line, form):
    found = re.fullmatch(re.sub(" ", r"\\s+", pattern), line)
    if not found:
        raise DeclarationError(f"expected {form}, not: {line}")
    return found


def add_once(declared, name, entry):
    if name in declared:
        raise DeclarationError(f"{name} is declared already, at {declared[name].where}")
    declared[name] = entry


def read_component(where, source, line, comment, declarations):
    form = "NAME { FIELDS } in CONTEXTS; MARKS"
    found = re.fullmatch(rf"({FULL_NAME})\s*(?::\s*([\w.]+(?:<.+?>)?))?\s*(?:\{{(.*)\}})?\s*in\s+([^;]*)(;.*)?", line)
    if not found:
        raise DeclarationError(f"expected {form}, not: {line}")
    full_name, base, fields, contexts, marks = found.groups()
    own_fields = read_fields(fields or "")
    component = Component(
        where=where,
        source=source,
        full_name=full_name,
        base=base,
        fields=own_fields + (inherited_fields(base, declarations) if base else []),
        own_fields=own_fields,
        contexts=read_contexts(contexts, declarations.contexts),
        comment=comment,
    )
    for mark in split_marks(marks or ""):
        read_mark(mark, component)
    check_fields(component)
    add_once(declarations.components, full_name, component)


def read_fields(text):
    fields = []
    for entry in filter(None, (entry.strip() for entry in text.split(";"))):
        found = re.fullmatch(rf"(.*[\w>*&])\s*\b({NAME})", entry)
        if not found or found[1] == "const" or found[2] in FUNDAMENTAL_TYPES:
            raise DeclarationError(f"the field '{entry}' needs a type and a name")
        fields.append(found.groups())
    return fields


def check_fields(component):
    names = [name for _, name in component.fields]
    for name in names:
        if names.count(name) > 1:
            raise DeclarationError(f"there are two fields {name}")
    for shown in re.findall(r"\{(\w*)", component.text or ""):
        if shown not in names:
            raise DeclarationError(f"there is no field '{shown}' to show")


def inherited_fields(base, declarations):
    name, _, argument = base.partition("<")
    abstract = declarations.abstracts.get(name)
    if not abstract:
        raise DeclarationError(f"there is no abstract component {name}")
    if bool(argument) != bool(abstract.parameter):
        raise DeclarationError(f"{name} takes {'one type' if abstract.parameter else 'no type'} in angle brackets")
    if not abstract.parameter:
        return abstract.fields
    return [(re.sub(rf"\b{abstract.parameter}\b", argument[:-1], kind), name) for kind, name in abstract.fields]


def read_contexts(text, known):
    names = text.split()
    if not names:
        raise DeclarationError("it is in no context")
    for name in names:
        if name not in known:
            raise DeclarationError(f"there is no context {name}")
        if names.count(name) > 1:
            raise DeclarationError(f"the context {name} is named twice")
    return sorted(names, key=str.lower)


def split_marks(text):
    return filter(None, (mark.strip() for mark in re.findall(r'((?:[^;"]|"[^"]*")+)', text)))


def read_mark(mark, component):
    if mark == "unique":
        component.unique = True
    elif found := re.fullmatch(r"(added|removed)(\s+to\s+all)?(?:\s+priority\s+(-?\d+))?", mark):
        event = Event(found[1] == "removed", bool(found[2]), int(found[3] or 0))
        if any(other.removed == event.removed for other in component.events):
            raise DeclarationError(f"there are two events '{found[1]}'")
        component.events.append(event)
    elif mark == "record":
        component.record = True
    elif found := re.fullmatch(r'text\s+"(.*)"', mark):
        component.text = found[1]
    else:
        raise DeclarationError(f"unknown mark '{mark}'")
