import { HOUR } from '#core/dates';
import { DragonRunDragonState } from '#framework/enums/DragonRunDragonState';

/** Tells the dragon's mood by the milliseconds until it strikes. */
export class DragonRunDragonStateGenerator {
  readonly state: DragonRunDragonState;

  constructor(timeLeft: number) {
    const isFar = timeLeft > 3 * HOUR || timeLeft <= 0;
    if (isFar) this.state = DragonRunDragonState.Sleepy;
    else this.state = timeLeft >= 1.5 * HOUR ? DragonRunDragonState.Angry : DragonRunDragonState.Furious;
  }
}
