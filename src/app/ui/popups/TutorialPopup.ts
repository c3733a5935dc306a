import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { type Event, SwipeDirection, SwipeEvent } from '#engine/nodes/events';
import type { ViewSettings } from '../controllers/ViewController';
import { withSettings } from '../controllers/withSettings';
import { PressedDownloads } from '../overlay/PressedDownloads';
import { Popup } from './Popup';
import type { PopupLayoutBase } from './PopupLayoutBase';

export interface TutorialPopupSettings<V extends PopupLayoutBase<any>> extends ViewSettings<V> {
  readonly pages: number;
}

/** A "how to play" popup with pages. The subclass connects the arrows, touches and close button of its view. */
export abstract class TutorialPopup<V extends PopupLayoutBase<any>> extends Popup<V> {
  /** The number of the page, from 1. */
  currentPage = 1;
  private readonly downloads = inject(PressedDownloads);
  private readonly pageLock = this.owns(new LockWithCancellation());

  constructor(private readonly tutorialSettings: TutorialPopupSettings<V>) {
    super(tutorialSettings);
  }

  get maxPages(): number {
    return this.tutorialSettings.pages;
  }

  /** The first page opens with its picture, so the player is told to wait for that too. */
  override initializeAsync() {
    return this.downloads.coverAsync(super.initializeAsync());
  }

  /**
   * Turns to a page. It ignores a page that does not exist and a call during another turn. A turn that fails closes the
   * popup.
   */
  async tryChangePageAsync(page: number) {
    try {
      using _ = this.pageLock.firstOnly();
      if (page < 1 || page > this.maxPages) return;
      await this.changePageAsync(page);
      this.currentPage = page;
    } catch (error) {
      if (isCanceled(error)) return;
      this.view.dismiss();
      await this.handleError('An exception occurred when trying to change tutorial page', error);
    }
  }

  /** Turns the pages as a finger swipes over the node. */
  protected turnBySwipes(area: ControlNode<any>) {
    area.touchEvent.add((_node, event: Event) => {
      if (!(event instanceof SwipeEvent)) return undefined;
      if (event.direction === SwipeDirection.Right) return this.tryChangePageAsync(this.currentPage - 1);
      if (event.direction === SwipeDirection.Left) return this.tryChangePageAsync(this.currentPage + 1);
      return undefined;
    }, this);
  }

  /** Shows the new page. During the call `currentPage` is still the old one. */
  protected abstract changePageAsync(page: number): Promise<void>;
}

/** `class SnapsTutorialController extends tutorialPopup({ view: SnapsTutorialUiControl, pages: 3 })` */
export const tutorialPopup = <V extends PopupLayoutBase<any>>(settings: TutorialPopupSettings<V>) =>
  withSettings(TutorialPopup<V>, settings);
