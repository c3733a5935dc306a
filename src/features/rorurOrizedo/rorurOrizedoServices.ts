import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { inject } from '#core/di/inject';
import { newGuid } from '#core/guid';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { Reporter } from '#framework/services/eventstream/reporters/reporter';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { UnseenTurn } from '../common/turns/UnseenTurn';
import { IQpxaApi, type QpxaPlayDto } from './QpxaApi';

export class RorurOrizedoExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.RorurOrizedo,
  feature: 'Lucky Scratch',
}) {}

const key = 'RorurOrizedoTicket';

/** Remembers the game that the player pays for until it is played, so that no reload can lose it. */
export class PaidTicket {
  readonly plays = new UnseenTurn('LuckyScratch', {
    send: async (id: string, ticket: number) => {
      const result = await this.api.playAsync(ticket, id);
      if (this.value === ticket) this.value = 0;
      return result;
    },
    rewardsOf: ({ won }) => SkuRewards.ofCoins(won),
    title: 'From your lucky scratch',
    order: { type: BlockingActionCommandType.RorurOrizedo_Popup },
    belongsTo: (ticket) => ticket,
  });
  private readonly api = inject(IQpxaApi);
  private readonly settings = inject(IUserSettingProvider);

  /** The ticket of the coins that the game multiplies, or 0. */
  get value() {
    return this.settings.get(Number, key, 0);
  }

  set value(ticket: number) {
    this.settings.put(key, ticket);
  }
}

/** Tells analytics each step of the game, with the ticket of the purchase that it multiplies. */
export class RorurOrizedoEventStream extends Reporter {
  /** The payment belongs to it too. */
  readonly funnelId = newGuid();

  postUserAction(
    action: 'impression' | 'not_shown' | 'buy' | 'play' | 'close',
    ticket: number,
    cost?: number,
    result?: QpxaPlayDto,
  ) {
    const { multiplier, coins, won } = result ?? {};
    this.eventStream.write(
      EventStreamEventFactory.qpxa2GameUserAction(
        this.funnelId,
        undefined,
        action,
        ticket,
        multiplier,
        coins,
        won,
        cost,
      ),
    );
  }
}
