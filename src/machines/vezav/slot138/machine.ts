import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { registerLandingIcons } from '../../framework/components/landing/landingIcons';
import { ProgressPanelComponent, ProgressPanelModule } from '../../framework/components/progress/progressPanel';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { IconDescr, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import type { IReelsSoundModel } from '../../framework/reels/sounds/ReelsSoundModel';
import { FooterComponent } from '../../framework/screen/footer/FooterComponent';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { SlotFooterController } from '../../framework/screen/footer/SlotFooterController';
import { TouchAreaComponent } from '../../framework/screen/touch/TouchAreaComponent';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { SlotStartSoundComponent } from '../../framework/wins/sounds/startSounds';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { FreeSpinsComponent, WildFreeSpinAnimationComponent } from '../../framework/wins/spins/FreeSpinsComponent';
import { RegularSpinComponent } from '../../framework/wins/spins/RegularSpinComponent';
import { ScatterComponent, ScatterRepeatedLineAnimationComponent } from '../../framework/wins/spins/ScatterComponent';
import { valuesOf } from '../../framework/wins/spins/SpinComponentBase';
import { LateWinMessageComponent, WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { WildAllLinesBlinkAction } from '../../framework/wins/wilds/wildLineActions';
import { SlotComponentsExtensions } from '../common/assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { Slot138SubstituteIconsComponent } from './Slot138SubstituteIconsComponent';

export class Slot138SlotParams extends StandardSlotParams {
  override wildIcons = [3, 4, 22, 23].map((id) => new IconDescr(id));
}

export class SlotFooterWinTextController extends SlotFooterController {
  override get winText() {
    return this.slotFooter?.winText;
  }
}

/** The wilds of a win play before its lines. */
export class Slot138RegularSpinComponent extends RegularSpinComponent {
  private readonly playedNonWilds: number[] = [];

  protected override createLineAnimation(response: SpinResponse, sounds: IReelsSoundModel) {
    const { playedNonWilds, wildIconIds, bonusIconIds, scatterIconIds } = this;
    const roles = [wildIconIds, bonusIconIds, scatterIconIds] as const;
    return this.overWins(
      response,
      (win) => new WildAllLinesBlinkAction(playedNonWilds, ...valuesOf(win), ...roles, sounds.getWinSound()),
    );
  }
}

export class Slot138Module extends StandardSlotModule {
  protected override readonly slotParams = Slot138SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(FooterComponent, SlotFooterWinTextController).as(FreeSpinsFooterController);
    builder.registerType(LateWinMessageComponent).as(WinMessageComponent);
  }
  protected override registerBonus(builder: ContainerBuilder) {
    builder.registerModule(new ProgressPanelModule([17, 18, 19, 20]));
  }
  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot138RegularSpinComponent).as(RegularSpinComponent);
    builder.registerType(WildFreeSpinAnimationComponent).as(FreeSpinsComponent);
    builder.registerType(ScatterRepeatedLineAnimationComponent).as(ScatterComponent);
  }
  protected override registerLandingAnimation(builder: ContainerBuilder) {
    registerLandingIcons(builder, { Scatter: [1] });
  }
}

export class Slot138Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    SlotComponentsExtensions.addLandingComponents(this.withCommonEdits()).insertChain(
      TouchAreaComponent,
      FreeSpinSoundSwitcher,
      SlotStartSoundComponent,
      RandomWinSoundComponent,
      ProgressPanelComponent,
      Slot138SubstituteIconsComponent,
    );
  }
}

export const machine: Machine = { module: Slot138Module, bootstrapper: Slot138Bootstrapper };
