import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import {
  Slot242CashIconsController,
  Slot242IconEnumerator,
  Slot242RandomIconsComponent,
  Slot242StickyIconComponent,
} from './pigs';
import {
  Slot242FreeSpinsAnimationComponent,
  Slot242GoodFortuneAnimationComponent,
  Slot242JackpotComponent,
  Slot242SlotSwitcher,
} from './reSpins';
import { slot242Pigs, Slot242SlotConfig } from './Slot242Config';

const { regular, chest } = new Slot242SlotConfig();
const probability = 50;
const minimalWinMultiplier = 10;

export class Slot242SlotParams extends kit.StandardSlotParams {
  override wildIcons = chest.chestWildIds.map((id) => new kit.IconDescr(id));

  override createIconEnumerator() {
    return new Slot242IconEnumerator(this.reelCount, this.lineCount);
  }
}

export class Slot242FooterComponent extends kit.FooterComponent {
  constructor() {
    super(kit.Slot242Footer);
  }
}

export class Slot242Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot242SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    kit.registerRowReels(builder, Slot242SlotParams, { switcher: Slot242SlotSwitcher });
    builder.registerType(Slot242RandomIconsComponent).as(kit.RandomIconsComponent);
    builder.registerType(Slot242FooterComponent).as(kit.FreeSpinsFooterController);
    builder.registerType(kit.ReSpinsWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(Slot242StickyIconComponent).asSelf().as(kit.IStickyIconsProcessor);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(['super']));
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    const priced = slot242Pigs.filter((icon) => !regular.bankPigIcons.some((bank) => bank === icon));
    kit.registerCashIconValues(builder, priced, Slot242CashIconsController);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], CashIcons: slot242Pigs });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsComponentModule(Slot242FreeSpinsAnimationComponent));
  }
}

export class Slot242Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [regular.regularEngineIndex])
      .addComponents(kit.SwitcherInitComponent, Slot242JackpotComponent, kit.RandomWinSoundComponent)
      .addComponent(Slot242GoodFortuneAnimationComponent, [probability, minimalWinMultiplier]);
  }
}

export const machine: kit.Machine = { module: Slot242Module, bootstrapper: Slot242Bootstrapper };
