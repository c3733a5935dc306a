import { string } from '#core/records/fields';

/** The quest bar, after points were added to it. */
export class Challenges2BarDataResponse {
  triggerType = string();
  points = 0;
}
