import { bonus333 } from '../../bonus/further/bonus333';
import type * as kit from '../../kit';
import { Slot280BootstrapperBase, Slot280Module } from '../slot280/machine';

export class Slot315SecondModule extends Slot280Module {
  protected override readonly bonusGame = bonus333;
}
export class Slot315SecondBootstrapper extends Slot280BootstrapperBase {}

export const machine: kit.Machine = { module: Slot315SecondModule, bootstrapper: Slot315SecondBootstrapper };
