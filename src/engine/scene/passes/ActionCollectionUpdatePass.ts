import { Logger } from '#core/logging/Logger';
import type { GameTime } from '../GameTime';
import { AbstractUpdatePass } from './AbstractPass';
import { Batches } from './Batches';

/** Returns true when it has finished, and false to be called again. */
export type UpdateFunction = (gameTime: GameTime) => boolean;

const log = new Logger('ActionCollectionUpdatePass');
const mostSweeps = 1000;

/** Sweeps over its functions until a sweep has ended none and added none: one may be called several times a frame. */
export class ActionCollectionUpdatePass extends AbstractUpdatePass {
  private readonly functions = new Batches<UpdateFunction>();

  add(update: UpdateFunction | undefined) {
    if (update) this.functions.pending.add(update);
  }

  remove(update: UpdateFunction | undefined) {
    if (update) this.functions.pending.remove(update);
  }

  run(gameTime: GameTime) {
    for (let sweeps = 0; sweeps < mostSweeps; sweeps++) {
      if (!this.functions.pending.count || !this.sweep(gameTime)) return;
    }
    log.error(`the update functions have not come to rest after ${mostSweeps} sweeps`);
  }

  /** Returns true when another sweep is needed. */
  private sweep(gameTime: GameTime): boolean {
    const { collection, count } = this.functions.swap();
    let next = 0;
    let hasAnyFinished = false;
    try {
      while (next < count) {
        const update = collection[next++]!;
        if (update(gameTime)) hasAnyFinished = true;
        else this.functions.pending.add(update);
      }
      return hasAnyFinished || !this.isPendingTheSame();
    } finally {
      this.functions.finish(next);
    }
  }

  private isPendingTheSame(): boolean {
    const { pending, running } = this.functions;
    if (pending.count !== running.count) return false;
    for (let index = 0; index < pending.count; index++) {
      if (pending.collection[index] !== running.collection[index]) return false;
    }
    return true;
  }
}
