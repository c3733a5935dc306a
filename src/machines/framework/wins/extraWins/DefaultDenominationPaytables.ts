import { service } from '#core/di/service';
import type { StartGameResponse } from '../../core/answers/StartGameResponse';

/** The pay tables of a machine whose prizes depend on the denomination of the bet. */
export interface IDenominationHelper {
  readonly undefinedDenomination: number;
  getLastDenomination(response: StartGameResponse): number;
}
export const IDenominationHelper = service<IDenominationHelper>('IDenominationHelper');

/** It serves machines without denominations. */
export class DefaultDenominationPaytables implements IDenominationHelper {
  readonly undefinedDenomination = -1;

  getLastDenomination(_response: StartGameResponse) {
    return this.undefinedDenomination;
  }
}
