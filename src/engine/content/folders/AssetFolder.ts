/** A folder of the asset server. */
export class AssetFolder {
  readonly subFolders: AssetFolder[] = [];

  constructor(
    readonly path: string,
    /** It holds a scene package. */
    public hasBip = false,
  ) {}

  getSubfolderByName(name: string): AssetFolder | undefined {
    const path = this.pathOf(name);
    return this.subFolders.find((folder) => folder.path === path);
  }

  getOrAddSubfolder(name: string): AssetFolder {
    const known = this.getSubfolderByName(name);
    if (known) return known;
    this.subFolders.push(new AssetFolder(this.pathOf(name)));
    return this.subFolders.at(-1)!;
  }

  /** Walks depth first, beginning with this folder. */
  *walk(): Generator<AssetFolder> {
    yield this;
    for (const folder of this.subFolders) yield* folder.walk();
  }

  private pathOf(name: string) {
    return this.path ? `${this.path}/${name}` : name;
  }
}

/** The tree of the folders that the client has loaded or has been told of. */
export class AssetsStorageStructure {
  readonly root = new AssetFolder('');

  /** Enters a folder with a scene package, and those above it. */
  addFolder(path: string): AssetFolder {
    const folder = namesOf(path).reduce((parent, name) => parent.getOrAddSubfolder(name), this.root);
    folder.hasBip = true;
    return folder;
  }

  findFolder(path: string): AssetFolder | undefined {
    return namesOf(path).reduce<AssetFolder | undefined>((parent, name) => parent?.getSubfolderByName(name), this.root);
  }
}

const namesOf = (path: string) => path.split('/').filter(Boolean);
