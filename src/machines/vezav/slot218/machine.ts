import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import {
  COLOR_EGG_IDS,
  GOLDEN_EGG_IDS,
  Slot218EggsComponent,
  Slot218EggsConditionalLandingAnimator,
  Slot218EggsConditionalLandingAnimatorComponent,
  Slot218GoldenEggsController,
  Slot218GoldenEggValuesComponent,
  Slot218ReSpinsController,
} from './eggs';
import { Slot218ListenersBuilder } from './listeners';
import { Slot218Constants } from './Slot218Constants';

const eggIds = [...COLOR_EGG_IDS, ...GOLDEN_EGG_IDS];

export class Slot218Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot218ListenersBuilder).as(kit.SlotListenersBuilder);
    builder.registerType(kit.ReSpinsWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder.registerType(Slot218GoldenEggsController).as(kit.ICashIconsController);
    builder.registerType(Slot218GoldenEggValuesComponent, GOLDEN_EGG_IDS);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
    builder.registerType(kit.IconAnimationsComponent, [1, ...eggIds], 'anim', [kit.LANDING_ANIMATION]);
    builder
      .registerType(
        Slot218EggsConditionalLandingAnimatorComponent,
        Slot218EggsConditionalLandingAnimator,
        Slot218Constants.respinsEngines,
        false,
        eggIds,
      )
      .as(kit.ILandingCalculatorFactory);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsModule(Slot218ReSpinsController));
  }
}

export class Slot218Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits()).addComponents(
      Slot218GoldenEggValuesComponent,
      Slot218EggsComponent,
      kit.InfoTooltipComponent,
      kit.RandomWinSoundComponent,
    );
  }
}

export const machine: kit.Machine = { module: Slot218Module, bootstrapper: Slot218Bootstrapper };
