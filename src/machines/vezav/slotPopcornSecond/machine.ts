import * as kit from '../../kit';
import { Slot167Bootstrapper, Slot167Module } from '../slot167/machine';

/** Announces a good spin while the reels still turn. */
export class Slot167FamilyExtraComponent extends kit.GoodFortuneAnimationComponent {}

export class Slot167FamilyModule extends Slot167Module {}

export class Slot167FamilyBootstrapper extends Slot167Bootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponent(Slot167FamilyExtraComponent);
  }
}

export const machine: kit.Machine = { module: Slot167FamilyModule, bootstrapper: Slot167FamilyBootstrapper };
