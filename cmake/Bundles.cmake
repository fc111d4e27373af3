# For the hashes of content bundles.
pkg_check_modules(CRYPTO REQUIRED IMPORTED_TARGET libcrypto)
target_link_libraries(common INTERFACE PkgConfig::CRYPTO)
