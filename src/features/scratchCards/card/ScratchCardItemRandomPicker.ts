import { Random } from '#core/Random';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { delay } from '#core/tasks/tasks';
import type { ScratchItemType } from '../data/ScratchCardApi';

export interface OpenSquares {
  readonly type: ScratchItemType;
  /** Counted from 0 among the squares of the type. */
  readonly indexes: readonly number[];
}
const pause = 1200;

/** Scratches for a player who has not finished in time. */
export class ScratchCardItemRandomPicker {
  readonly timeIsUp = new Signal<[type: ScratchItemType, index: number]>();
  private readonly random = new Random(new Date().getMilliseconds());

  /** Goes on until no square is left to scratch. Whoever has scratched one has as long again for the next. */
  async runAsync(autoScratchTime: number, findOpenSquares: () => OpenSquares, token: CancellationToken) {
    let open = findOpenSquares();
    for (let before = 0; open.indexes.length !== before; open = findOpenSquares()) {
      before = open.indexes.length;
      await delay(autoScratchTime, token);
    }
    for (; open.indexes.length; open = findOpenSquares()) {
      this.timeIsUp.emit(open.type, open.indexes[this.random.next(open.indexes.length)]!);
      await delay(pause, token);
    }
  }
}
