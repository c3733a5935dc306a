import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import {
  Slot214ConditionRegistrar,
  Slot214Config,
  Slot214FeatureHoldersComponent,
  Slot214Footer,
  Slot214FreeSpinsStartLineComponent,
  Slot214SherlockFeatureHoldersComponent,
  Slot214SlotSwitcher,
  Slot214SwitchComponent,
  Slot214WalkingIconsComponent,
  Slot214WalkingIconsView,
} from './features';
import { Slot214ListenersBuilder } from './listeners';
import {
  Slot214LeftProgressIconsComponent,
  Slot214LeftProgressiveComponent,
  Slot214RightProgressIconsComponent,
  Slot214RightProgressiveComponent,
  Slot214ScatterComponent,
} from './progress';
import { walkingWild } from './Slot214Constants';

export class Slot214SlotParams extends kit.StandardSlotParams {
  override wildIcons = [2, walkingWild].map((id) => new kit.IconDescr(id));
}

export class Slot214Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot214SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot214Config);
    builder.registerType(Slot214ConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(Slot214ListenersBuilder).as(kit.SlotListenersBuilder);
    builder.registerType(kit.FooterComponent, Slot214Footer).as(kit.FreeSpinsFooterController);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(Slot214ScatterComponent).as(kit.ScatterComponent);
    builder.registerType(kit.MultiEngineReelEngineComponent).as(kit.ReelEngineComponentBase);
  }

  protected override registerSwitcher(builder: ContainerBuilder) {
    builder.registerType(Slot214SlotSwitcher).as(kit.ISlotSwitcher);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.WalkingIconsModule());
    builder.register(kit.IWalkingIconDataProvider, () => new kit.ViewReelsWalkingIconDataProvider([walkingWild]));
    builder.registerType(kit.StickWalkingIconsStateController).as(kit.IStateMachineStateController);
    builder.registerType(Slot214WalkingIconsView).as(kit.IWalkingIconsView);
    builder.register(
      kit.IWalkingIconsController,
      () => new kit.Slot261BlockFooterDecorator(new kit.WalkingIconsController()),
    );
  }
}

export class Slot214Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        Slot214SwitchComponent,
        Slot214LeftProgressIconsComponent,
        Slot214RightProgressIconsComponent,
        Slot214LeftProgressiveComponent,
        Slot214RightProgressiveComponent,
        Slot214FreeSpinsStartLineComponent,
        Slot214FeatureHoldersComponent,
        Slot214SherlockFeatureHoldersComponent,
        Slot214WalkingIconsComponent,
        kit.InfoTooltipComponent,
        kit.RandomWinSoundComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot214Module, bootstrapper: Slot214Bootstrapper };
