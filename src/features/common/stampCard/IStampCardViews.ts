import type { UiController } from '#app/ui/controllers/UiController';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';

export interface INewStoreStampCardTooltipController extends UiController {
  readonly tooltipShowedEvent: Signal;
  readonly hideTooltipEvent: Signal;
  /** Reads the card and shows it. */
  showAsync(): Promise<void>;
}

/** The stamp card on the pages that sell coins. The caller starts and disposes the controllers. */
export interface IStampCardViews {
  createStoreTooltipAsync(
    holder: ContainerNode,
    context: IViewContext,
    token: CancellationToken,
  ): Promise<INewStoreStampCardTooltipController>;
  createPageCardAsync(holder: ContainerNode, token: CancellationToken): Promise<UiController>;
  /** Shows the stamp that a purchase has just earned, and the prize of a full card. */
  showNewStampAsync(context: IViewContext, token: CancellationToken): Promise<void>;
}
export const IStampCardViews = service<IStampCardViews>('IStampCardViews');
