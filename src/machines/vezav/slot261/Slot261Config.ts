import { int, json, record } from '#core/records/fields';
import type { ILandingIconsConfig, LandingIcons } from '../../framework/components/landing/landingIcons';
import { IconDescr, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';

export class Slot261SlotParams extends StandardSlotParams {
  /** The first one walks. */
  override wildIcons = [new IconDescr(12), new IconDescr(2)];
  override bonusIcons = [new IconDescr(10)];
}

export class Slot261ScatterGameConfig {
  walkingWildId = int();
}

export class Slot261CustomConfig implements ILandingIconsConfig {
  landingIcons = json() as LandingIcons;
  scatterGameConfig = record(Slot261ScatterGameConfig, new Slot261ScatterGameConfig());
}

export class SpinProgressButtonConfig {
  buttonAnimationStateName = '_up';
}
