import { StandardSlotBootstrapper } from './StandardSlotBootstrapper';
import { StandardSlotModule } from './StandardSlotModule';

/** The module of machines that are named by the id of a sub-game. */
export abstract class SubGameSlotModule extends StandardSlotModule {
  abstract readonly subGameId: number;
}

export class SubGameSlotBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits();
  }
}
