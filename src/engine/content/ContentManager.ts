import { DisposableExtension } from '../resources/DisposableExtension';
import type { Game } from '../scene/Game';
import { AbstractContentManager, ContentManagerLockMode } from './AbstractContentManager';
import type { IStorage } from './AssetStorage';

/** Loads from a file storage; by default from the files that ship with the client. */
export class ContentManager extends AbstractContentManager {
  constructor(
    game: Game,
    private readonly storage: IStorage = game.platform.fileSystem.assetStorage,
  ) {
    super(game, ContentManagerLockMode.Optimistic);
    DisposableExtension.addReference(storage);
  }

  protected openResourceStream(name: string) {
    return this.storage.openStream(name);
  }

  protected override onDisposing() {
    super.onDisposing();
    DisposableExtension.release(this.storage);
  }
}
