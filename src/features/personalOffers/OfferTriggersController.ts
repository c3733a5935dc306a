import { FirstLobbyRunPerSessionEvent } from '#app/lobby/lobbyEvents';
import { listens, on } from '#core/bus/handles';
import { runAndForget } from '#core/tasks/tasks';
import { ApplicationEventType } from '#framework/enums/ApplicationEventType';
import { TriggerType } from '#framework/enums/TriggerType';
import { ApplicationEvent } from '#framework/services/ApplicationEventsAggregator';

const triggers: Partial<Record<ApplicationEventType, TriggerType>> = {
  [ApplicationEventType.CloseAnyPaymentPage]: TriggerType.CloseAnyPaymentPage,
  [ApplicationEventType.AfterHourlyBonusCollected]: TriggerType.AfterHourlyBonusCollected,
};

/** Turns moments of the game into triggers. The server decides which of them brings an offer. */
export class OfferTriggersController {
  openRequested: ((trigger: TriggerType) => Promise<unknown>) | undefined;

  private readonly listening = listens(
    this,
    on(FirstLobbyRunPerSessionEvent, () => this.request(TriggerType.Login)),
    on(ApplicationEvent, ({ type }) => this.request(triggers[type])),
  );

  /** The offer of a featured trigger also opens over a machine. */
  isTriggerFeatured(trigger: TriggerType) {
    return trigger !== TriggerType.Login;
  }

  /** Whoever raises the moment does not wait for the server. */
  private request(trigger: TriggerType | undefined) {
    if (trigger !== undefined) runAndForget(this.openRequested?.(trigger), this, 'Could not trigger an offer');
  }
}
export { OfferTriggersController as IOfferTriggersController };
