import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { IconLimitConfig, IntRange } from '../../framework/components/anticipation/anticipationConfigs';
import {
  AnticipationComponent,
  AnticipationController,
  AnticipationModule,
  AnticipationResult,
  IAnticipationController,
} from '../../framework/components/anticipation/AnticipationController';
import { IconLimitAnticipatorCalculator } from '../../framework/components/anticipation/anticipatorCalculators';
import { CoinsCashIconsController, ICashIconsController } from '../../framework/components/cash/CashIconsController';
import { CashIconsValueComponent } from '../../framework/components/cash/CashIconsValueComponent';
import { ReSpinsActivityEngineDetector } from '../../framework/components/detectors/activityDetectors';
import { JackpotPanelModule } from '../../framework/components/jackpots/JackpotPanelModule';
import { IJackpotItemsPanel } from '../../framework/components/jackpots/panelItems';
import {
  ILandingIconsConfig,
  LandingIconType,
  registerLandingIcons,
} from '../../framework/components/landing/landingIcons';
import { registerStickyIcons } from '../../framework/components/sticky/StickyIconsComponent';
import { IResponseProvider } from '../../framework/core/answers/IResponseProvider';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import type { Machine } from '../../framework/core/game/Machine';
import { FooterComponent } from '../../framework/screen/footer/FooterComponent';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import { SlotComponentsExtensions } from '../common/assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import {
  Slot253ExtraWinStateMachineBehavior,
  Slot253Footer,
  Slot253JackpotPanelItemComponent,
} from '../common/slot253Pieces';
import { Slot253Config } from './Slot253Config';
import { Slot253FeaturesComponent } from './Slot253FeaturesComponent';

/** Its prices count in bets per line. */
export class Slot253CashIconsValueComponent extends CashIconsValueComponent {
  constructor({ cashIconIds, regularEngineIndex } = inject(Slot253Config)) {
    super([...cashIconIds], [regularEngineIndex]);
  }

  override updateIcons() {
    this.cashIconsController.updateBet(this.betManager.featureValue);
  }
}

/** Waits for the third scatter, and for the last cash icon that the re-spins need. */
export class Slot253AnticipationController extends AnticipationController {
  private readonly config = inject(Slot253Config);
  private readonly reSpins = inject(ReSpinsActivityEngineDetector);
  private readonly answers = inject(IResponseProvider);
  private readonly cashCalculator = new IconLimitAnticipatorCalculator(
    new IconLimitConfig(new IntRange(this.config.cashIconsToWin - 2, this.config.cashIconsToWin - 1)),
  );

  override calculateAnticipation(response: SpinResponse) {
    if (this.reSpins.isActive(undefined, response, this.answers.previous)) return new AnticipationResult();
    const forCash = this.cashCalculator.calculate(this.config.cashIconIds, response.viewReels);
    return new AnticipationResult([...super.calculateAnticipation(response).entries, ...forCash]);
  }
}

export class Slot253Module extends StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot253Config).asSelf().as(ILandingIconsConfig);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    this.behaviors(builder, Slot253ExtraWinStateMachineBehavior);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    registerStickyIcons(builder);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new JackpotPanelModule());
    builder.registerType(Slot253JackpotPanelItemComponent).as(IJackpotItemsPanel);
  }

  protected override buildLandingAnimation(builder: ContainerBuilder) {
    registerLandingIcons(builder, [LandingIconType.Scatter, LandingIconType.CashIcons]);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder.registerType(CoinsCashIconsController).as(ICashIconsController);
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new AnticipationModule());
    builder.registerType(Slot253AnticipationController).as(IAnticipationController);
    builder.registerType(FooterComponent, Slot253Footer).as(FreeSpinsFooterController);
  }
}

export class Slot253Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    SlotComponentsExtensions.applyCommonStart(this.withCommonEdits());
    SlotComponentsExtensions.addDefaultJackpotComponents(this.bootstrapper).addComponents(
      AnticipationComponent,
      RandomWinSoundComponent,
      Slot253CashIconsValueComponent,
      Slot253FeaturesComponent,
    );
  }
}

export const machine: Machine = { module: Slot253Module, bootstrapper: Slot253Bootstrapper };
