import type { ClassOf } from '#core/di/service';
import { getPersistentHash } from '#core/hashes';

export enum ResourceLoadingMode {
  /** The content manager may keep the resource for later requests. */
  Cache = 1,
  /** The content manager disposes it. */
  Owning = 2,
}

/** Names a resource to a content manager. */
export class ResourceInfo<T = unknown> {
  readonly key: string;
  private mode = ResourceLoadingMode.Cache | ResourceLoadingMode.Owning;

  constructor(
    readonly type: ClassOf<T>,
    readonly name: string,
    readonly tag?: string,
  ) {
    this.key = `${type.name}::${name}`;
  }

  get cachingAllowed() {
    return (this.mode & ResourceLoadingMode.Cache) !== 0;
  }

  get owningAllowed() {
    return (this.mode & ResourceLoadingMode.Owning) !== 0;
  }

  disableCaching() {
    this.mode &= ~ResourceLoadingMode.Cache;
  }

  disableOwning() {
    this.mode &= ~ResourceLoadingMode.Owning;
  }

  /** Another resource of the same type and tag, in the default mode. */
  newInstance(name: string): ResourceInfo<T> {
    return new ResourceInfo(this.type, name, this.tag);
  }

  equals(other: ResourceInfo | undefined): boolean {
    return other?.key === this.key;
  }

  getHashCode(): number {
    return getPersistentHash(this.name) ^ getPersistentHash(this.type.name);
  }
}
