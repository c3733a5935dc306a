import { Disposable } from '../resources/Disposable';
import { StreamResolver } from './resolvers/StreamResolver';
import { MemoryStream, type Stream } from './streams';

export interface IStorage extends Disposable {
  openStream(name: string): Stream | undefined;
}

/** One folder of the files that ship with the client. A page has no disk, so they are handed in as bytes. */
export class AssetStorage extends Disposable implements IStorage {
  constructor(
    private readonly directory: string,
    private readonly files: Map<string, Uint8Array>,
  ) {
    super();
  }

  openStream(name: string): MemoryStream | undefined {
    const bytes = this.files.get(StreamResolver.pathJoin(this.directory, name));
    return bytes && new MemoryStream(bytes);
  }

  embedBytes(name: string, bytes: Uint8Array) {
    this.files.set(StreamResolver.pathJoin(this.directory, name), bytes);
  }
}
