import type { Game } from '../scene/Game';
import { ContentManager } from './ContentManager';
import { type ContentLocation, ContentManagerFacade } from './ContentManagerFacade';
import type { WebContentManagerResolver } from './WebContentManagerResolver';

/**
 * The game's own content manager. It takes whole paths, "Lobby/Top/screen.object", and an asynchronous load downloads
 * the folder first; a name without a folder is a file that ships with the client.
 */
export class HttpContentManager extends ContentManagerFacade {
  constructor(
    game: Game,
    private readonly resolver: WebContentManagerResolver,
  ) {
    super(new ContentManager(game));
  }

  protected override find(path: string): ContentLocation | undefined {
    return this.resolver.locate(path) ?? super.find(path);
  }

  protected override async locateAsync(path: string) {
    return this.find(path) ?? (await this.resolver.locateAsync(path)) ?? this.locate(path);
  }
}
