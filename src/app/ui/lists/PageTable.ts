import { Signal } from '#core/signals/Signal';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import type { ISize } from '#engine/graphics/math/Size';
import type { IPoint } from '#engine/graphics/math/Vector2D';
import { ScrollAreaNode } from '#engine/nodes/controls/scrolling/ScrollAreaNode';
import { StickyScrollBehaviour } from '#engine/nodes/controls/scrolling/StickyScrollBehaviour';
import type { Game } from '#engine/scene/Game';
import type { SceneUiControlBase } from '../controls/SceneUiControlBase';

/** Pages side by side, of which one is seen. A drag comes to rest on a whole page. */
export class PageTable<V extends SceneUiControlBase = SceneUiControlBase> extends ScrollAreaNode {
  readonly pages: V[] = [];
  readonly pageChanged = new Signal<[page: number]>();
  private page = 0;

  constructor(
    game: Game,
    private readonly pageSize: ISize,
  ) {
    super(game);
    this.boundingRect = Rectangle.fromSize(pageSize);
    this.viewportSize = pageSize;
    this.scrollBehaviour = new StickyScrollBehaviour(this.framePulse, pageSize);
    this.scrollFinished.add(() => this.turnTo(this.pageAt(this.contentOffset)), this);
  }

  /** The index of the page, from 0. While code turns the page, it is the index of the coming page. */
  get currentPage() {
    return this.page;
  }

  addPage(page: V) {
    const { width, height } = this.pageSize;
    page.rootNode.transformModel.x += width * this.pages.length;
    this.pages.push(page);
    this.addContent(page.rootNode);
    this.contentSize = { width: width * this.pages.length, height };
  }

  scrollToPage(page: number) {
    if (page < 0 || page >= this.pages.length) return;
    this.scrollTo({ x: page * this.pageSize.width, y: 0 });
    this.turnTo(page);
  }

  private pageAt({ x }: IPoint) {
    return Math.round(x / this.pageSize.width);
  }

  private turnTo(page: number) {
    if (page === this.page) return;
    this.page = page;
    this.pageChanged.emit(page);
  }
}
