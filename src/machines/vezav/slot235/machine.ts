import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot235LineHelper, Slot235RegularSpinComponent } from './lines';
import { slot235Scene } from './Slot235.scene';
import { Slot235ReelCharactersComponent } from './Slot235ReelCharactersComponent';

export class Slot235SlotParams extends kit.StandardSlotParams {
  override wildIcons = [new kit.IconDescr(2), new kit.IconDescr(27)];
}

/** Tells each win at once. */
export class Slot235Footer extends kit.SlotFooterController {
  override setWin(win: number, freeSpinsWin = 0) {
    this.setActiveFreeSpinsTexts(this.isFreeSpins);
    this.setTotalWin(this.isFreeSpins ? freeSpinsWin : win);
  }
}

export class Slot235FooterComponent extends kit.FooterComponent {
  constructor() {
    super(Slot235Footer);
  }
}

/** The free spins begin with the adventure's popup. More of them are told as on other machines. */
export class Slot235FreeSpinsStartPopupComponent extends kit.FreeSpinsStartPopupComponent {
  private readonly characters = inject(Slot235ReelCharactersComponent);

  protected override async onStartFreeSpinPopup(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    if (response.currentFreeSpins) return await super.onStartFreeSpinPopup(response, previous);
    await this.characters.showAdventureStartPopupAsync(this.machineEnvironment.cancellationTokenSource.token);
    this.processAfterStartFreeSpinPopupClosed();
  }
}

export class Slot235WelcomePopupComponent extends kit.StartPopupComponent {
  private readonly voice = kit.slotNodes(slot235Scene).welcome_vo.extractSound();

  constructor() {
    super('anim');
  }

  protected override afterShowPopup() {
    super.afterShowPopup();
    this.voice?.play();
  }
}

export class Slot235Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot235SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot235FooterComponent).as(kit.FreeSpinsFooterController);
    builder.registerType(kit.LateWinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(Slot235LineHelper).as(kit.ILineIcons);
  }

  protected override registerScatter(builder: ContainerBuilder) {
    builder.registerType(Slot235FreeSpinsStartPopupComponent).as(kit.FreeSpinsStartPopupComponent);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot235RegularSpinComponent).as(kit.RegularSpinComponent);
    builder.registerType(kit.IconsDrawOrderComponent, [1, 10]);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], Bonus: [10] });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsModule());
    builder.registerType(kit.CollapsingWinEndReSpinsPopupDataProvider).as(kit.IEndReSpinPopupDataProvider);
  }
}

export class Slot235Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponents(
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        kit.IconsDrawOrderComponent,
        Slot235ReelCharactersComponent,
        Slot235WelcomePopupComponent,
        kit.RandomWinSoundComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot235Module, bootstrapper: Slot235Bootstrapper };
