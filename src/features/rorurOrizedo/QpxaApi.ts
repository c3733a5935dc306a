import { list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

export class QpxaPlayDto {
  multiplier = 0;
  /** The coins that are multiplied. */
  coins = 0;
  won = 0;
}

/** Multiplies a purchase of coins. The ticket is that of the purchase; a repeated id is booked once. */
export class QpxaApi extends restApi('Qpxa', {
  getMultipliersAsync: get('multipliers', list.of(Number)),
  /** Whether the player has paid for a game and not played it. */
  isPaidAsync: get('is-paid', Boolean, (ticket: number) => ({ ticket })),
  playAsync: post('play', QpxaPlayDto, (ticket: number, requestGUID: string) => ({ ticket, requestGUID })),
  cancelPurchaseAsync: post('cancel', Boolean, (ticket: number) => ({ ticket })),
}) {}
export { QpxaApi as IQpxaApi };
