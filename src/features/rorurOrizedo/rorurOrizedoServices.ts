import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { inject } from '#core/di/inject';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';

export class RorurOrizedoExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.RorurOrizedo,
  feature: 'Lucky Scratch',
}) {}

const key = 'RorurOrizedoTicket';

/** Remembers the game that the player pays for until it is played, so that no reload can lose it. */
export class PaidTicket {
  private readonly settings = inject(IUserSettingProvider);

  /** The ticket of the coins that the game multiplies, or 0. */
  get value() {
    return this.settings.get(Number, key, 0);
  }
  set value(ticket: number) {
    this.settings.put(key, ticket);
  }
}
