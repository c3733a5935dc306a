import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import {
  Slot205JackpotComponent,
  Slot205JackpotHelper,
  Slot205JackpotPopupController,
  slot205Jackpots,
} from './jackpots';
import { Slot205MultiplierComponent } from './multipliers';
import { slot205Toad } from './Slot205.scene';
import { Slot205Config } from './Slot205Config';
import { Slot205WheelFeatureComponent } from './wheelFeatures';

/** Free spins keep the bet that they have. */
export class Slot205BetManager extends kit.MaxLinesBetManager {
  private readonly responses = inject.lazy(kit.IResponseProvider);
  private readonly isFreeSpins = inject(kit.IConditionProvider).getGenericCondition(
    kit.ConditionConstants.IS_FREE_SPINS,
  );

  override fixFeature() {
    if (!this.isFreeSpins.isSatisfied(this.responses().current)) this.decreaseFeatureIndex();
  }
}

/** The popup at the end of free spins tells the win of the last one. */
export class Slot205WinMessageComponent extends kit.LateWinMessageComponent {
  private readonly activityFreeSpinsDetector = inject(kit.IFreeSpinsActivityDetector);

  protected override isSilent(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    return this.activityFreeSpinsDetector.isLastFreeSpin(response, previous);
  }
}

export class Slot205Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot205Config);
    builder.register(kit.IJackpotHelperConfig, (scope) => scope.resolve(Slot205Config));
    builder.registerType(Slot205BetManager).as(kit.GameFeatureManager);
    builder.registerType(kit.FreeSpinsActivityEngineDetector).as(kit.IFreeSpinsActivityDetector);
    builder.registerType(Slot205WinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot205Jackpots, [0, 1, 2, 3]));
    builder.registerType(Slot205JackpotHelper).asSelf().as(kit.IJackpotHelper);
    builder.register(kit.IQueuedJackpotPopupController, (scope) =>
      scope.create(kit.QueuedJackpotPopupController, Slot205JackpotPopupController),
    );
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
    builder.registerType(kit.IconAnimationsComponent, [1, slot205Toad], 'anim', [kit.LANDING_ANIMATION]);
  }

  protected override registerNudging(builder: ContainerBuilder) {
    kit.registerNudgingReels(builder);
  }
}

export class Slot205Bootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        kit.FreeSpinsSoundsComponent,
        Slot205MultiplierComponent,
        Slot205WheelFeatureComponent,
        kit.TotalWinComponent,
        kit.StartPopupComponent,
        kit.WelcomeSoundComponent,
        kit.ConditionalRunComponent,
      )
      .removeComponent(kit.FeatureAnchorComponent)
      .insertBefore(Slot205JackpotComponent, kit.SpinResultTailComponent)
      .insertBefore(kit.JackpotWinComponent, Slot205JackpotComponent)
      .insertBefore(kit.NudgingComponent, kit.FreeSpinsFooterController);
  }
}

export const machine: kit.Machine = { module: Slot205Module, bootstrapper: Slot205Bootstrapper };
