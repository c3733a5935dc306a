import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot188BingoComponent } from './Slot188BingoComponent';
import { bingoIcon, Slot188BingoConfig } from './Slot188Config';

export class Slot188SlotParams extends kit.StandardSlotParams {
  override reelCount = 5;
  override lineCount = 4;
  override wildIcons = [new kit.IconDescr(2)];
  override scatterIcons = [new kit.IconDescr(1)];
  override showFooterInMiniGame = false;
}

/** One bingo icon is enough. */
export class Slot188BingoLandingAnimator extends kit.ConditionalLandingAnimator {
  override get minimumLandingIconsToWin() {
    return 1;
  }
}
export class Slot188BingoLandingAnimatorComponent extends kit.LandingAnimatorComponent<Slot188BingoLandingAnimator> {}

export class Slot188Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot188SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot188BingoConfig);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
    builder.registerType(kit.IconAnimationsComponent, [1, bingoIcon], 'anim', [kit.LANDING_ANIMATION]);
    builder
      .registerType(Slot188BingoLandingAnimatorComponent, Slot188BingoLandingAnimator, false, [bingoIcon])
      .as(kit.ILandingCalculatorFactory);
  }
}

export class Slot188Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.addLandingComponents(this.withCommonEdits())
      .insertBefore(Slot188BingoComponent, kit.RandomIconsComponent)
      .addComponents(
        kit.TotalWinComponent,
        kit.InfoTooltipComponent,
        kit.SlotStartSoundComponent,
        kit.RandomWinSoundComponent,
        kit.FreeSpinSoundSwitcher,
      );
  }
}

export const machine: kit.Machine = { module: Slot188Module, bootstrapper: Slot188Bootstrapper };
