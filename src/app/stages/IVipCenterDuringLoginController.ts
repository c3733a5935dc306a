import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** The news feed of the VIP centre, which is prepared while the player signs in. */
export interface IVipCenterDuringLoginController {
  readonly isEnabled: boolean;
  readonly hasErrors: boolean;
  setLoadingProgress(progress: number): void;
  /** Ends when the player has chosen a message or closed the feed. */
  waitForResultAsync(token?: CancellationToken): Promise<void>;
  activateUserChoice(): void;
  dispose(): void;
}
export const IVipCenterDuringLoginController = service<IVipCenterDuringLoginController>(
  'IVipCenterDuringLoginController',
);
