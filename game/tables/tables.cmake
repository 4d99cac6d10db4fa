# The catalogue's tables are compiled in from the text files beside this one.
