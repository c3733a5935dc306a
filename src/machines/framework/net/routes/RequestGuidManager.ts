import { newGuid } from '#core/guid';

/** Keeps one GUID for each route until it is released, so that the server knows a repeated request. */
export class RequestGuidManager {
  private readonly guids = new Map<string, string>();

  getOrCreate(key: string): string {
    return this.guids.get(key) ?? this.guids.set(key, newGuid()).get(key)!;
  }

  clear(key: string) {
    this.guids.delete(key);
  }

  clearAll() {
    this.guids.clear();
  }
}
export { RequestGuidManager as IRequestGuidManager };
