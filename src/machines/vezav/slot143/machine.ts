import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import {
  IconAnimationsComponent,
  LandingAnimatorsComponent,
} from '../../framework/components/landing/landingComponents';
import { registerLandingIcons } from '../../framework/components/landing/landingIcons';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import type { Machine } from '../../framework/core/game/Machine';
import { MultiEngineIconsOrderingComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { ReelEngineComponentBase } from '../../framework/reels/components/ReelEngineComponentBase';
import type { IReelsSoundModel } from '../../framework/reels/sounds/ReelsSoundModel';
import { FooterEventsComponent } from '../../framework/screen/footer/FooterEventsComponent';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { TotalWinComponent } from '../../framework/screen/footer/totalWinComponents';
import { AspectRatioScaleComponent } from '../../framework/screen/scene/AspectRatioScaleComponent';
import { TouchAreaComponent } from '../../framework/screen/touch/TouchAreaComponent';
import {
  LinesEnvironmentComponent,
  MultiEngineLinesEnvironmentComponent,
} from '../../framework/wins/lines/LinesEnvironmentComponent';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { RegularSpinComponent } from '../../framework/wins/spins/RegularSpinComponent';
import { valuesOf } from '../../framework/wins/spins/SpinComponentBase';
import { WildAwareWinLinesAnimation } from '../../framework/wins/wilds/expandingWildActions';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { ClassicSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { FreeSpinsReelsComponent } from '../common/FreeSpinsReelsComponent';
import { Slot143ReelEngineComponent } from './reelEngine';

/** The wilds of each line expand in its turn. */
export class Slot143RegularSpinComponent extends RegularSpinComponent {
  protected override createLineAnimation(response: SpinResponse, sounds: IReelsSoundModel) {
    const { wildIconIds, bonusIconIds, scatterIconIds } = this;
    const { wildActivator, slotParams } = this.machineEnvironment;
    const roles = [wildIconIds, bonusIconIds, scatterIconIds] as const;
    return this.overWins(
      response,
      (win) =>
        new WildAwareWinLinesAnimation(
          wildActivator,
          slotParams.wildEnumerator,
          [],
          ...valuesOf(win),
          ...roles,
          sounds.getWinSound(),
        ),
    );
  }
}

export class Slot143Module extends StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot143ReelEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(MultiEngineLinesEnvironmentComponent).as(LinesEnvironmentComponent);
  }
  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot143RegularSpinComponent).as(RegularSpinComponent);
  }
  protected override registerLandingAnimation(builder: ContainerBuilder) {
    registerLandingIcons(builder, { Scatter: [1] });
  }
}

export class Slot143Bootstrapper extends ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .moveBefore(FreeSpinsFooterController, FooterEventsComponent)
      .insertChain(AspectRatioScaleComponent, IconAnimationsComponent, LandingAnimatorsComponent)
      .moveAfter(WildActivatorComponent, LandingAnimatorsComponent)
      .insertChain(
        TouchAreaComponent,
        SlotStartSoundComponent,
        TotalWinComponent,
        RandomWinSoundComponent,
        FreeSpinSoundSwitcher,
        MultiEngineIconsOrderingComponent,
        FreeSpinsReelsComponent,
      );
  }
}

export const machine: Machine = { module: Slot143Module, bootstrapper: Slot143Bootstrapper };
