import { inject } from '#core/di/inject';
import { sha256 } from '#core/sha256';
import { IVarnicaKeyValueStorage } from '../../services/settings/VarnicaKeyValueStorage';

/** Keeps the digests by which stored content is known to be whole. */
export class ContentHashController {
  private readonly storage = inject(IVarnicaKeyValueStorage);

  isValid(storageKey: string, content: string): boolean {
    const stored = this.storage.get(String, storageKey, '');
    return stored !== '' && stored.toLowerCase() === sha256(content);
  }

  saveHash(storageKey: string, content: string) {
    this.storage.put(storageKey, sha256(content));
  }

  clear(storageKey: string) {
    this.storage.remove(storageKey);
  }
}
export { ContentHashController as IContentHashController };
