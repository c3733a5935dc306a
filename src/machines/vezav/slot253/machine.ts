import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { emptyIcon, Slot253Config } from './Slot253Config';
import { Slot253FeaturesComponent } from './Slot253FeaturesComponent';

export class Slot253SlotParams extends kit.StandardSlotParams {
  override isCustomFreeSpinsCounter = true;
}

/** Its prices count in bets per line. */
export class Slot253CashIconsValueComponent extends kit.CashIconsValueComponent {
  constructor({ cashIconIds, regularEngineIndex } = inject(Slot253Config)) {
    super([...cashIconIds], [regularEngineIndex]);
  }

  override updateIcons() {
    this.cashIconsController.updateBet(this.betManager.featureValue);
  }
}

/** Waits for the third scatter, and for the last cash icon that the re-spins need. Free spins do not lead to them. */
export class Slot253AnticipationController extends kit.AnticipationController {
  private readonly config = inject(Slot253Config);
  private readonly reSpins = inject(kit.ReSpinsActivityEngineDetector);
  private readonly answers = inject(kit.IResponseProvider);
  private readonly cashCalculator = new kit.IconLimitAnticipatorCalculator(
    new kit.IconLimitConfig(new kit.IntRange(this.config.cashIconsToWin - 2, this.config.cashIconsToWin - 1)),
  );

  override calculateAnticipation(response: kit.SpinResponse) {
    if (this.reSpins.isActive(undefined, response, this.answers.previous)) return new kit.AnticipationResult();
    const forScatters = super.calculateAnticipation(response);
    if (response.currentFreeSpins) return forScatters;
    const forCash = this.cashCalculator.calculate(this.config.cashIconIds, response.viewReels);
    return new kit.AnticipationResult([...forScatters.entries, ...forCash]);
  }
}

export class Slot253Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot253SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.MaxLinesBetManager).as(kit.GameFeatureManager);
    builder.registerType(Slot253Config).asSelf().as(kit.ILandingIconsConfig);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, kit.Slot253ExtraWinStateMachineBehavior);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    kit.registerStickyIcons(builder);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule());
    builder.registerType(kit.Slot253JackpotPanelItemComponent).as(kit.IJackpotItemsPanel);
  }

  protected override buildLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, [kit.LandingIconType.Scatter, kit.LandingIconType.CashIcons]);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder.registerType(kit.CoinsCashIconsController).as(kit.ICashIconsController);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.AnticipationModule());
    builder.registerType(Slot253AnticipationController).as(kit.IAnticipationController);
    builder.registerType(kit.FooterComponent, kit.Slot253Footer).as(kit.FreeSpinsFooterController);
  }
}

export class Slot253Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits());
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(this.bootstrapper).addComponents(
      kit.AnticipationComponent,
      kit.RandomWinSoundComponent,
      Slot253CashIconsValueComponent,
      Slot253FeaturesComponent,
    );
    this.bootstrapper.addComponent(kit.FullReelsComponent, [new Slot253Config().cashIconIds, emptyIcon]);
  }
}

export const machine: kit.Machine = { module: Slot253Module, bootstrapper: Slot253Bootstrapper };
