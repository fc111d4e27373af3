#!/usr/bin/env python3
"""Packs content into bundles, laid out as the game looks for them on its content server.

    make_bundles.py CONTENT OUTPUT [--platform Standalones] [--name NAME]

Every folder of CONTENT becomes one bundle, called like the folder. Its dependencies may stand in a file
"dependencies.txt" in it, one bundle name a line. What the game reads of a bundle: config/, microevents/ and texts/ (by the
names of the files), views/, sounds/, and sprites/ with packed pages.
"""
import argparse
import datetime
import hashlib
import json
import pathlib
import struct
import zlib

DEPENDENCIES = "dependencies.txt"


def pack(files):
    """The bytes of a bundle, and its hash. `files` maps names to bytes."""
    index, data = [], b""
    for name, content in sorted(files.items()):
        packed = zlib.compress(content, 9)
        index.append({"name": name, "size": len(content), "packed": len(packed)})
        data += packed
    index = json.dumps(index).encode()
    body = struct.pack("<I", len(index)) + index + data
    digest = hashlib.sha256(body).digest()[:16]
    return b"WBUNDLE1" + digest + body, digest.hex()


def read_folder(folder):
    return {
        path.relative_to(folder).as_posix(): path.read_bytes()
        for path in folder.rglob("*")
        if path.is_file() and path.name != DEPENDENCIES
    }


def with_indirect(name, direct):
    found = []
    for other in direct[name]:
        for bundle in [other, *with_indirect(other, direct)]:
            if bundle not in found and bundle != name:
                found.append(bundle)
    return found


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("content", type=pathlib.Path)
    parser.add_argument("output", type=pathlib.Path)
    parser.add_argument("--platform", default="Standalones")
    parser.add_argument("--name", default="content", help="begins the name of the version")
    options = parser.parse_args()

    version = f"{options.name}_{datetime.datetime.now(datetime.timezone.utc):%Y%m%dT%H%M%SZ}"
    folder = options.output / version / options.platform
    folder.mkdir(parents=True)
    sources = sorted(path for path in options.content.iterdir() if path.is_dir())
    direct = {}
    for source in sources:
        listed = source / DEPENDENCIES
        direct[source.name] = listed.read_text().split() if listed.exists() else []
    manifest = {}
    for source in sources:
        data, digest = pack(read_folder(source))
        (folder / source.name).write_bytes(data)
        manifest[source.name] = {"hash": digest, "dependencies": with_indirect(source.name, direct)}
    data, _ = pack({"manifest.json": json.dumps(manifest, indent=1).encode()})
    (folder / f"{options.platform}.bundle").write_bytes(data)

    versions = options.output / "versions"
    versions.mkdir(exist_ok=True)
    (versions / f"{options.platform}_current.info").write_text(version)
    print(version)


if __name__ == "__main__":
    main()
