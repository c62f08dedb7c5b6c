"""Writes the C++ code of all entity contexts: entity_code SOURCE_ROOT OUTPUT_ROOT"""

import sys
from pathlib import Path

from declarations import DeclarationError, read_declarations
from files import Files
from writer import Code


def main():
    root, output = map(Path, sys.argv[1:])
    files = Files(output)
    try:
        Code(read_declarations(root), root, files).generate()
    except DeclarationError as error:
        sys.exit(str(error))
    files.write()


if __name__ == "__main__":
    main()
