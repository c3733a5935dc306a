import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IconModelComponent } from '../../../framework/reels/components/IconModelComponent';
import { RandomIconsComponent } from '../../../framework/reels/components/RandomIconsComponent';
import { ReelEngineComponentBase } from '../../../framework/reels/components/ReelEngineComponentBase';
import { FreeSpinsFooterController } from '../../../framework/screen/footer/FreeSpinsFooterController';
import { ActionPlanComponent } from '../../../framework/wins/plans/ActionPlanComponent';
import { ISlotActionProvider, SpinType } from '../../../framework/wins/spins/ISlotActionProvider';
import { FreeFallActionPlanComponent } from './FreeFallActionPlanBuilder';
import {
  FreeFallFooterComponent,
  FreeFallIconModelFactory,
  FreeFallRandomIconsComponent,
  FreeFallReelsEngineComponent,
  FreeFallStopActionProvider,
} from './freeFallComponents';

/**
 * What machines share whose icons fall. Their lists name the `FreeFall…Component`s, their scenes `freeFallNodes` and
 * `freeFallIcons`, and their games the rule `fallingIcons`.
 */
export class FreeFallModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(FreeFallReelsEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(FreeFallIconModelFactory).as(IconModelComponent);
    builder.registerType(FreeFallRandomIconsComponent).as(RandomIconsComponent);
    builder.registerType(FreeFallActionPlanComponent).as(ActionPlanComponent);
    builder.registerType(FreeFallStopActionProvider).as(ISlotActionProvider, SpinType.ReSpin);
    builder.registerType(FreeFallFooterComponent).as(FreeSpinsFooterController);
  }
}
