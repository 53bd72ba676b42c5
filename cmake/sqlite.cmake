# The imported library `sqlite`, from where cmake/setup.sh has built it.
add_library(sqlite STATIC IMPORTED GLOBAL)
set_target_properties(sqlite PROPERTIES
    IMPORTED_LOCATION ${PROJECT_SOURCE_DIR}/build/needs/sqlite/lib/libsqlite3.a
    INTERFACE_INCLUDE_DIRECTORIES ${PROJECT_SOURCE_DIR}/build/needs/sqlite/include)
