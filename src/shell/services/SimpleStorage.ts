import { inject } from '#core/di/inject';
import { DeviceFileSystem, FileSystemDirectoryEntry } from './DeviceFileSystem';
import { Logger } from './NativeLogger';
import { askPlugin } from './plugins';
import { Settings } from './Settings';

/** Texts in files of the device, for what is too long for the key-value storage. */
export abstract class SimpleStorage {
  protected readonly fileSystem = inject(DeviceFileSystem);
  protected readonly settings = inject(Settings);
  private readonly logger = inject(Logger);

  /** Returns nothing when the file is missing or cannot be read. */
  async readAsync(name: string): Promise<string | undefined> {
    try {
      const entry = await (await this.openFolderAsync()).getFile(encodeURIComponent(name));
      const file = await entry.file();
      return await askPlugin<string>((...ends) => file.readText(...ends));
    } catch (error) {
      this.logger.warn(`SimpleStorage - Could not read ${name}`, error);
      return undefined;
    }
  }

  async writeAsync(name: string, text: string) {
    const entry = await (await this.openFolderAsync()).getFile(encodeURIComponent(name), { create: true });
    const writer = await entry.createWriter();
    await askPlugin((...ends) => writer.write(text, ...ends));
  }

  protected abstract openFolderAsync(): Promise<FileSystemDirectoryEntry>;
}

export class SimpleStorageAndroid extends SimpleStorage {
  /** One for each stage, so that a developer's files do not mix. */
  protected async openFolderAsync() {
    const { root } = await this.fileSystem.requestFileSystem(this.fileSystem.PERSISTENT, 0);
    const stage = this.settings.getItem('stageLabel') ?? 'Prod';
    return new FileSystemDirectoryEntry(root).getDirectory(`storage-${encodeURIComponent(stage)}`, { create: true });
  }
}
