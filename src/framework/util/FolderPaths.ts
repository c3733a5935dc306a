export enum FolderKind {
  PERSONAL,
  APPLICATION,
}

/** Written by the platform at the start. */
export class FolderPaths {
  static personalFolder: string | undefined;
  static applicationFolder: string | undefined;

  static getFolderPath(kind = FolderKind.PERSONAL): string | undefined {
    return kind === FolderKind.APPLICATION ? FolderPaths.applicationFolder : FolderPaths.personalFolder;
  }
}
