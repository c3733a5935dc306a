import { shell } from './shell';

export class StorageStub {
  private keys: readonly string[] = [];
  private areKeysStale = true;

  get length(): number {
    return this.freshKeys().length;
  }

  key(index: number): string | null {
    return this.freshKeys()[index] ?? null;
  }

  getItem(key: unknown): string | null {
    return shell.__storageGet(String(key));
  }

  setItem(key: unknown, value: unknown) {
    this.areKeysStale = true;
    shell.__storagePut(String(key), String(value));
  }

  removeItem(key: unknown) {
    this.areKeysStale = true;
    shell.__storageDelete(String(key));
  }

  clear() {
    this.areKeysStale = true;
    shell.__storageClear();
  }

  private freshKeys() {
    if (this.areKeysStale) this.keys = shell.__storageGetAllKeys();
    this.areKeysStale = false;
    return this.keys;
  }
}
