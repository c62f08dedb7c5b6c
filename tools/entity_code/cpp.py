"""Pieces of C++ text."""

import re

# The standard headers that are not named like what they hold.
STANDARD_HEADERS = {
    "function": "functional",
    "pair": "utility",
    "shared_ptr": "memory",
    "unique_ptr": "memory",
    "weak_ptr": "memory",
}
FUNDAMENTAL_TYPES = {"bool", "char", "const", "double", "float", "int", "long", "short", "signed", "unsigned", "void"}


def snake(name):
    name = re.sub(r"([a-z0-9])([A-Z])", r"\1_\2", name)
    return re.sub(r"([A-Z])([A-Z][a-z])", r"\1_\2", name).lower()


def accessor(name):
    return name[0].lower() + name[1:]


def cpp_name(full_name):
    return "::" + full_name.replace(".", "::")


def lines(items):
    return "\n".join(items)


def include_lines(headers):
    """<…> before "…"."""
    groups = [[h for h in sorted(set(headers)) if (h[0] == "<") == standard] for standard in (True, False)]
    return "\n\n".join(lines(f"#include {header}" for header in group) for group in groups if group)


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


def standard_headers(fields):
    """Those that the types of fields name themselves."""
    names = {name for kind, _ in fields for name in re.findall(r"\bstd::(\w+)", kind)}
    return [f"<{STANDARD_HEADERS.get(name, name)}>" for name in names]


def type_names(fields):
    """The short names of this project's types in the types of fields."""
    kinds = " ".join(kind for kind, _ in fields)
    return set(re.findall(r"(?<!std::)\b(\w+)\b(?!::)", kinds)) - FUNDAMENTAL_TYPES


def argument(field):
    return f"new{field[0].upper()}{field[1:]}"


def parameters(component):
    """For a function that takes new values for all fields."""
    return ", ".join(f"{kind} {argument(name)}" for kind, name in component.fields)


def new_values(component):
    """Those parameters, to be handed on."""
    return [f"std::move({argument(name)})" for _, name in component.fields]
