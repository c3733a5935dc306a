import type { IViewContext } from '#app/ui/showing/IViewContext';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PalacePPTriggerType } from '../data/palaceTypes';

/** Offers stars to a player who has none left. */
export class PalacePaymentPageTriggerProvider {
  /** Opens the goldies page, at most once in a session for each reason, and gives how many were bought. */
  async triggerOncePerSessionAsync(_type: PalacePPTriggerType, _view: IViewContext, _token: CancellationToken) {
    return 0;
  }
}
export { PalacePaymentPageTriggerProvider as IPalacePaymentPageTriggerProvider };
