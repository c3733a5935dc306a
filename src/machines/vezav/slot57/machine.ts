import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';

export class Slot57IconModelFactory extends kit.FreeFallIconModelFactory {}

export class Slot57FreeSpinsStartComponent extends kit.FreeSpinsStartPopupComponent {
  protected override isStartFreeSpins(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    return this.calculateFreeSpinsQuantity(response, previous) > 0;
  }

  /** A single spin more is not worth a popup. */
  protected override calculateFreeSpinsQuantity(current: kit.SpinResponse, previous?: kit.SpinResponse) {
    const difference = current.freeSpins.count - kit.SpinResponseTools.getFreeSpinsBefore(current, previous);
    return difference > 1 ? difference : 0;
  }
}

export class Slot57GameFeatureComponent extends kit.BetManagerComponent {
  private gameFeatureManager: kit.GameFeatureManager | undefined;

  override initialize() {
    super.initialize();
    this.gameFeatureManager = this.machineEnvironment.betManager;
  }

  override get betManager() {
    return this.gameFeatureManager ?? super.betManager;
  }
}

/** Free spins have not ended while icons still fall. */
export class FreeSpinsEndConditionRegistrar extends kit.conditionRegistrar({
  [kit.ConditionConstants.IS_FREE_SPINS_END]: ({ isBonus, isScatter, isCollapsing, freeSpins }, previous) =>
    !isBonus && !isScatter && !isCollapsing && !freeSpins.count && (previous?.freeSpins.count ?? 0) > 0,
}) {}

export class Slot57Module extends kit.SlotModuleBase {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeFallModule());
    builder.registerType(Slot57IconModelFactory).as(kit.IconModelComponent);
    builder.registerType(Slot57FreeSpinsStartComponent).as(kit.FreeSpinsStartPopupComponent);
    builder.registerType(Slot57GameFeatureComponent).as(kit.BetManagerComponent).as(kit.IBetManagerProvider);
    builder.registerType(FreeSpinsEndConditionRegistrar).as(kit.IConditionRegistrar);
  }
}

export class Slot57Bootstrapper extends kit.SlotBootstrapperBase {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.addComponent(kit.FreeFallActionPlanBuilderComponent);
    this.withCommonEdits().insertChain(
      kit.FeatureAnchorComponent,
      kit.FreeFallFirstComponent,
      kit.FreeFallSecondComponent,
      kit.FreeFallThirdComponent,
    );
  }
}

export const machine: kit.Machine = { module: Slot57Module, bootstrapper: Slot57Bootstrapper };
