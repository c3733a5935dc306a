import { int, list, map } from '#core/records/fields';
import * as kit from '../../kit';

/** The machine's pots count up digit by digit. */
export class JackpotShiftConfig extends kit.JackpotDigitBufferConfig {
  override jackpotShiftDuration = int(250);
  override jackpotCountingDelta = int(100);
}

export class Slot264IconsConfig {
  regularIconsIds = list(Number, kit.idsFrom(2, 12));
  respinIconsIds = list(Number, [14]);
}

export class ScatterWinConfig {
  minIconsToWin = int(3);
}
export type IScatterWinConfig = ScatterWinConfig;

export class Slot264SmartFakeReelsConfig implements kit.ISmartFakeReelsConfig {
  iconReplaceRules = map(
    Number,
    list.of(Number),
    new Map([
      [13, kit.idsFrom(17, 27)],
      [15, kit.idsFrom(2, 12)],
    ]),
  );
}

/** The machine's custom configuration. */
export class Slot264CustomConfig {
  readonly respins = {
    emptyIconId: 14,
    /** Stands for an icon that others have flown to. The feature of the transferred icons has the real one. */
    alreadyTrasformedIconId: 28,
    /** Each row of the re-spins is a reel engine of its own. */
    respinEnginesStartIndexes: new Map([
      [0, 1],
      [1, 2],
      [2, 3],
    ]),
  };
  readonly regular = { reelCount: 5 };
  readonly jackpotIconsConfig = { iconJackpotIds: [25, 26, 27] };
  readonly cashIconIds = kit.idsFrom(17, 24);
}
export const slot264JackpotNames = ['mini', 'minor', 'major'];
