import { KeyNotFoundException } from '#core/errors';
import { readText } from '#engine/content/streams';
import type { AssetFileSystem } from '#engine/platform/AssetFileSystem';

export class LocalConfigLoader {
  /** The text of a file that ships with the client. */
  static loadConfig(fileSystem: AssetFileSystem, name: string): string {
    const stream = fileSystem.assetStorage.openStream(name);
    if (!stream) throw new KeyNotFoundException(`The client has no file ${name}`);
    try {
      return readText(stream) ?? '';
    } finally {
      stream.dispose();
    }
  }
}
