import { inject } from '#core/di/inject';
import { list } from '#core/records/fields';
import * as kit from '../../kit';

export class Slot349IconsConfig {
  readonly emptyIconId: number = 11;
  readonly regularIcons: readonly number[] = [3, 4, 5, 6, 7, 8, 9];
  readonly cashIcons: readonly number[] = [16, 17, 18, 19, 20, 21, 22, 23, 24, 25];
  /** The icons above it are the golden ones of the jackpot re-spins, which have no prices of their own. */
  readonly lastIconId: number = 20;
  readonly cashIconsMapping: ReadonlyMap<number, number> = new Map([21, 22, 23, 24, 25].map((id) => [id, id - 5]));
}

export class Slot349Config {
  readonly icons = inject(Slot349IconsConfig);
  readonly paramsConfig = { regularReSpinModeId: 0 };
  /** What the dial may point at, the lowest first. */
  readonly jackpotNames = ['mini', 'minor', 'major', 'mega'];
  /** With so few empty cells, one more icon turns the dial to the mega jackpot. */
  readonly emptyCellsBeforeMega = 6;
}
export { Slot349Config as IRespinsCashSlotConfig };

export class Slot349MaasSpinModel extends kit.MaasSpinResponseDto {
  /** The cells whose peppers fly to the bottles, with names like "P_2_1". */
  peppers = list(String, []);
}
export class Slot349MaasStartGameModel extends kit.MaasStartGameResponseDto {}

export const featureValuesOf = ({ features }: kit.SpinResponse, type: 'DIAL' | 'SCATTER_VALUES') =>
  features.find(({ triggerType }) => triggerType === type)?.values as number[] | undefined;
