import { date, int, list } from '#core/records/fields';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

export class MiniSlotState {
  canSpin = false;
  /** When the next free spin comes. */
  nextSpinDate = date();
  /** What three alike pay, in the order of the icons' ids. */
  prizes = list(Number, []);
}
export class MiniSlotSpinResponse {
  /** The icon of each reel. */
  reels = list(int, []);
  coins = 0;
}

/** One spin a day is free. A repeated id is booked once. */
export class MiniSlotApi extends restApi('MiniSlot', {
  getStateAsync: get('state', MiniSlotState),
  spinAsync: post('spin', MiniSlotSpinResponse, (requestGUID: string) => ({ requestGUID })),
}) {}
export { MiniSlotApi as IMiniSlotApi };
