import { ui } from '#app/ui/controls/ui';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot178FreeSpinsAnimationComponent, Slot178WinEffectComponent } from './reSpins';
import { slot178ChooseFeatureScene, slot178Pots } from './Slot178.scene';
import { Slot178MightyCashReplaceRule } from './Slot178MightyCashReplaceRule';
import { Slot178SoundComponent, Slot178StickyCashIconsComponent } from './stickyIcons';

const { MIGHTY_CASH_IDS, JACKPOT_ICON_IDS, REEL_COUNT } = kit.Slot178Constants;
const jackpotProgressiveIds = slot178Pots.map((_, id) => id + 1);
const rowCount = 4;

export class Slot178SlotParams extends kit.StandardSlotParams {
  override lineCount = rowCount;
}

/** Shows a cash icon for each placeholder on the strips. */
export class Slot178IconEnumerator extends kit.DefaultIconEnumerator {
  private readonly rule = new Slot178MightyCashReplaceRule(MIGHTY_CASH_IDS);

  override getNext(reel: number, position: number) {
    const icon = super.getNext(reel, position);
    return this.rule.isRandomWildIcon(icon) ? this.rule.getReplacedWildIcon() : icon;
  }
}
class Slot178RowParams extends kit.OneRowParams {
  override createIconEnumerator() {
    return new Slot178IconEnumerator(this.reelCount, this.lineCount);
  }
}

export class Slot178StateMachineBehavior extends kit.FeatureChoiceStateMachineBehavior {}

export class Slot178ChooseFeaturePopup extends ui(kit.ChooseFeaturePopupBase, slot178ChooseFeatureScene) {}
export class Slot178FeatureChoiceController extends kit.FeatureChoiceController {
  protected readonly popup = Slot178ChooseFeaturePopup;
}

export class Slot178Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot178SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, kit.PooledJackpotsConfig);
    kit.registerRowReels(builder, Slot178SlotParams, {
      row: Slot178RowParams,
      further: { params: Slot178SlotParams, mapping: { reel: 0, line: 0 } },
      switcher: kit.Slot178SwitchActionBuilder,
    });
    builder.registerType(kit.Slot178ReSpinsActivityEngineDetector, REEL_COUNT * rowCount);
    builder.registerType(kit.Slot178WinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerNetApi(builder: ContainerBuilder) {
    builder.registerType(kit.Slot178ProviderFactory).as(kit.IProviderFactory);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot178StateMachineBehavior, kit.InitGameScatterStateMachineBehavior);
  }

  protected override registerScatter(builder: ContainerBuilder) {
    builder.registerType(Slot178FeatureChoiceController).as(kit.IScatterGameController);
    builder.registerType(kit.FeatureChoiceStateController).as(kit.IStateMachineStateController);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(Slot178StickyCashIconsComponent, [1, 2, 3, 4]).asSelf().as(kit.ISlotComponent);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot178Pots, jackpotProgressiveIds));
    builder.registerType(kit.PooledWonJackpotsProvider).as(kit.WonJackpotsProvider);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, MIGHTY_CASH_IDS);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], CashIcons: [...MIGHTY_CASH_IDS, ...JACKPOT_ICON_IDS] });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsComponentModule(Slot178FreeSpinsAnimationComponent));
  }
}

export class Slot178Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [kit.REGULAR_ENGINE_INDEX])
      .addComponents(kit.SwitcherInitComponent, kit.RowAnimReelEngine, Slot178SoundComponent, kit.JackpotWinComponent)
      .addComponent(kit.PooledJackpotPanelComponent, [jackpotProgressiveIds])
      .addComponent(kit.Slot178DenominationPanelComponent, [slot178Pots])
      .addComponents(Slot178WinEffectComponent, kit.RandomWinSoundComponent);
  }
}

export const machine: kit.Machine = { module: Slot178Module, bootstrapper: Slot178Bootstrapper };
