import { IRateUsLauncher } from '#app/stages/slot/sideControllers';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { RateUsFlow } from './RateUsFlow';
import { RateUsStrategy } from './RateUsStrategy';

export class RateUsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(RateUsFlow).as(IRateUsLauncher);
    this.registerRateUsStrategy(builder);
  }

  protected registerRateUsStrategy(builder: ContainerBuilder) {
    builder.registerType(RateUsStrategy);
  }
}
