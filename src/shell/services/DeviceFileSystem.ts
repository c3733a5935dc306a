import type {
  EntryOptions,
  PluginDirectoryEntry,
  PluginDirectoryReader,
  PluginEntry,
  PluginFile,
  PluginFileEntry,
  PluginFileSystem,
  PluginFileWriter,
} from '../envelope/plugins';
import { askPlugin, plugins } from './plugins';

export class DeviceFileSystem {
  get TEMPORARY(): number {
    return plugins().files.TEMPORARY;
  }

  get PERSISTENT(): number {
    return plugins().files.PERSISTENT;
  }

  requestFileSystem(kind: number, size: number): Promise<PluginFileSystem> {
    return askPlugin((...ends) => plugins().files.requestFileSystem(kind, size, ...ends));
  }

  async resolveLocalFileSystemURL(address: string) {
    const entry = await askPlugin<PluginEntry>((...ends) =>
      plugins().files.resolveLocalFileSystemURL(address, ...ends),
    );
    return fileSystemEntryFactory(entry);
  }

  resolveLocalFileSystemURI(address: string) {
    return this.resolveLocalFileSystemURL(address);
  }
}

export const fileSystemEntryFactory = (entry: PluginEntry): FileSystemDirectoryEntry | FileSystemFileEntry =>
  entry.isDirectory ? new FileSystemDirectoryEntry(entry) : new FileSystemFileEntry(entry);

export abstract class FileSystemEntry<E extends PluginEntry> {
  constructor(protected readonly entry: E) {}

  get name(): string {
    return this.entry.name;
  }

  get fullPath(): string {
    return this.entry.fullPath;
  }

  remove(): Promise<void> {
    return askPlugin((...ends) => this.entry.remove(...ends));
  }
}

export class FileSystemFileEntry extends FileSystemEntry<PluginFileEntry> {
  createWriter(): Promise<PluginFileWriter> {
    return askPlugin((...ends) => this.entry.createWriter(...ends));
  }

  file(): Promise<PluginFile> {
    return askPlugin((...ends) => this.entry.file(...ends));
  }
}

export class FileSystemDirectoryEntry extends FileSystemEntry<PluginDirectoryEntry> {
  createReader(): FileSystemDirectoryReader {
    return new FileSystemDirectoryReader(this.entry.createReader());
  }

  async getFile(path: string, options: EntryOptions = {}): Promise<FileSystemFileEntry> {
    return new FileSystemFileEntry(await askPlugin((...ends) => this.entry.getFile(path, options, ...ends)));
  }

  async getDirectory(path: string, options: EntryOptions = {}): Promise<FileSystemDirectoryEntry> {
    return new FileSystemDirectoryEntry(await askPlugin((...ends) => this.entry.getDirectory(path, options, ...ends)));
  }

  removeRecursively(): Promise<void> {
    return askPlugin((...ends) => this.entry.removeRecursively(...ends));
  }
}

export class FileSystemDirectoryReader {
  constructor(private readonly reader: PluginDirectoryReader) {}

  /** The entries of one read; a long directory needs several, until one is empty. */
  async readEntries() {
    return (await askPlugin<PluginEntry[]>((...ends) => this.reader.readEntries(...ends))).map(fileSystemEntryFactory);
  }
}
