import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot143ReelEngineComponent } from './reelEngine';

/** The wilds of each line expand in its turn. */
export class Slot143RegularSpinComponent extends kit.RegularSpinComponent {
  protected override createLineAnimation(response: kit.SpinResponse, sounds: kit.IReelsSoundModel) {
    const { wildActivator, slotParams } = this.machineEnvironment;
    return this.overWins(response, (win) => {
      const shown = { ...win, winSound: sounds.getWinSound() };
      return new kit.WildAwareWinLinesAnimation(shown, slotParams.wildEnumerator, wildActivator);
    });
  }
}

export class Slot143Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot143ReelEngineComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(kit.MultiEngineLinesEnvironmentComponent).as(kit.LinesEnvironmentComponent);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot143RegularSpinComponent).as(kit.RegularSpinComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
  }
}

export class Slot143Bootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .moveBefore(kit.FreeSpinsFooterController, kit.FooterEventsComponent)
      .insertChain(kit.AspectRatioScaleComponent, kit.IconAnimationsComponent, kit.LandingAnimatorsComponent)
      .moveAfter(kit.WildActivatorComponent, kit.LandingAnimatorsComponent)
      .insertChain(
        kit.TouchAreaComponent,
        kit.SlotStartSoundComponent,
        kit.TotalWinComponent,
        kit.RandomWinSoundComponent,
        kit.FreeSpinSoundSwitcher,
        kit.MultiEngineIconsOrderingComponent,
        kit.FreeSpinsReelsComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot143Module, bootstrapper: Slot143Bootstrapper };
