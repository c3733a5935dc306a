import { inject } from '#core/di/inject';
import { EnvironmentComponentBase, SlotComponentBase } from '../../core/components/SlotComponentBase';
import type { IReelEngine } from '../engine/IReelEngine';
import { UpdateIconSystem } from '../engine/systems/placementSystems';
import { IAnimReelEngine } from '../modes/multiEngine';
import { ILandingCalculatorFactory } from '../stop/ILandingCalculatorFactory';

/** Chooses the engine that the parts of the framework see which know only one. */
export class DefaultReelEngineSelector extends EnvironmentComponentBase {
  constructor(private readonly defaultReelEngineIndex: number) {
    super();
  }

  override processEnvironment() {
    const environment = this.machineEnvironment;
    environment.reelEngine = environment.reelEngines[this.defaultReelEngineIndex]!;
    environment.reelConfig = environment.reelEngine.reelConfig;
  }
}

export class UpdateIconSystemComponent extends SlotComponentBase {
  override initialize() {
    const { entitiesEngine, iconEnumerator, internalConfig, entityComponents } = this.machineEnvironment.reelEngine;
    const system = new UpdateIconSystem(entitiesEngine, iconEnumerator, internalConfig, entityComponents);
    system.updateOrder = 301;
    system.register();
  }
}

/** The base of the components that work on the engines that spin. A machine may leave some of them out. */
export class RotationEnginesComponent extends SlotComponentBase {
  protected readonly animReelEngine = inject(IAnimReelEngine);
  protected readonly landingAnimators = inject.all(ILandingCalculatorFactory);

  get rotationReelEngines(): readonly IReelEngine[] {
    return this.machineEnvironment.reelEngines;
  }
}
