# The imported library `sqlite`, from where cmake/setup.sh has built it.
add_library(sqlite STATIC IMPORTED GLOBAL)
set_target_properties(sqlite PROPERTIES
    IMPORTED_LOCATION $ENV{VELTRONA_SQLITE}/lib/libsqlite3.a
    INTERFACE_INCLUDE_DIRECTORIES $ENV{VELTRONA_SQLITE}/include)
