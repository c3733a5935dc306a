import type { ViewSettings } from '#app/ui/controllers/ViewController';
import { type CancellationToken, CancellationTokenSource, isCanceled } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { guardAsync } from '#core/tasks/tasks';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { PalacePanelBlockingFactor } from '../data/palaceTypes';
import { PalacePanelControllerBase, type PalacePanelControllerParams } from '../items/PalacePanelControllerBase';
import type { PalacePagedBarUiControl } from './roundBars';

const { BonusPanelScroll } = PalacePanelBlockingFactor;

/** A strip with more items than fit. The player turns its pages. */
export abstract class PalacePagedPanelController<
  V extends PalacePagedBarUiControl = PalacePagedBarUiControl,
> extends PalacePanelControllerBase<V> {
  protected currentPage = 0;
  private readonly stickyScrollLock = this.owns(new LockWithCancellation());
  /** Ends what was begun for the former room. */
  private levelSource = new CancellationTokenSource();

  constructor(
    settings: Pick<ViewSettings<V>, 'view'>,
    parameters: PalacePanelControllerParams,
    /** How many items one page shows. */
    protected readonly itemsInScroll: number,
  ) {
    super(settings, parameters);
  }

  protected get levelCancellationToken(): CancellationToken {
    return this.levelSource.token;
  }

  protected override async onInitializeAsync() {
    await super.onInitializeAsync();
    const { view } = this;
    view.onScrollToNextItemClicked.add(this.scrollContentRight, this);
    view.onScrollToPreviousItemClicked.add(this.scrollContentLeft, this);
    view.onDisplayedContentPositionChanged.add(this.updateScrollButtons, this);
  }

  protected override onDispose() {
    this.levelSource.cancel();
    super.onDispose();
  }

  updateScrollButtons() {
    const { view, itemsInScroll, itemCount } = this;
    const { width } = view.itemsSizeTemplate.boundingRect;
    view.showArrows(itemCount > itemsInScroll);
    view.setNextItemEnabled((itemCount - itemsInScroll) * width > view.contentOffset);
    view.setPreviousItemEnabled(view.contentOffset > 0);
  }

  /** Pages count from 0; without items there is none, which is -1. */
  getMaxAvailablePage(): number {
    const { itemCount, itemsInScroll } = this;
    const pages = itemCount / itemsInScroll;
    return itemCount % itemsInScroll === 0 ? pages - 1 : Math.trunc(pages);
  }

  /** A second jump during the first one does nothing. */
  async scrollToPage(page: number) {
    await guardAsync(this.log, 'Could not show another page of items', async () => {
      using _ = this.stickyScrollLock.firstOnly();
      if (page < 0 || page > this.getMaxAvailablePage()) return;
      await this.hideAllItemsAnimatedAsync(this.disposeToken);
      this.currentPage = page;
      await this.showItemsAnimatedAsync(this.currentLevel, this.disposeToken);
    });
  }

  scrollContentRight() {
    return this.turnPageAsync(1);
  }

  scrollContentLeft() {
    return this.turnPageAsync(-1);
  }

  /** Each room begins with its first page. */
  override onLevelChangeStarted(level: number) {
    super.onLevelChangeStarted(level);
    this.currentPage = 0;
    this.levelSource.cancel();
    this.levelSource = new CancellationTokenSource();
  }

  private get itemCount() {
    const { contentScrollNode, itemsSizeTemplate } = this.view;
    return Math.trunc(contentScrollNode.contentSize.width / itemsSizeTemplate.boundingRect.width);
  }

  private async turnPageAsync(direction: 1 | -1) {
    this.view.playAdditionalEffectOnItemsScoll();
    if (this.isPanelBlocked) return;
    this.blockPanel(BonusPanelScroll);
    const { levelCancellationToken: token } = this;
    try {
      this.currentPage += direction;
      await this.hideAllItemsAnimatedAsync(token);
      await this.showItemsAnimatedAsync(this.currentLevel, token);
    } catch (error) {
      if (!isCanceled(error)) {
        await this.palaceExceptionHandler.handleExceptionInFeature(error, 'Could not show further items');
      }
    } finally {
      this.unBlockPanel(BonusPanelScroll);
    }
  }

  /** What was built may have taken the last page away. */
  protected override onItemsLoaded() {
    const { view, itemCount, itemsInScroll } = this;
    this.currentPage = MathHelper.clamp(this.currentPage, 0, Math.max(0, this.getMaxAvailablePage()));
    const first = Math.min(this.currentPage * itemsInScroll, Math.max(0, itemCount - itemsInScroll));
    view.contentOffset = first * view.itemsSizeTemplate.boundingRect.width;
  }
}
