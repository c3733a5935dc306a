import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { ExtraWinType } from '../../core/answers/ExtraWinType';

/** Opens the celebration of one type of win. */
export interface IExtraWinPopupController {
  readonly winType: ExtraWinType;
  /** Resolves when the popup has closed. */
  openPopupAsync(token: CancellationToken): Promise<void>;
}
export const IExtraWinPopupController = service<IExtraWinPopupController>('IExtraWinPopupController');
