import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot138SubstituteIconsComponent } from './Slot138SubstituteIconsComponent';

export class Slot138SlotParams extends kit.StandardSlotParams {
  override wildIcons = [3, 4, 22, 23].map((id) => new kit.IconDescr(id));
}

export class SlotFooterWinTextController extends kit.SlotFooterController {
  override get winText() {
    return this.slotFooter?.winText;
  }
}

/** The wilds of a win play before its lines. */
export class Slot138RegularSpinComponent extends kit.RegularSpinComponent {
  private readonly playedNonWilds: number[] = [];

  protected override createLineAnimation(response: kit.SpinResponse, sounds: kit.IReelsSoundModel) {
    return this.overWins(
      response,
      (win) => new kit.WildAllLinesBlinkAction({ ...win, winSound: sounds.getWinSound() }, this.playedNonWilds),
    );
  }
}

export class Slot138Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot138SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.FooterComponent, SlotFooterWinTextController).as(kit.FreeSpinsFooterController);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    builder.registerModule(new kit.ProgressPanelModule([17, 18, 19, 20]));
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot138RegularSpinComponent).as(kit.RegularSpinComponent);
    builder.registerType(kit.WildFreeSpinAnimationComponent).as(kit.FreeSpinsComponent);
    builder.registerType(kit.ScatterRepeatedLineAnimationComponent).as(kit.ScatterComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
  }
}

export class Slot138Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.addLandingComponents(this.withCommonEdits()).insertChain(
      kit.TouchAreaComponent,
      kit.FreeSpinSoundSwitcher,
      kit.SlotStartSoundComponent,
      kit.RandomWinSoundComponent,
      kit.ProgressPanelComponent,
      Slot138SubstituteIconsComponent,
    );
  }
}

export const machine: kit.Machine = { module: Slot138Module, bootstrapper: Slot138Bootstrapper };
