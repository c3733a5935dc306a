import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot203GiftsProgressiveComponent } from './gifts';
import { Slot203GoblinsProgressComponent } from './goblins';
import { GiftsWildsSlotConfig, lockedBonusStage } from './Slot203Config';

export const scatter = 1;

/** The scatters stand on the middle reels. */
export class Slot203ScatterLandingAnimator extends kit.ConditionalLandingAnimator {
  override createMaxIconsOnReels() {
    return [0, 1, 1, 1, 0];
  }
}
export class Slot203ScatterLandingAnimatorComponent extends kit.MultiEngineLandingAnimatorComponent<Slot203ScatterLandingAnimator> {}

export class Slot203Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, GiftsWildsSlotConfig);
    builder.registerType(kit.SlotHelper, lockedBonusStage);
    builder.register(kit.IIconReplaceRule, (scope) =>
      scope.create(kit.GiftsProgressiveWildReplaceRule, scope.resolve(GiftsWildsSlotConfig)),
    );
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    builder.registerType(kit.IconAnimationsComponent, [scatter], 'anim', [kit.LANDING_ANIMATION]);
    builder
      .registerType(Slot203ScatterLandingAnimatorComponent, Slot203ScatterLandingAnimator, [0], false, [scatter])
      .as(kit.ILandingCalculatorFactory);
  }
}

export class Slot203Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits()).addComponents(
      kit.FreeSpinsSceneSwitcher,
      Slot203GiftsProgressiveComponent,
      Slot203GoblinsProgressComponent,
      kit.InfoTooltipComponent,
      kit.RandomWinSoundComponent,
    );
  }
}

export { Slot203GoblinsProgressComponent };

export const machine: kit.Machine = { module: Slot203Module, bootstrapper: Slot203Bootstrapper };
