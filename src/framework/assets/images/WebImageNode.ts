import { runAndForget } from '#core/tasks/tasks';
import { ContentException } from '#engine/content/ContentException';
import { ReferencedSpriteNode } from '#engine/nodes/sprites/ReferencedSpriteNode';
import type { Game } from '#engine/scene/Game';
import type { IWebImageLoader } from './WebImageLoader';

/** Shows the picture at an address, as soon as it has come. */
export class WebImageNode extends ReferencedSpriteNode {
  private address: string | undefined;
  private shown: Promise<boolean> | undefined;

  constructor(
    game: Game,
    private readonly loader: IWebImageLoader,
  ) {
    super(game);
  }

  get url() {
    return this.address;
  }

  set url(url: string | undefined) {
    if (url === this.address) return;
    this.address = url;
    this.shown = this.showAsync(url);
    runAndForget(this.shown, this, 'Could not show the picture');
  }

  /** Ends when the picture is shown; one that did not come is tried once more. */
  async loadAsync() {
    if ((await this.shown) || (await this.showAsync(this.url))) return;
    throw new ContentException(`Could not load the picture ${this.url}`);
  }

  private async showAsync(url: string | undefined) {
    const sheet = url ? await this.loader.loadAsSpriteFrameSheet(url) : undefined;
    if (url === this.address) this.spriteFrameSheetReference = sheet;
    return !!sheet;
  }
}
