import { ui } from '#app/ui/controls/ui';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import {
  Slot219BonusReelParams,
  Slot219DenominationPanelComponent,
  Slot219ReelEnginesComponent,
  Slot219ReSpinsActivityDetector,
} from './bonusReel';
import {
  Slot219CashIconsController,
  Slot219FreeSpinsAnimationComponent,
  Slot219IconModelComponent,
  Slot219LandingAnimator,
  Slot219LandingAnimatorComponent,
  Slot219RandomIconsComponent,
} from './reSpins';
import { slot219FeatureSelectScene } from './Slot219.scene';
import { Slot219Constants } from './Slot219Constants';

const { BONUS_ENGINE_INDEX, CASH_ICONS } = Slot219Constants;
const { REEL_COUNT, EMPTY_ICON } = kit.Slot178Constants;
const rowCount = 4;
const scatter = 1;

export class Slot219SlotParams extends kit.StandardSlotParams {
  override lineCount = rowCount;
}

export class Slot219FeatureSelectPopup extends ui(kit.ChooseFeaturePopupBase, slot219FeatureSelectScene) {}
export class Slot219FeatureSelectComponent extends kit.FeatureChoiceController {
  protected readonly popup = Slot219FeatureSelectPopup;
}

export class Slot219Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot219SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    kit.registerRowReels(builder, Slot219SlotParams, {
      further: { params: Slot219BonusReelParams, mapping: { reel: REEL_COUNT, line: 0 } },
    });
    builder.register(
      kit.IRespinHelper,
      () => new kit.EngineIndexRespinHelper(kit.REGULAR_ENGINE_INDEX, BONUS_ENGINE_INDEX),
    );
    builder.registerType(Slot219ReelEnginesComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(Slot219RandomIconsComponent, EMPTY_ICON).as(kit.RandomIconsComponent);
    builder.registerType(Slot219IconModelComponent).as(kit.IconModelComponent);
    builder
      .registerType(Slot219ReSpinsActivityDetector, REEL_COUNT * rowCount)
      .as(kit.Slot178ReSpinsActivityEngineDetector);
    builder.registerType(kit.Slot178WinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerNetApi(builder: ContainerBuilder) {
    builder.registerType(kit.Slot178ProviderFactory).as(kit.IProviderFactory);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, kit.FeatureChoiceStateMachineBehavior, kit.InitGameScatterStateMachineBehavior);
  }

  protected override registerScatter(builder: ContainerBuilder) {
    builder.registerType(Slot219FeatureSelectComponent).as(kit.IScatterGameController);
    builder.registerType(kit.FeatureChoiceStateController).as(kit.IStateMachineStateController);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    kit.registerStickyIcons(builder, [1, 2, 3, 4]);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, CASH_ICONS, Slot219CashIconsController);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    const icons = [scatter, ...CASH_ICONS];
    builder.registerType(kit.IconAnimationsComponent, icons, 'anim', [kit.LANDING_ANIMATION]);
    const engines = [kit.REGULAR_ENGINE_INDEX];
    for (const [ids, count] of [
      [[scatter], 3],
      [CASH_ICONS, 6],
    ] as const) {
      builder
        .registerType(
          Slot219LandingAnimatorComponent,
          Slot219LandingAnimator,
          engines,
          false,
          count,
          Array<number>(REEL_COUNT).fill(rowCount),
          ids,
        )
        .as(kit.ILandingCalculatorFactory);
    }
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsComponentModule(Slot219FreeSpinsAnimationComponent));
  }
}

export class Slot219Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [kit.REGULAR_ENGINE_INDEX])
      .addComponents(
        kit.SwitcherInitComponent,
        Slot219DenominationPanelComponent,
        kit.DefaultTooltipComponent,
        kit.RandomWinSoundComponent,
      );
  }
}

export const machine: kit.Machine = { module: Slot219Module, bootstrapper: Slot219Bootstrapper };
