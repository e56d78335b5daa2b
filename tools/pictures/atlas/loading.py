"""The first screens' harbour once more, for the windows that show it after the start."""
import harbour

PICTURES = {"harbour": harbour.PICTURES["harbour"]}
