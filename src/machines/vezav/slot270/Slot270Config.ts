import { int, json, list } from '#core/records/fields';
import * as kit from '../../kit';

export const watermarkIcons = [33, 34, 35, 36, 37];
export const substituteIcons = [43, 44, 45, 46, 47];
/** The id of the progressive state that the watermarks fill. */
export const PROGRESS_ID = 1;

export class Slot270WaterItem extends kit.WatermarkItem {}

export class FakeFreeSpinReelsItem {
  progressiveId = int();
  reels = list(list.of(Number), []);
}
export class FakeFreeSpinReelsConfig {
  fakeFreeSpinReels = list(FakeFreeSpinReelsItem, []);

  getProgressiveById(id: number) {
    return this.fakeFreeSpinReels.find(({ progressiveId }) => progressiveId === id)!.reels;
  }
}

export class SwapConfig {
  /** From these progresses on the free spins have better reels. */
  swapThresholds = list(Number, [0]);
}

export class Slot270LandingIconsConfig implements kit.ILandingIconsConfig {
  landingIcons = (json() ?? { MultiplierIcons: watermarkIcons, SubstituteIcons: substituteIcons }) as kit.LandingIcons;
}

export class WatermarkIconsConfig {
  readonly watermarkIcons: readonly number[] = list(Number, watermarkIcons);
  isShowWatermarksOnSlotStart = true;
  maxWatermarkOnIconAmount = int(4);
}
