import { int, list, map } from '#core/records/fields';
import * as kit from '../../kit';

export class Slot262IconsConfig {
  regularIconsIds = list(Number, kit.idsFrom(3, 12));
  respinIconsIds = list(Number, [16]);
}

export class Slot262SmartFakeReelsConfig implements kit.ISmartFakeReelsConfig {
  iconReplaceRules = map(
    Number,
    list.of(Number),
    new Map([
      [14, kit.idsFrom(19, 32)],
      [50, [13, 17]],
      [51, [13, 17, 18]],
    ]),
  );
}

/** Each icon of the first list has its inactive form at the same place of the second. */
export interface IMultiplierIcons {
  readonly regularActiveMultiplierIcons: readonly number[];
  readonly regularInactiveMultiplierIcons: readonly number[];
}
/** Times are in milliseconds. */
export class Slot262MultipliersConfig implements IMultiplierIcons {
  regularActiveMultiplierIcons = list(Number, [13, 17, 18]);
  regularInactiveMultiplierIcons = list(Number, [33, 34, 35]);
  multiplierSubstituteIcon = int(36);
  substituteRemoveDelay = int(900);
  respinRetriggerDelay = int(400);
}

export class Slot262JackpotPanelConfig extends kit.FiveTierJackpotPanelConfig {
  override jackpotNodeIDs = list(String, ['jp_mini', 'jp_minor', 'jp_major', 'jp_mega', 'jp_super']);
}

export class Slot262SwitchConfig implements kit.ISlotModeSwitchConfig, kit.ISlotSwitchEngineConfig {
  readonly regularSlotMode = 0;
  readonly freeSpinSlotMode = 0;
  readonly respinSlotMode = 1;

  getModeEngineIndexes(mode: number) {
    return [mode];
  }
}

export const coinIcons = kit.idsFrom(19, 27);
/** They stand in the order of the panel. */
export const jackpotIcons = kit.idsFrom(28, 32);
/** They stay in the re-spins. */
export const heldIcons = [...coinIcons, ...jackpotIcons];
/** On the strips it stands for a clover. */
export const cloverPlaceholder = 50;
/** The reels are not filled with these when re-spins are over. */
export const unusualIcons = [...heldIcons, cloverPlaceholder];
/** What a clover adds to the multiplier of its reel. */
export const cloverValues = [1, 2, 3];
