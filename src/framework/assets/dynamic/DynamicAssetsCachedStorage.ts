import type { DynamicAssetPackDto } from '../../api/assets/DynamicAssetPackDto';

/** The packs that the server has sent, by their keys. */
export class DynamicAssetsCachedStorage {
  private readonly packs = new Map<string, DynamicAssetPackDto>();

  store(packs: readonly DynamicAssetPackDto[]) {
    for (const pack of packs) this.packs.set(pack.id, pack);
  }

  checkIfCached(keys: readonly string[]) {
    return keys.every((key) => this.packs.has(key));
  }

  get(keys: readonly string[]): DynamicAssetPackDto[] {
    return keys.flatMap((key) => this.packs.get(key) ?? []);
  }

  /** Takes the item from the first of the packs that has it. */
  getByName(keys: readonly string[], name: string) {
    return this.get(keys).flatMap((pack) => pack.find(name) ?? [])[0];
  }
}
export { DynamicAssetsCachedStorage as IDynamicAssetsCachedStorage };
