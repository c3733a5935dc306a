import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { IDataViewBinding, IScrollItem } from '#engine/nodes/controls/table/scrollItems';
import { SpriteNode } from '#engine/nodes/sprites/SpriteNode';
import { Game } from '#engine/scene/Game';
import { IWebImageLoader } from '#framework/assets/images/WebImageLoader';
import { IUiControlFactory } from '../controls/IUiControlFactory';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';

/** The control of a row. One that shows a picture from the network owns the node that it is given. */
export type ListItemControl = SceneUiControlBase & { setImage?(picture: AbstractNode | undefined): void };

export class ListItem<V extends ListItemControl> implements IScrollItem {
  readonly views: readonly AbstractNode[];
  /** The address of the picture that the row shows or is waiting for. */
  uri: string | undefined;

  constructor(readonly control: V) {
    this.views = [control.rootNode];
  }
}

/** Shows the entries of a list in controls. A control whose row has left the screen is filled again for another. */
export abstract class DataViewBinding<T, V extends ListItemControl> implements IDataViewBinding<T, ListItem<V>> {
  readonly game = inject(Game);
  protected readonly controls = inject(IUiControlFactory);
  private readonly images = inject(IWebImageLoader);

  createScrollItem(entry: T): ListItem<V> {
    return new ListItem(this.createSceneItem(entry));
  }

  setData(item: ListItem<V>, entry: T) {
    this.setDataOverride(item.control, entry);
    runAndForget(this.showPictureAsync(item, this.getUri(entry)), this, 'Could not show the picture of a row');
  }

  /**
   * Creates a row's control with `controls.createAndInitialize`. Its scene must lie in a loaded folder, such as that of
   * the list's view.
   */
  protected abstract createSceneItem(entry: T): V;
  protected abstract setDataOverride(item: V, entry: T): void;

  /** Returns the address of the entry's picture. Override it in a list with pictures. */
  protected getUri(_entry: T): string | undefined {
    return undefined;
  }

  /** Resolves to the picture in its own size, or to `undefined` when it cannot be loaded. */
  protected async getWebImage(address: string): Promise<AbstractNode | undefined> {
    const sheet = await this.images.loadAsSpriteFrameSheet(address);
    if (!sheet) return undefined;
    const picture = new SpriteNode(this.game);
    picture.spriteRenderer.spriteFrameSheet = sheet;
    picture.boundingRect = Rectangle.fromSize(sheet.texture);
    return picture;
  }

  private async showPictureAsync(item: ListItem<V>, uri: string | undefined) {
    if (uri === item.uri) return;
    item.uri = uri;
    item.control.setImage?.(undefined);
    const picture = uri ? await this.getWebImage(uri) : undefined;
    if (!picture) return;
    // The control may show another row by now.
    if (item.uri === uri && !item.control.isDisposed && item.control.setImage) item.control.setImage(picture);
    else picture.dispose();
  }
}
