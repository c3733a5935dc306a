import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';

/** Draws the lines of both sets of reels. */
export class ExtraFreeSpinAnchoredComponent extends kit.MultiEngineLinesEnvironmentComponent {}
/** Plays the free spins on reels of their own. */
export class ExtraFreeSpinFirstComponent extends kit.FreeSpinsReelsComponent {}

/** The spin that wins further ones during free spins belongs to the series, so the popup counts one more. */
export class ExtraFreeSpinStartPopupComponent extends kit.FreeSpinsStartPopupComponent {
  override calculateFreeSpinsQuantity(
    { freeSpins, totalFreeSpins }: Pick<kit.SpinResponse, 'freeSpins' | 'totalFreeSpins'>,
    previous?: Pick<kit.SpinResponse, 'freeSpins'>,
  ) {
    return freeSpins.count - (previous?.freeSpins.count ?? 0) + Number(totalFreeSpins > freeSpins.count);
  }

  protected override isStartFreeSpins(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    return !!previous && super.isStartFreeSpins(response, previous);
  }
}

export class ExtraFreeSpinModule extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.register(kit.IMultiEngineSlotParams, () => ({
      params: Array<kit.ISlotParams>(2).fill(inject(kit.ISlotParams)),
    }));
    builder.registerType(kit.MultiEngineReelEngineComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(ExtraFreeSpinStartPopupComponent).as(kit.FreeSpinsStartPopupComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.PuzzleProgressModule());
  }
}

export class ExtraFreeSpinBootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .removeComponent(kit.LinesEnvironmentComponent)
      .insertAfter(ExtraFreeSpinAnchoredComponent, kit.FooterEventsComponent)
      .addComponents(
        ExtraFreeSpinFirstComponent,
        kit.TotalWinComponent,
        kit.IconsDrawOrderComponent,
        kit.StartPopupComponent,
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        kit.InfoTooltipComponent,
        kit.FreeSpinsSceneSwitcher,
        kit.GoodFortuneAnimationComponent,
      )
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponent(kit.PuzzleProgressPanelComponent);
  }
}

export const machine: kit.Machine = { module: ExtraFreeSpinModule, bootstrapper: ExtraFreeSpinBootstrapper };
