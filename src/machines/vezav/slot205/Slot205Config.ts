import { int, list } from '#core/records/fields';
import * as kit from '../../kit';

/** What hangs over a reel. Its value is a prize in total bets. */
export class Slot205WheelFeatureItem implements kit.IRandomFeatureItem {
  featureType = int(kit.RandomFeatureType.EMPTY);
  featureValue = 0;

  async triggerAsync() {
    return 0;
  }
}

/** A section of "custom_config.json". Times are in milliseconds. */
export class Slot205Config implements kit.IJackpotHelperConfig {
  delayBeforeLongAnim = int(600);
  delayBeforeShortAnim = int(200);
  delayAfterShowPopup = int(3000);
  features = list(Slot205WheelFeatureItem, []);
}
