import { int, list } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import * as kit from '../../kit';

export const Slot248Constants = {
  jackpotNames: ['jackpot_0', 'jackpot_1', 'jackpot_2', 'jackpot_3', 'jackpot_4'],
  /** A sock as it lands. */
  landedSock: 11,
  /** A reel that is full of these has rolled its sock out. */
  rolledSock: 12,
  emptyIcon: 13,
  /** What lies behind a sock that rolls out. */
  hiddenIcon: 0,
} as const;

/** The carriages of the train that ends the re-spins. */
export interface ITrainCarriagesConfig {
  readonly freeSpins: readonly number[];
  readonly reSpins: readonly number[];
}

class TrainCarriagesFile {
  FreeSpins = list(int, []);
  ReSpins = list(int, []);
}

export class Slot248TrainCarriagesConfig
  implements kit.IMachineConfigSection, kit.IConfigSection, ITrainCarriagesConfig
{
  freeSpins: number[] = [];
  reSpins: number[] = [];

  load(reader: unknown) {
    ({ FreeSpins: this.freeSpins, ReSpins: this.reSpins } = mapper.read(TrainCarriagesFile, reader));
  }
}

/** By level of the wheel, the place of each prize on it. */
export class Slot248WheelSectorsConfig implements kit.IMachineConfigSection {
  sectorConfig = list(list.of(kit.WheelSectorConfig), []);
}
