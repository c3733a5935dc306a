import { Signal } from '#core/signals/Signal';
import { AbstractContentManager, ContentManagerLockMode } from '#engine/content/AbstractContentManager';
import { createDefaultReaders } from '#engine/content/defaultReaders';
import type { ResourceInfo } from '#engine/resources/ResourceInfo';
import type { Game } from '#engine/scene/Game';
import { type ICacheManager, unMangle } from './CacheManager';

/** Reads resources from downloaded files. Their names are mangled addresses. */
export class CacheContentManager extends AbstractContentManager {
  readonly resourceLoadFailed = new Signal<[info: ResourceInfo]>();

  constructor(
    game: Game,
    private readonly cacheManager: ICacheManager,
    typeReaderManager = createDefaultReaders(),
  ) {
    super(game, ContentManagerLockMode.Optimistic);
    this.support.typeReaderManager = typeReaderManager;
  }

  override contentLoad(info: ResourceInfo) {
    return this.checked(super.contentLoad(info), info);
  }

  override async contentLoadAsync(info: ResourceInfo) {
    return this.checked(await super.contentLoadAsync(info), info);
  }

  openResourceStream(name: string) {
    return this.cacheManager.open(this.hashOf(name));
  }

  protected override isStillToCome(name: string) {
    return this.cacheManager.isDownloading(this.hashOf(name));
  }

  protected override onDisposing() {
    super.onDisposing();
    this.resourceLoadFailed.clear();
  }

  private hashOf(name: string) {
    return this.cacheManager.createHash(unMangle(name));
  }

  private checked(resource: unknown, info: ResourceInfo) {
    if (resource === undefined) this.resourceLoadFailed.emit(info);
    return resource;
  }
}
