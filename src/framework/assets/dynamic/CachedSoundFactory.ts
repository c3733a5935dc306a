import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { withCancellation } from '#core/tasks/tasks';
import { AssetType } from '#engine/content/assets/AssetInfo';
import { SoundNode } from '#engine/nodes/media/SoundNode';
import { Game } from '#engine/scene/Game';
import { CacheContentManager } from '../images/CacheContentManager';
import { ICacheManager, mangle } from '../images/CacheManager';
import { DynamicAssetNotLoadedException } from './dynamicAssetErrors';

/** Makes nodes for sounds from the network. */
export class CachedSoundFactory {
  private readonly game = inject(Game);
  private readonly files = inject(ICacheManager);
  private readonly contentManager = new CacheContentManager(
    this.game,
    this.files,
    this.game.platform.typeReaderManager,
  );

  /** The node can play as soon as it stands in a scene. */
  async createSoundAsync(address: string, token?: CancellationToken): Promise<SoundNode> {
    if (!(await withCancellation(this.files.tryDownloadAsync(address, AssetType.Sound), token))) {
      throw new DynamicAssetNotLoadedException(`Unable to load sound by url [${address}]`);
    }
    return Object.assign(new SoundNode(this.game, this.contentManager), { soundName: mangle(address) });
  }

  dispose() {
    this.contentManager.dispose();
  }
}
