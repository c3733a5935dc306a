import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import * as kit from '../../kit';
import { Slot155ProviderFactory, slot155StickyIcons } from './answers';
import { slot155Icons as icons } from './icons';
import { slot155Jackpots } from './Slot155Helper';
import { Slot155JackpotComponent, Slot155JackpotPopup } from './Slot155JackpotComponent';
import { Slot155IconCashComponent, Slot155LineBorderComponent, Slot155StickyIconComponent } from './stickyIcons';

const { REGULAR_ENGINE_INDEX } = kit.Slot137Constants;
const jackpotProgressiveIds = slot155Jackpots.map((_, id) => id + 1);

export class Slot155WinLinesAnimationBuilder extends kit.Slot137WinLinesAnimationBuilder {}
export class Slot155FreeSpinLineAction extends kit.FreeSpinNoWinLineAction {}

/** Scatters stand only on the three middle reels. */
export class Slot155ScatterLandingAnimator extends kit.Slot137ScatterLandingAnimator {}
export class Slot155ScatterLandingAnimatorComponent extends kit.MultiEngineLandingAnimatorComponent<Slot155ScatterLandingAnimator> {}

export class Slot155RegularSpinComponent extends kit.MultiEngineRegularSpinAnimationComponent {
  protected override readonly linesAnimationType = Slot155WinLinesAnimationBuilder;
}

export class Slot155RespinsComponent extends kit.CountedRespinsComponent {
  protected readonly countingIcons = slot155StickyIcons;
  protected readonly emptyIcon = icons.petal;
  private readonly stickyIcons = inject(Slot155StickyIconComponent);

  protected override buildFreeSpinLineAction(response: kit.SpinResponse, sounds: kit.IReelsSoundModel) {
    const lines = this.overWins(
      response,
      (win) => new Slot155FreeSpinLineAction({ ...win, winSound: sounds.getWinSound() }),
    );
    return new SeriesAction([lines, this.animReelEngine.disableAnimEngine()]);
  }

  protected override getFinalRespinsAnimation(pause: number) {
    return this.stickyIcons.getFinalAnimation(pause);
  }

  protected override async stopRespinsAsync(token: CancellationToken) {
    await super.stopRespinsAsync(token);
    this.stickyIcons.unstickAll();
  }
}

export class Slot155Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, kit.PooledJackpotsConfig);
    kit.registerSlot137Reels(builder, this.slotParams);
    builder.registerType(kit.Slot155IconModelComponent).as(kit.IconModelComponent);
    builder.registerType(kit.ReSpinsWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerNetApi(builder: ContainerBuilder) {
    builder.registerType(Slot155ProviderFactory).as(kit.IProviderFactory);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot155Jackpots, jackpotProgressiveIds));
    builder.registerType(kit.PooledWonJackpotsProvider).as(kit.WonJackpotsProvider);
    builder.register(kit.IJackpotPopupFactorySelector, (scope) => ({
      createPopupAsync: (popupType, token) =>
        scope.create(kit.JackpotPopupFactory, popupType, Slot155JackpotPopup).createPopupAsync(token),
    }));
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot155RegularSpinComponent).as(kit.RegularSpinComponent);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder.registerType(kit.DefaultCashIconsController).as(kit.ICashIconsController);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    builder.registerType(kit.LandingAnimatorsComponent);
    builder.registerType(kit.IconAnimationsComponent, [1], 'anim', ['anticipation']);
    builder
      .registerType(
        Slot155ScatterLandingAnimatorComponent,
        Slot155ScatterLandingAnimator,
        [REGULAR_ENGINE_INDEX],
        false,
        [1],
      )
      .as(kit.ILandingCalculatorFactory);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsComponentModule(Slot155RespinsComponent));
  }
}

export class Slot155Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [REGULAR_ENGINE_INDEX])
      .addComponent(kit.StickyIconsComparerComponent, [[icons.background], [icons.redFrame, icons.goldFrame]])
      .addComponents(kit.SwitcherInitComponent, kit.RespinCounterPanelComponent, kit.Slot137AnimReelEngine)
      .addComponent(Slot155IconCashComponent, [icons.roses])
      .addComponents(Slot155LineBorderComponent, Slot155StickyIconComponent, kit.JackpotWinComponent)
      .addComponent(Slot155JackpotComponent, [jackpotProgressiveIds])
      .addComponents(kit.ButtonStateTooltipComponent, kit.RandomWinSoundComponent);
  }
}

export const machine: kit.Machine = { module: Slot155Module, bootstrapper: Slot155Bootstrapper };
