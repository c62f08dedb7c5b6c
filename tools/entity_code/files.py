"""Writes generated files: only those whose text changed, so that nothing else is compiled again."""

from pathlib import Path

from declarations import DeclarationError


class Files:
    def __init__(self, root):
        self.root = Path(root)
        self.texts = {}

    def add(self, path, text, where):
        if path in self.texts:
            raise DeclarationError(f"{where}: {path} would be written twice; one of the names has to change")
        self.texts[path] = text

    def write(self):
        for path in self.root.rglob("*.*"):
            if str(path.relative_to(self.root)) not in self.texts:
                path.unlink()
        for name, text in self.texts.items():
            path = self.root / name
            if not path.exists() or path.read_text(encoding="utf-8") != text:
                path.parent.mkdir(parents=True, exist_ok=True)
                path.write_text(text, encoding="utf-8")
