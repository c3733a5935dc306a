import { NotImplementedException } from '#core/errors';
import type { IStorage } from '#engine/content/AssetStorage';
import { splitPath } from '#engine/content/paths';
import { Disposable } from '#engine/resources/Disposable';

/** Knows the paths of one folder of assets. It has the role of a storage, but holds no files. */
export class AssetPathHelper extends Disposable implements IStorage {
  constructor(readonly directory: string) {
    super();
  }

  getDirectoryName(path: string) {
    return splitPath(path).folder;
  }

  getFileName(path: string) {
    return splitPath(path).file;
  }

  getAssetName(path: string) {
    return this.getFileName(path);
  }

  combinePath(first: string, second: string) {
    return [first.replace(/\/$/, ''), second].filter(Boolean).join('/');
  }

  openStream(): never {
    throw new NotImplementedException();
  }

  streamExists(): never {
    throw new NotImplementedException();
  }

  getEntries(): never {
    throw new NotImplementedException();
  }
}
